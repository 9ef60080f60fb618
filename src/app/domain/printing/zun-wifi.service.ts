import { inject, Injectable } from '@angular/core';
import { WifiInfo } from '../../../platform/ports';
import { getWpaPskKeyFromPassphrase } from './wpa-key';

/** The phone's Wi-Fi, and the key that lets a label printer into a network. */
@Injectable({ providedIn: 'root' })
export class ZunWifiService {
  private readonly wifi = inject(WifiInfo);

  /** The phone tells of its Wi-Fi. */
  readonly present = this.wifi.present;

  isEnabled(): Promise<boolean> {
    return this.wifi.isEnabled();
  }

  /** The system asks the user once; without the permission the phone names no networks. */
  askPermission(): void {
    if (this.present) this.wifi.askPermission().catch(() => undefined);
  }

  /** Null when the phone does not tell. */
  getConnectedSSID(): Promise<string | null> {
    return this.wifi.connectedNetwork().catch(() => null);
  }

  async scan(): Promise<{ SSID: string }[]> {
    return (await this.wifi.scan()).map((SSID) => ({ SSID }));
  }

  /** The network's key in hexadecimal digits; null for anything but WPA. */
  encryptPassword(ssid: string, password: string, algorithm: string): string | null {
    if (!ssid || !password || algorithm !== 'WPA') return null;
    return getWpaPskKeyFromPassphrase(password, ssid);
  }
}
