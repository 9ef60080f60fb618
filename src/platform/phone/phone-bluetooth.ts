import { Capacitor } from '@capacitor/core';
import { BleClient, type BleClientInterface } from '@capacitor-community/bluetooth-le';
import type { BluetoothDevice, BluetoothLe, BluetoothService } from '../bluetooth';
import { fullUuid } from '../bluetooth-uuid';
import { InOrder } from '../in-order';

/** The plugin does one thing at a time, so an attempt without an end would hold up every other device. */
const CONNECT_TIMEOUT = 25_000;

export class PhoneBluetooth implements BluetoothLe {
  readonly present = Capacitor.isPluginAvailable('BluetoothLe');
  private ready: Promise<void> | null = null;
  /** Each with what hears of its loss. */
  private readonly linked = new Map<string, () => void>();
  /** The end of one scan would end the next as well. */
  private readonly scans = new InOrder();
  private endScan: (() => void) | null = null;

  constructor(private readonly client: BleClientInterface = BleClient) {}

  async isEnabled(): Promise<boolean> {
    await this.start();
    return this.client.isEnabled();
  }

  async enable(): Promise<void> {
    await this.start();
    await this.client.requestEnable();
  }

  async scan(seconds: number, found: (device: BluetoothDevice) => void): Promise<void> {
    await this.start();
    this.endScan?.();
    await this.scans.run(async () => {
      await this.client.requestLEScan({}, ({ device, localName, rssi }) =>
        found({ id: device.deviceId, name: localName ?? device.name ?? '', rssi }),
      );
      await new Promise<void>((end) => {
        const over = setTimeout(end, seconds * 1000);
        this.endScan = () => {
          clearTimeout(over);
          end();
        };
      });
      await this.client.stopLEScan();
    });
  }

  async stopScan(): Promise<void> {
    this.endScan?.();
  }

  async connect(id: string, lost: () => void): Promise<BluetoothService[]> {
    await this.start();
    // iOS connects only to devices that it has been asked for since the app started.
    await this.client.getDevices([id]);
    // The plugin also tells of failed attempts and of links that the app has ended itself.
    await this.client.connect(id, () => this.lose(id), { timeout: CONNECT_TIMEOUT });
    this.linked.set(id, lost);
    const services = await this.client.getServices(id);
    return services.map(({ uuid, characteristics }) => ({
      uuid: fullUuid(uuid),
      characteristics: characteristics.map((characteristic) => fullUuid(characteristic.uuid)),
    }));
  }

  async disconnect(id: string): Promise<void> {
    await this.start();
    this.linked.delete(id);
    await this.client.disconnect(id);
  }

  async isConnected(id: string): Promise<boolean> {
    return this.linked.has(id);
  }

  async read(id: string, service: string, characteristic: string): Promise<Uint8Array> {
    return bytes(await this.client.read(id, fullUuid(service), fullUuid(characteristic)));
  }

  write(id: string, service: string, characteristic: string, value: Uint8Array): Promise<void> {
    return this.client.write(id, fullUuid(service), fullUuid(characteristic), view(value));
  }

  writeWithoutResponse(
    id: string,
    service: string,
    characteristic: string,
    value: Uint8Array,
  ): Promise<void> {
    return this.client.writeWithoutResponse(
      id,
      fullUuid(service),
      fullUuid(characteristic),
      view(value),
    );
  }

  async subscribe(
    id: string,
    service: string,
    characteristic: string,
    heard: (value: Uint8Array) => void,
  ): Promise<() => Promise<void>> {
    const place = [id, fullUuid(service), fullUuid(characteristic)] as const;
    await this.client.startNotifications(...place, (value) => heard(bytes(value)));
    return () => this.client.stopNotifications(...place);
  }

  /** Asks for the permissions, and again after a refusal. */
  private start(): Promise<void> {
    this.ready ??= this.client.initialize().then(
      () => this.hearOfSwitch(),
      (error) => {
        this.ready = null;
        throw error;
      },
    );
    return this.ready;
  }

  /** Many Android phones tell of no lost link when Bluetooth is switched off. */
  private hearOfSwitch(): Promise<void> {
    const switched = (isOn: boolean) => {
      if (!isOn) for (const id of [...this.linked.keys()]) this.lose(id);
    };
    return this.client.startEnabledNotifications(switched).catch(() => undefined);
  }

  private lose(id: string): void {
    const lost = this.linked.get(id);
    if (this.linked.delete(id)) lost?.();
  }
}

function bytes(value: DataView): Uint8Array {
  return new Uint8Array(value.buffer, value.byteOffset, value.byteLength);
}

function view(value: Uint8Array): DataView {
  return new DataView(value.buffer, value.byteOffset, value.byteLength);
}
