/*
 * Pins the wireless command to its exact lines and tries the pass phrase check at its limits.
 */
import { passPhraseFault, prepareWirelessConfigCommand } from './wireless-command';

it('puts the printer into the network line by line, each with its own end', () => {
  // Sixteen times four characters make a key of 64, which comes out in upper case.
  const command = prepareWirelessConfigCommand('Kitchen', 'ab12'.repeat(16));
  const lines = command.split('\n');
  expect(lines).toHaveLength(23);
  expect(lines[9]).toBe('^WSKitchen,I,L,,,');
  expect(lines[13]).toBe(`^WX09,${'AB12'.repeat(16)}`);
  expect(lines.slice(14, 19)).toEqual([
    '^XZ',
    '^XA',
    '^JUS',
    '^XZ',
    '! U1 setvar "wlan.country_code" "not selected"',
  ]);
  expect(command.endsWith('"all"\n! U1 do "device.reset" "" \r\n')).toBe(true);
  // The single carriage return is the one in the restart command at the end.
  expect(command.match(/\r/g)).toHaveLength(1);
});

// "é" already fails by its length; "crème brûlée" is long enough and fails by its accents.
it.each([
  ['x'.repeat(7), /at least 8/],
  ['é', /at least 8/],
  ['x'.repeat(8), null],
  ['x'.repeat(63), null],
  ['x'.repeat(64), /longer than 63/],
  ['crème brûlée', /strange/],
  ['tab\tinside', null],
])('judges the pass phrase "%s"', (phrase, fault) => {
  if (fault) expect(passPhraseFault(phrase)).toMatch(fault);
  else expect(passPhraseFault(phrase)).toBeNull();
});
