import type { Provider } from '@angular/core';
import { version } from '../../../package.json';
import { browserPlatform } from '../browser/browser-platform';
import { localeName } from '../locale-name';
import {
  AppLauncher,
  AppLifecycle,
  BluetoothLe,
  Camera,
  DeviceFacts,
  NetworkState,
  PushMessages,
  TcpSockets,
  UsageAnalytics,
  WifiInfo,
} from '../ports';
import { labelPrintersNearby } from './printers-nearby';
import { SimulatedAnalytics } from './simulated-analytics';
import { SimulatedApp } from './simulated-app';
import { SimulatedBluetooth } from './simulated-bluetooth';
import { SimulatedCamera } from './simulated-camera';
import { fetchThrough, SimulatedNetwork } from './simulated-network';
import { SimulatedTcpSockets } from './simulated-tcp-sockets';
import { SimulatedWifi } from './simulated-wifi';
import { SimulatedPush } from './simulated-push';
import { SiblingApps } from './sibling-apps';
import { thermometersNearby } from './thermometers-nearby';

/**
 * A page opened with "?device=android" or "?device=ios" runs on this phone. People and browser tests do to it
 * what happens to a real one, each ability in its own part: `simulatedPhone.network.goOffline()`.
 */
export interface SimulatedPhone {
  app: SimulatedApp;
  network: SimulatedNetwork;
  siblingApps: SiblingApps;
  bluetooth: SimulatedBluetooth;
  labelPrinters: ReturnType<typeof labelPrintersNearby>;
  thermometers: ReturnType<typeof thermometersNearby>;
  wifi: SimulatedWifi;
  push: SimulatedPush;
  analytics: SimulatedAnalytics;
  camera: SimulatedCamera;
}

declare global {
  var simulatedPhone: SimulatedPhone;
}

const MODELS = {
  android: {
    model: 'Pixel 7a',
    operatingSystem: 'android',
    osVersion: '14',
    uuid: 'c1f0a9e27b6d4538',
  },
  ios: {
    model: 'iPhone14,5',
    operatingSystem: 'ios',
    osVersion: '17.5.1',
    uuid: '6E0B2C1D-94A7-4F3E-8D52-71C9A0E6B384',
  },
} as const;

/** Keeps its values where the browser keeps them, and has what a browser lacks. */
export async function simulatedPlatform(platform: 'android' | 'ios'): Promise<Provider[]> {
  const app = new SimulatedApp(platform === 'android');
  const phone: SimulatedPhone = {
    app,
    network: SimulatedNetwork.asLeft(),
    siblingApps: new SiblingApps(),
    bluetooth: new SimulatedBluetooth(),
    labelPrinters: labelPrintersNearby(platform),
    thermometers: thermometersNearby(platform),
    wifi: new SimulatedWifi(platform),
    push: new SimulatedPush(platform),
    analytics: new SimulatedAnalytics(),
    camera: new SimulatedCamera(platform === 'android' ? app : null),
  };
  const printers = Object.values(phone.labelPrinters);
  phone.bluetooth.add(...printers, ...Object.values(phone.thermometers));
  window.simulatedPhone = phone;
  // The addresses of screens build on this element, which would drop the query at the first one.
  document.querySelector('base')?.setAttribute('href', `./${location.search}`);
  window.fetch = fetchThrough(phone.network, window.fetch.bind(window));

  const { uuid, ...info } = MODELS[platform];
  const facts: DeviceFacts = {
    hasDevice: true,
    platform,
    uuid,
    model: info.model,
    localeName: localeName(navigator.language),
    preferredLanguage: navigator.language,
    installedVersion: async () => version,
    description: async () => ({ ...info, platform, isVirtual: true, uuid }),
  };
  return [
    ...(await browserPlatform()),
    { provide: DeviceFacts, useValue: facts },
    { provide: AppLifecycle, useValue: phone.app },
    { provide: Camera, useValue: phone.camera },
    { provide: NetworkState, useValue: phone.network },
    { provide: AppLauncher, useValue: phone.siblingApps },
    { provide: BluetoothLe, useValue: phone.bluetooth },
    { provide: TcpSockets, useValue: new SimulatedTcpSockets(printers, phone.network, platform) },
    { provide: WifiInfo, useValue: phone.wifi },
    { provide: PushMessages, useValue: phone.push },
    { provide: UsageAnalytics, useValue: phone.analytics },
  ];
}
