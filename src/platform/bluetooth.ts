/**
 * Describes Bluetooth Low Energy as the app uses it, whatever implements it. The id of a device
 * that `scan` reports is what `connect` takes, and the services that `connect` resolves to name
 * the ids for reading, writing and subscribing.
 */
export interface BluetoothDevice {
  id: string;
  name: string;
  rssi?: number;
}
export interface BluetoothService {
  uuid: string;
  characteristics: string[];
}
export abstract class BluetoothLe {
  abstract readonly present: boolean;
  abstract isEnabled(): Promise<boolean>;
  /** Rejects when the user refuses. */
  abstract enable(): Promise<void>;
  /** Settles at the end of the scan. */
  abstract scan(seconds: number, found: (device: BluetoothDevice) => void): Promise<void>;
  abstract stopScan(): Promise<void>;
  /** `lost` is also called for a later loss of the link. */
  abstract connect(id: string, lost: () => void): Promise<BluetoothService[]>;
  abstract disconnect(id: string): Promise<void>;
  abstract isConnected(id: string): Promise<boolean>;
  abstract read(id: string, service: string, characteristic: string): Promise<Uint8Array>;
  abstract write(
    id: string,
    service: string,
    characteristic: string,
    value: Uint8Array,
  ): Promise<void>;
  /**
   * The device does not acknowledge such a write, so a settled promise is no proof of arrival.
   */
  abstract writeWithoutResponse(
    id: string,
    service: string,
    characteristic: string,
    value: Uint8Array,
  ): Promise<void>;
  /**
   * Resolves to the function that ends the subscription.
   */
  abstract subscribe(
    id: string,
    service: string,
    characteristic: string,
    heard: (value: Uint8Array) => void,
  ): Promise<() => Promise<void>>;
}
