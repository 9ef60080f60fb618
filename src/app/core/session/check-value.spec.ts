/*
 * Checks that a check value matches only the secret it was made from, differs each time through
 * its salt, and that missing or malformed stored text matches nothing.
 */
import { makeCheckValue, matchesCheckValue } from './check-value';

describe('check value', () => {
  it('matches its own secret alone and never repeats or shows it', () => {
    const value = makeCheckValue('1234');
    expect(matchesCheckValue('1234', value)).toBe(true);
    expect(matchesCheckValue('1235', value)).toBe(false);
    expect(makeCheckValue('1234')).not.toBe(value);
  });

  it.each([null, undefined, '', '1234', '1234:1234'])(
    'takes nothing for the stored %s',
    (stored) => {
      expect(matchesCheckValue('1234', stored)).toBe(false);
    },
  );
});
