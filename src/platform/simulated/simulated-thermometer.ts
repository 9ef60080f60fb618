import type { BluetoothService } from '../bluetooth';
import { SimulatedBluetoothDevice } from './simulated-bluetooth';

const BATTERY = { service: '180f', level: '2a19' };
const SECOND = 1000;

/** A thermometer in reach of the simulated phone: `simulatedPhone.thermometers.wand.temperature = 63`. */
export abstract class SimulatedThermometer extends SimulatedBluetoothDevice {
  protected abstract readonly ownService: BluetoothService;
  private degreesCelsius: number | 'low' | 'high' = 4.2;
  private charge = 100;
  private sending: ReturnType<typeof setInterval> | undefined;

  /** The unit on its display. */
  unit: 'C' | 'F' = 'C';

  get services(): BluetoothService[] {
    return [this.ownService, { uuid: BATTERY.service, characteristics: [BATTERY.level] }];
  }

  /** In Celsius, or "low" or "high" when it is beyond what the thermometer can measure. */
  get temperature(): number | 'low' | 'high' {
    return this.degreesCelsius;
  }
  set temperature(temperature: number | 'low' | 'high') {
    this.degreesCelsius = temperature;
    this.sendReading();
  }

  /** In percent. An empty one switches the thermometer off. */
  get battery(): number {
    return this.charge;
  }
  set battery(percent: number) {
    this.charge = percent;
    if (percent <= 0) this.vanish();
    else this.comeBack();
  }

  abstract pressButton(): void;
  protected abstract sendReading(): void;

  override read(characteristic: string): Uint8Array {
    if (characteristic.startsWith(`0000${BATTERY.level}`)) return Uint8Array.of(this.charge);
    return super.read(characteristic);
  }

  override link(drop: () => void): void {
    super.link(drop);
    this.sending = setInterval(() => this.sendReading(), SECOND);
  }

  override unlink(): void {
    super.unlink();
    clearInterval(this.sending);
  }

  /** What the display shows, such as "39.6 F". */
  protected get display(): string {
    const celsius = this.degreesCelsius;
    if (typeof celsius === 'string') return celsius.toUpperCase();
    const degrees = this.unit === 'F' ? (celsius * 9) / 5 + 32 : celsius;
    return `${degrees.toFixed(1)} ${this.unit}`;
  }
}

export class SimulatedThermapen extends SimulatedThermometer {
  private readonly reading = '45544942-4c55-4554-4845-524db87ad701';
  private readonly button = '45544942-4c55-4554-4845-524db87ad705';
  private readonly settings = '45544942-4c55-4554-4845-524db87ad709';
  protected readonly ownService = {
    uuid: '45544942-4c55-4554-4845-524db87ad700',
    characteristics: [this.reading, this.button, this.settings],
  };
  /** Minutes until it switches itself off; kept beside the unit. */
  private minutesAwake = 10;

  pressButton(): void {
    this.notify(this.button, Uint8Array.of(1));
  }

  override read(characteristic: string): Uint8Array {
    if (characteristic === this.reading) return this.bytes();
    if (characteristic !== this.settings) return super.read(characteristic);
    return Uint8Array.of(this.unit === 'F' ? 1 : 0, this.minutesAwake);
  }

  override write(characteristic: string, value: Uint8Array): void {
    if (characteristic !== this.settings) return super.write(characteristic, value);
    this.unit = value[0] === 1 ? 'F' : 'C';
    this.minutesAwake = value[1];
  }

  protected sendReading(): void {
    this.notify(this.reading, this.bytes());
  }

  /** Celsius whatever the display shows; no number when there is nothing to tell. */
  private bytes(): Uint8Array {
    const bytes = new Uint8Array(4);
    const degrees = typeof this.temperature === 'number' ? this.temperature : NaN;
    new DataView(bytes.buffer).setFloat32(0, degrees, true);
    return bytes;
  }
}

export class SimulatedBlue2 extends SimulatedThermometer {
  private readonly reading = '78544003-4394-4fc2-8cfd-be6a00aa701b';
  protected readonly ownService = {
    uuid: 'f2b32c77-ea68-464b-9cd7-a22cbffb98bd',
    characteristics: [this.reading],
  };

  pressButton(): void {
    this.notify(this.reading, toBytes(`${this.display}s`));
  }

  protected sendReading(): void {
    this.notify(this.reading, toBytes(this.display));
  }
}

export class SimulatedWand extends SimulatedThermometer {
  private readonly reading = '6e400003-b5a3-f393-e0a9-e50e24dcca9e';
  protected readonly ownService = {
    uuid: '6e400001-b5a3-f393-e0a9-e50e24dcca9e',
    characteristics: [this.reading],
  };

  pressButton(): void {
    this.notify(this.reading, Uint8Array.of(1));
  }

  protected sendReading(): void {
    this.notify(this.reading, toBytes(` ${this.display}\n`));
  }
}

function toBytes(text: string): Uint8Array {
  return Uint8Array.from(text, (character) => character.charCodeAt(0));
}
