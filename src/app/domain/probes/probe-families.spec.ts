/*
 * Feeds raw notification bytes to each family's decoder and checks the reading, the press and the
 * lookup by name. Families are fetched through probeFamily, so every decoding row depends on that
 * lookup too. Readings are compared in Celsius first, then Fahrenheit.
 */
import { probeFamily } from './probe-families';
import { degreesIn, measureUnits } from './temperature-unit';

const text = (value: string) => Uint8Array.from(value, (character) => character.charCodeAt(0));
const noReading = [null, null];

describe('what probes send', () => {
  it.each([
    // A number of four bytes, in Celsius
    ['ThermapenBlue', [0x00, 0x00, 0xc8, 0x41], [25, 77]],
    ['ThermapenBlue', [0x00, 0x00, 0x00, 0x00], [0, 32]],
    ['ThermapenBlue', [0x25, 0x52, 0x9a, 0x44], [1234.57, 2254.22]],
    ['ThermapenBlue', [0x9a, 0x99, 0x93, 0xc1], [-18.45, -1.21]],
    ['ThermapenBlue', [0xff, 0x00, 0x00, 0xc8, 0x41], [25, 77]],
    ['ThermapenBlue', [0xc8, 0x41], [25, 77]],
    ['ThermapenBlue', [], noReading],
    ['ThermapenBlue', [0xff, 0xff, 0xff, 0xff], noReading],
    ['ThermapenBlue', [0x00, 0x00, 0x80, 0x7f], noReading],
    // Text in the unit of the display
    ['Blue2', text('74.3 F'), [23.5, 74.3]],
    ['Blue2', text('-18.0 C'), [-18, -0.4]],
    ['Blue2', text('0.0 C'), [0, 32]],
    ['Blue2', text('0.0 F'), [-17.78, 0]],
    ['Blue2', text('74.3 Fs'), [23.5, 74.3]],
    ['Blue2', text('LOW'), noReading],
    ['Blue2', text('high'), noReading],
    ['Blue2', text('Lows'), noReading],
    ['Blue2', [], noReading],
    ['WandBlue', text(' 23.4 C\n'), [23.4, 74.12]],
    ['WandBlue', text(' 0.0 F\n'), [-17.78, 0]],
    ['WandBlue', text(' 32.0 F\n'), [0, 32]],
    ['WandBlue', text('Low'), noReading],
    ['WandBlue', text(' HIGH\n'), noReading],
    ['WandBlue', [], noReading],
  ])('%s: %j is %j in °C and °F', (name, value, expected) => {
    // Bytes come lowest first: 00 00 c8 41 is 0x41c80000, which is 25. Five bytes are cut to the
    // last four, and two are padded with zeros in front, so both give 25 again.
    const { temperature } = probeFamily(name)!.decode(Uint8Array.from(value));
    // Null passes through unconverted, while zero degrees still converts because the temperature
    // is an object.
    const shown = measureUnits.map(({ id }) => temperature && degreesIn(id, temperature));
    expect(shown).toEqual(expected);
  });

  it.each([
    ['Blue2', text('74.3 Cs'), true],
    ['Blue2', text('74.3 C'), false],
    ['WandBlue', [1], true],
    ['WandBlue', text(' 23.4 Cs'), false],
  ])('%s: %j tells a press: %s', (name, value, expected) => {
    // A wand tells a press by a first byte of 1, so the "s" that counts for a Blue2 means nothing
    // there.
    expect(!!probeFamily(name)!.decode(Uint8Array.from(value)).captured).toBe(expected);
  });

  it.each([
    ['THERMAQ Wifi 3', 'ThermapenBlue'],
    ['my BlueTherm One', 'ThermapenBlue'],
    ['RayTemp 38', 'ThermapenBlue'],
    ['TempTest', 'ThermapenBlue'],
    ['thermapen blue2', 'ThermapenBlue'],
    ['BLUE2-17', 'Blue2'],
  ])('takes "%s" for a %s', (name, family) => {
    // "thermapen blue2" contains parts of two families; the first in the list wins, so the order
    // of families matters.
    expect(probeFamily(name)).toBe(probeFamily(family));
  });

  it('knows no other device', () => {
    expect([probeFamily(''), probeFamily('D4J205100871')]).toEqual([undefined, undefined]);
  });
});
