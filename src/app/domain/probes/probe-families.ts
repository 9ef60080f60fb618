import { CelsiusUnit, FahrenheitUnit, type Temperature } from './temperature-unit';

/** What a probe tells in one notification. */
export interface ProbeMessage {
  /** Its button was pressed. The reading meant is the one before this message. */
  captured?: boolean;
  /** Null while the probe has no reading, such as when it shows "low" or "high". */
  temperature?: Temperature | null;
}

/** Probes that speak the same protocol. */
export interface ProbeFamily {
  /** Parts of the names that its probes advertise, in lower case. */
  names: readonly string[];
  service: string;
  /** Where readings come from. */
  reading: string;
  /** Where presses of the button come from, unless they come with the readings. */
  capture?: string;
  /** Where the probe keeps its settings, the unit in the first byte. */
  settings?: string;
  decode(value: Uint8Array): ProbeMessage;
}

const families: readonly ProbeFamily[] = [
  {
    names: ['thermapenblue', 'thermapen', 'thermaq', 'bluetherm', 'raytemp', 'temptest'],
    service: '45544942-4c55-4554-4845-524db87ad700',
    reading: '45544942-4c55-4554-4845-524db87ad701',
    capture: '45544942-4c55-4554-4845-524db87ad705',
    settings: '45544942-4c55-4554-4845-524db87ad709',
    decode: convertIEEE754ToFloat,
  },
  {
    names: ['blue2'],
    service: 'f2b32c77-ea68-464b-9cd7-a22cbffb98bd',
    reading: '78544003-4394-4fc2-8cfd-be6a00aa701b',
    decode: convertBlue2String,
  },
  {
    names: ['wandblue'],
    service: '6e400001-b5a3-f393-e0a9-e50e24dcca9e',
    reading: '6e400003-b5a3-f393-e0a9-e50e24dcca9e',
    decode: convertWandBlue2String,
  },
];

/** The family of the probe that advertises this name; none for any other device. */
export function probeFamily(name: string): ProbeFamily | undefined {
  const lowerCase = name.toLowerCase();
  return families.find((family) => family.names.some((part) => lowerCase.includes(part)));
}

/** A notification of the button tells a press by its first byte. */
export function isPress(value: Uint8Array): boolean {
  return value[0] === 1;
}

/** A number of four bytes, the lowest first, always in Celsius. */
function convertIEEE754ToFloat(value: Uint8Array): ProbeMessage {
  const last = value.slice(-4);
  const number = new Uint8Array(4);
  number.set(last, 4 - last.length);
  const degrees = new DataView(number.buffer).getFloat32(0, true);
  // A faulty sensor gives what is no number.
  const isReading = last.length > 0 && Number.isFinite(degrees);
  return { temperature: isReading ? { degrees, unit: CelsiusUnit } : null };
}

/** Text such as "74.3 F"; an "s" at its end tells a press. */
function convertBlue2String(value: Uint8Array): ProbeMessage {
  const text = String.fromCharCode(...value);
  return { captured: /s/i.test(text), temperature: temperatureIn(text) };
}

/** Text such as " 23.4 C", or a press. */
function convertWandBlue2String(value: Uint8Array): ProbeMessage {
  if (isPress(value)) return { captured: true };
  return { temperature: temperatureIn(String.fromCharCode(...value)) };
}

/** Null for a text without a number: "low", "high" or an empty one. */
function temperatureIn(text: string): Temperature | null {
  const degrees = parseFloat(text);
  if (!Number.isFinite(degrees)) return null;
  return { degrees, unit: /f/i.test(text) ? FahrenheitUnit : CelsiusUnit };
}
