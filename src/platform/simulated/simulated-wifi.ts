import type { WifiInfo } from '../wifi-info';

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

  async connectedNetwork(): Promise<string> {
    if (!this.connectedTo) throw new Error('The phone is on no network');
    return this.connectedTo;
  }

  async scan(): Promise<string[]> {
    if (this.platform === 'ios') throw new Error('iOS shows its apps no networks');
    return [...this.networks];
  }
}
