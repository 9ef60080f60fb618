import { endOfNight, nightShift } from '../../../../testing/end-of-night';
import { TestScreen } from '../../../../testing/test-screen';
import { EONController } from './eon.ctrl';

it('asks about a missing shift while it is entered, and no longer once it is added', async () => {
  const screen = new TestScreen({ companyId: '7', date: '2027-03-01', type: 'FULL' });
  const bea = { person: { id: '41', displayName: 'Bea' }, shifts: [nightShift('2')] };
  screen.server
    .on('GET hrm/endOfNight/7', endOfNight({ Ann: [nightShift('1')] }))
    .on('POST hrm/endOfNight/createMissing/41', {
      hasError: false,
      entries: [{ ...bea, allowedSections: [] }],
    });
  HTMLElement.prototype.scrollIntoView ??= () => undefined;
  await screen.open(EONController);
  expect(await screen.asksBeforeLeaving()).toBe(false);

  await screen.tap('Add a missing shift');
  await screen.choose('Employee', '41');
  expect(await screen.asksBeforeLeaving()).toBe(true);
  await screen.type('Times', '9-5');
  await screen.choose('Sections', '12');
  await screen.tap('Add Shift');
  expect(screen.text).toContain('Bea');
  expect(await screen.asksBeforeLeaving()).toBe(false);
});
