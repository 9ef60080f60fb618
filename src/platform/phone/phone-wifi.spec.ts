import type { PluginListenerHandle } from '@capacitor/core';
import { PhoneWifi } from './phone-wifi';

/** Android's side: it lets an app look around only now and then. */
function plugin(mayScan: boolean, ssid = 'Harbour Staff') {
  const networks = [{ ssid: 'Harbour Staff', rssi: -48 }];
  let finished = () => undefined as void;
  return {
    isEnabled: async () => ({ enabled: true }),
    requestPermissions: async () => ({ location: 'granted' as const }),
    getSsid: async () => ({ ssid }),
    addListener: async (_: 'networksScanned', heard: () => void): Promise<PluginListenerHandle> => {
      finished = heard;
      return { remove: async () => undefined };
    },
    startScan: async () => {
      if (!mayScan) throw new Error('Failed to start scan');
      setTimeout(() => {
        networks.push({ ssid: 'Harbour Guests', rssi: -60 }, { ssid: '', rssi: -70 });
        networks.push({ ssid: 'Harbour Staff', rssi: -71 });
        finished();
      });
    },
    getAvailableNetworks: async () => ({ networks }),
  };
}

it('names each network once, from the last scan when no new one is allowed', async () => {
  expect(await new PhoneWifi(plugin(true)).scan()).toEqual(['Harbour Staff', 'Harbour Guests']);
  expect(await new PhoneWifi(plugin(false)).scan()).toEqual(['Harbour Staff']);
});

it("does not take Android's stand-in for a name", async () => {
  expect(await new PhoneWifi(plugin(true)).connectedNetwork()).toBe('Harbour Staff');
  await expect(new PhoneWifi(plugin(true, '<unknown ssid>')).connectedNetwork()).rejects.toThrow();
});
