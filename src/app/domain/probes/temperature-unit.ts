export const CelsiusUnit = 0;
export const FahrenheitUnit = 1;
export type TemperatureUnit = typeof CelsiusUnit | typeof FahrenheitUnit;

export interface MeasureUnit {
  id: TemperatureUnit;
  code: 'CELSIUS' | 'FAHRENHEIT';
  name: string;
  shortName: string;
}

export const measureUnits: readonly [MeasureUnit, MeasureUnit] = [
  { id: CelsiusUnit, code: 'CELSIUS', name: 'Celsius °C', shortName: '°C' },
  { id: FahrenheitUnit, code: 'FAHRENHEIT', name: 'Fahrenheit °F', shortName: '°F' },
];

/** Tells in an empty field what a body temperature looks like. */
export function bodyTemperatureExample({ code, shortName }: MeasureUnit): string {
  return `e.g. ${code === 'CELSIUS' ? 36.5 : 98} ${shortName}`;
}

export interface Temperature {
  degrees: number;
  unit: TemperatureUnit;
}

/** The temperature in that unit, to the nearest hundredth. */
export function degreesIn(unit: TemperatureUnit, temperature: Temperature): number {
  const { degrees } = temperature;
  if (unit === temperature.unit) return toHundredth(degrees);
  return toHundredth(unit === CelsiusUnit ? ((degrees - 32) * 5) / 9 : (degrees * 9) / 5 + 32);
}

function toHundredth(degrees: number): number {
  // Adding 0 makes "-0" a plain 0.
  return Math.round(degrees * 100) / 100 + 0;
}
