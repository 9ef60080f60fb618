import { CapacitorWifi, type CapacitorWifiPlugin } from '@capgo/capacitor-wifi';
import { Capacitor } from '@capacitor/core';
import { Network } from '@capacitor/network';
import type { WifiInfo } from '../wifi-info';

/** What Android answers while it may not tell the name. */
const UNKNOWN = '<unknown ssid>';
const SCAN_TIMEOUT = 8000;

type Plugin = Pick<
  CapacitorWifiPlugin,
  | 'isEnabled'
  | 'requestPermissions'
  | 'getSsid'
  | 'startScan'
  | 'getAvailableNetworks'
  | 'addListener'
>;

export class PhoneWifi implements WifiInfo {
  readonly present = Capacitor.isPluginAvailable('CapacitorWifi');

  constructor(private readonly plugin: Plugin = CapacitorWifi) {}

  async isEnabled(): Promise<boolean> {
    // iOS tells only which connection is in use.
    if (Capacitor.getPlatform() === 'ios') {
      return (await Network.getStatus()).connectionType === 'wifi';
    }
    return (await this.plugin.isEnabled()).enabled;
  }

  async askPermission(): Promise<void> {
    await this.plugin.requestPermissions();
  }

  async connectedNetwork(): Promise<string> {
    const { ssid } = await this.plugin.getSsid();
    if (!ssid || ssid === UNKNOWN) throw new Error('The phone does not tell its network');
    return ssid;
  }

  async scan(): Promise<string[]> {
    // Android allows few scans in a row; in between, what the last one found still serves.
    await this.lookAround().catch(() => undefined);
    const { networks } = await this.plugin.getAvailableNetworks();
    // Each access point counts on its own, and hidden ones have no name.
    return [...new Set(networks.map(({ ssid }) => ssid))].filter(Boolean);
  }

  private async lookAround(): Promise<void> {
    let finish!: () => void;
    const finished = new Promise<void>((resolve) => (finish = resolve));
    const listener = await this.plugin.addListener('networksScanned', finish);
    const timer = setTimeout(finish, SCAN_TIMEOUT);
    try {
      await this.plugin.startScan();
      await finished;
    } finally {
      clearTimeout(timer);
      await listener.remove();
    }
  }
}
