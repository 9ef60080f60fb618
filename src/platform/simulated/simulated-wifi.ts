import { sha1 } from '@noble/hashes/legacy.js';
import { pbkdf2 } from '@noble/hashes/pbkdf2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import type { WifiInfo } from '../wifi-info';

/** What opens each network to those who are to join it. */
const PASS_PHRASES: Record<string, string> = {
  'Harbour Staff': 'catch of the day',
  'Harbour Guests': 'table for two',
};

/** The address that a network gives to a printer; "0.0.0.0" when the key does not open it. */
export function joinNetwork(network: string, key: string, lastPart: number): string {
  const phrase = PASS_PHRASES[network];
  const right = phrase && bytesToHex(pbkdf2(sha1, phrase, network, { c: 4096, dkLen: 32 }));
  return right === key.toLowerCase() ? `192.168.1.${lastPart}` : '0.0.0.0';
}

/** The Wi-Fi around the simulated phone: `simulatedPhone.wifi.networks.push('Harbour Office')`. */
export class SimulatedWifi implements WifiInfo {
  readonly present = true;
  networks = ['Harbour Staff', 'Harbour Guests'];
  /** The network that the phone is on; null while its Wi-Fi is off. */
  connectedTo: string | null = 'Harbour Staff';

  constructor(private readonly platform: 'android' | 'ios') {}

  async isEnabled(): Promise<boolean> {
    return this.connectedTo !== null;
  }

  /** The user has allowed it long ago. */
  async askPermission(): Promise<void> {}

  async connectedNetwork(): Promise<string> {
    if (!this.connectedTo) throw new Error('The phone is on no network');
    return this.connectedTo;
  }

  async scan(): Promise<string[]> {
    if (this.platform === 'ios') throw new Error('iOS shows its apps no networks');
    return [...this.networks];
  }
}
