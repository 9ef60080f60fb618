/*
 * Checks `temperatureMark` with a table of lines, each judged once where temperatures are taken
 * and once where they are not. The result is shortened to text such as "button: missing", so one
 * string covers both the kind of mark and its state.
 */
import { temperatureMark } from './temperature-mark';

const HERE = { temperature: 3 };
/**
 * The id is the only difference from `HERE`, and it alone turns the button into a badge.
 */
const AT_THE_SERVICE = { temperature: 3, id: '77' };
const limited = { deliveryTemperatureLimitId: '3' };

// Each row holds a description, the line, the mark where temperatures are taken and the mark
// elsewhere. Null means that no mark is shown.
it.each([
  ['without a limit', {}, null, null],
  ['not measured', limited, 'button: missing', 'badge: missing'],
  // Somebody opened the line and took no temperature.
  [
    'opened before',
    { ...limited, tempCompliant: 'undefined' },
    'button: missing',
    'badge: missing',
  ],
  [
    'measured here',
    { ...limited, tempCompliant: 'true', haccpTemperatureCheck: HERE },
    'button: compliant',
    'badge: compliant',
  ],
  [
    'measured, but not judged',
    { ...limited, tempCompliant: 'undefined', haccpTemperatureCheck: HERE },
    'button: unjudged',
    null,
  ],
  [
    'measured, but still to be checked',
    { ...limited, tempCompliant: 'open', haccpTemperatureCheck: HERE },
    'button: missing',
    null,
  ],
  [
    'too warm',
    { ...limited, tempCompliant: 'false', haccpTemperatureCheck: HERE },
    'button: nonCompliant',
    'badge: nonCompliant',
  ],
  [
    'stored at the service',
    { ...limited, tempCompliant: 'true', haccpTemperatureCheck: AT_THE_SERVICE },
    'badge: compliant',
    'badge: compliant',
  ],
  [
    'stored, with a limit that is gone',
    { ...limited, haccpTemperatureCheck: AT_THE_SERVICE },
    null,
    null,
  ],
])('a line %s shows its mark', (_what, line, onDelivery, elsewhere) => {
  const marks = [true, false].map((takesTemperatures) => {
    const mark = temperatureMark(line, takesTemperatures);
    return mark && `${mark.isButton ? 'button' : 'badge'}: ${mark.state}`;
  });
  expect(marks).toEqual([onDelivery, elsewhere]);
});
