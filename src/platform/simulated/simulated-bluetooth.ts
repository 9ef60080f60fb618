import type { BluetoothDevice, BluetoothLe, BluetoothService } from '../bluetooth';
import { fullUuid } from '../bluetooth-uuid';

/** How long the phone tries to reach a device that does not answer. */
const CONNECT_SECONDS = 25;
/** Milliseconds until the phone has let go of a device. It still counts as connected meanwhile. */
const LEAVE_TIME = 100;

type Hear = (value: Uint8Array) => void;

/** A device near the phone. Each kind speaks its own services and characteristics. */
export abstract class SimulatedBluetoothDevice {
  abstract readonly services: BluetoothService[];
  /** Switched on and within range. */
  present = true;
  /** Ends the link without the phone's doing; null while there is none. */
  private drop: (() => void) | null = null;
  private readonly subscriptions = new Map<string, Hear>();

  constructor(
    readonly id: string,
    public name: string,
  ) {}

  /** Out of range or out of battery: an open link is lost. */
  vanish(): void {
    this.present = false;
    this.loseLink();
  }

  comeBack(): void {
    this.present = true;
  }

  loseLink(): void {
    const drop = this.drop;
    this.unlink();
    drop?.();
  }

  get linked(): boolean {
    return this.drop !== null;
  }

  /** Throws where the device refuses; `characteristic` is in its full form. */
  read(characteristic: string): Uint8Array {
    throw new Error(`Reading ${characteristic} is not permitted`);
  }

  /** Throws where the device refuses; `characteristic` is in its full form. */
  write(characteristic: string, _value: Uint8Array): void {
    throw new Error(`Writing ${characteristic} is not permitted`);
  }

  /** Sends a value to the phone when it has subscribed to the characteristic. */
  protected notify(characteristic: string, value: Uint8Array): void {
    const uuid = fullUuid(characteristic);
    // The phone hears of it a moment later, as its own call has to end first.
    queueMicrotask(() => this.subscriptions.get(uuid)?.(value));
  }

  /** The phone's side of the link. */
  link(drop: () => void): void {
    this.drop = drop;
  }
  unlink(): void {
    this.drop = null;
    this.subscriptions.clear();
  }
  subscribe(characteristic: string, hear: Hear): () => void {
    this.subscriptions.set(characteristic, hear);
    return () => {
      if (this.subscriptions.get(characteristic) === hear)
        this.subscriptions.delete(characteristic);
    };
  }
}

/** The phone's Bluetooth, and the devices around it: `simulatedPhone.bluetooth.switchOff()`. */
export class SimulatedBluetooth implements BluetoothLe {
  readonly present = true;
  readonly devices: SimulatedBluetoothDevice[] = [];
  /** What the user answers when the app asks to switch Bluetooth on. */
  userAllows = true;
  private on = true;
  private readonly leaving = new Map<string, Promise<void>>();
  private endScan: (() => void) | null = null;

  add(...devices: SimulatedBluetoothDevice[]): void {
    this.devices.push(...devices);
  }

  switchOn(): void {
    this.on = true;
  }

  switchOff(): void {
    this.on = false;
    this.endScan?.();
    for (const device of this.devices) device.loseLink();
  }

  async isEnabled(): Promise<boolean> {
    return this.on;
  }

  async enable(): Promise<void> {
    if (!this.userAllows) throw new Error('The user refused to switch Bluetooth on');
    this.on = true;
  }

  async scan(seconds: number, found: (device: BluetoothDevice) => void): Promise<void> {
    this.requireOn();
    await this.stopScan();
    const told = new Set<SimulatedBluetoothDevice>();
    const look = () => {
      for (const device of this.devices) {
        // A linked device no longer shows itself.
        if (!device.present || device.linked || told.has(device)) continue;
        told.add(device);
        found({ id: device.id, name: device.name, rssi: -60 });
      }
    };
    await new Promise<void>((end) => {
      const looking = setInterval(look, 200);
      const over = setTimeout(() => this.endScan?.(), seconds * 1000);
      this.endScan = () => {
        clearInterval(looking);
        clearTimeout(over);
        this.endScan = null;
        end();
      };
    });
  }

  async stopScan(): Promise<void> {
    this.endScan?.();
  }

  async connect(id: string, lost: () => void): Promise<BluetoothService[]> {
    this.requireOn();
    await this.leaving.get(id);
    const device = await this.reach(id);
    device.link(lost);
    return device.services.map(({ uuid, characteristics }) => ({
      uuid: fullUuid(uuid),
      characteristics: characteristics.map(fullUuid),
    }));
  }

  async disconnect(id: string): Promise<void> {
    const device = this.devices.find((known) => known.id === id);
    if (!device?.linked) return;
    // It is no loss when the link ends now.
    device.link(() => undefined);
    const left = this.leaving.get(id) ?? this.leave(device);
    this.leaving.set(id, left);
    await left;
  }

  async isConnected(id: string): Promise<boolean> {
    return this.devices.some((device) => device.id === id && device.linked);
  }

  async read(id: string, service: string, characteristic: string): Promise<Uint8Array> {
    return this.linked(id, service, characteristic).read(fullUuid(characteristic));
  }

  async write(
    id: string,
    service: string,
    characteristic: string,
    value: Uint8Array,
  ): Promise<void> {
    this.linked(id, service, characteristic).write(fullUuid(characteristic), value);
  }

  writeWithoutResponse(
    id: string,
    service: string,
    characteristic: string,
    value: Uint8Array,
  ): Promise<void> {
    return this.write(id, service, characteristic, value);
  }

  async subscribe(
    id: string,
    service: string,
    characteristic: string,
    heard: Hear,
  ): Promise<() => Promise<void>> {
    const device = this.linked(id, service, characteristic);
    const stop = device.subscribe(fullUuid(characteristic), heard);
    return async () => stop();
  }

  private async leave(device: SimulatedBluetoothDevice): Promise<void> {
    await new Promise((resolve) => setTimeout(resolve, LEAVE_TIME));
    device.unlink();
    this.leaving.delete(device.id);
  }

  private requireOn(): void {
    if (!this.on) throw new Error('Bluetooth is off');
  }

  private async reach(id: string): Promise<SimulatedBluetoothDevice> {
    const device = this.devices.find((known) => known.id === id);
    for (let tries = 0; tries < CONNECT_SECONDS * 4; tries++) {
      if (this.on && device?.present) return device;
      await new Promise((resolve) => setTimeout(resolve, 250));
    }
    throw new Error('Connection timeout.');
  }

  private linked(id: string, service: string, characteristic: string): SimulatedBluetoothDevice {
    const device = this.devices.find((known) => known.id === id);
    if (!device?.linked) throw new Error('Not connected to device.');
    const offered = device.services.some(
      ({ uuid, characteristics }) =>
        fullUuid(uuid) === fullUuid(service) &&
        characteristics.some((known) => fullUuid(known) === fullUuid(characteristic)),
    );
    if (!offered) throw new Error('Characteristic not found.');
    return device;
  }
}
