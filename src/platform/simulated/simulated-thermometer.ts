import { toBytes } from '../bytes';
import { SimulatedBluetoothDevice } from './simulated-bluetooth';

const SECOND = 1000;

/** A thermometer in reach of the simulated phone: `simulatedPhone.thermometers.wand.temperature = 63`. */
export abstract class SimulatedThermometer extends SimulatedBluetoothDevice {
  private degreesCelsius: number | 'low' | 'high' = 4.2;
  private sending: ReturnType<typeof setInterval> | undefined;

  /** The unit on its display. */
  unit: 'C' | 'F' = 'C';

  /** In Celsius, or "low" or "high" when it is beyond what the thermometer can measure. */
  get temperature(): number | 'low' | 'high' {
    return this.degreesCelsius;
  }
  set temperature(temperature: number | 'low' | 'high') {
    this.degreesCelsius = temperature;
    this.sendReading();
  }

  abstract pressButton(): void;
  protected abstract sendReading(): void;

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
  readonly services = [
    {
      uuid: '45544942-4c55-4554-4845-524db87ad700',
      characteristics: [this.reading, this.button, this.settings],
    },
  ];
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
  readonly services = [
    { uuid: 'f2b32c77-ea68-464b-9cd7-a22cbffb98bd', characteristics: [this.reading] },
  ];

  pressButton(): void {
    this.notify(this.reading, toBytes(`${this.display}s`));
  }

  protected sendReading(): void {
    this.notify(this.reading, toBytes(this.display));
  }
}

export class SimulatedWand extends SimulatedThermometer {
  private readonly reading = '6e400003-b5a3-f393-e0a9-e50e24dcca9e';
  readonly services = [
    { uuid: '6e400001-b5a3-f393-e0a9-e50e24dcca9e', characteristics: [this.reading] },
  ];

  pressButton(): void {
    this.notify(this.reading, Uint8Array.of(1));
  }

  protected sendReading(): void {
    this.notify(this.reading, toBytes(` ${this.display}\n`));
  }
}
