/*
 * Checks when a network key is computed and what becomes of a phone that refuses to name its
 * network.
 */
import { TestBed } from '@angular/core/testing';
import { WifiInfo } from '../../../platform/ports';
import { ZunWifiService } from './zun-wifi.service';

describe('the Wi-Fi of the printer set-up', () => {
  let wifi: ZunWifiService;

  beforeEach(() => {
    // Rejects as a phone without the permission might; the service has to turn that into null.
    const silentPhone = { connectedNetwork: () => Promise.reject(new Error('No permission')) };
    TestBed.configureTestingModule({ providers: [{ provide: WifiInfo, useValue: silentPhone }] });
    wifi = TestBed.inject(ZunWifiService);
  });

  const key = 'f42c6fc52df0ebef9ebb4b90b38a5f902e83fe1b135a70e23aed762e9710a12e';
  // Each row after the first spoils one input, which returns null before a key is derived.
  it.each([
    ['IEEE', 'password', 'WPA', key],
    ['', 'password', 'WPA', null],
    ['IEEE', '', 'WPA', null],
    ['IEEE', 'password', 'WEP', null],
  ])('network "%s", pass phrase "%s", %s: %s', (ssid, password, algorithm, expected) => {
    expect(wifi.encryptPassword(ssid, password, algorithm)).toBe(expected);
  });

  it('has no name for a network that the phone does not tell', async () => {
    expect(await wifi.getConnectedSSID()).toBeNull();
  });
});
