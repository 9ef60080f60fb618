import { endOfNight, nightShift } from '../../../../testing/end-of-night';
import { status } from '../../../../testing/fake-server';
import { MONDAY, shift } from '../../../../testing/roster';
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

describe('what two managers confirm at once', () => {
  const READ = 'GET hrm/endOfNight/7';
  const SAVE = 'POST hrm/endOfNight/7';
  let screen: TestScreen;
  let confirmed: string[];
  const sent = () =>
    screen.server.requests.filter(({ path, method }) => SAVE === `${method} ${path}`);
  const sentIds = () =>
    sent().map(({ body }) => body.results.map((one: { shiftId: number }) => one.shiftId));
  const said = () => screen.dialogs.shown.map(({ text }) => text);

  beforeEach(async () => {
    screen = new TestScreen({ companyId: '7', date: MONDAY, type: 'FULL' });
    confirmed = [];
    const night = () => {
      const shiftOf = (id: string) =>
        nightShift(id, {
          shift: shift(id, '9:00-17:30', { eonConfirmed: confirmed.includes(id) }),
        });
      return endOfNight({ Ann: [shiftOf('1')], Cy: [shiftOf('2')] });
    };
    // As the service sends ids that are numbers.
    const withNumbers = (answer: object) =>
      JSON.parse(JSON.stringify(answer).replace(/("\w*id"):"(\d+)"/gi, '$1:$2'));
    screen.server.on(READ, () => withNumbers(night())).on(SAVE, { saved: true, errors: [] });
    await screen.open(EONController);
  });

  it('stays as the first one has left it, and the second one hears whose times those are', async () => {
    confirmed = ['1'];
    await screen.tap('Save');
    expect(sent()[0].body).toMatchObject({
      companyId: 7,
      results: [{ personId: 32, shiftId: 2, rosterSectionId: 11 }],
    });
    expect(said()).toEqual([expect.stringMatching(/saved successfully\n\nThese shifts .*:\nAnn$/)]);
  });

  it('is not sent at all when nothing is left', async () => {
    confirmed = ['1', '2'];
    await screen.tap('Save');
    expect(sent()).toEqual([]);
    expect(said()).toEqual([expect.stringMatching(/^These shifts .*:\nAnn\nCy$/)]);
    expect(screen.text).toContain('This Shift has already been confirmed');
    expect(await screen.asksBeforeLeaving()).toBe(false);
  });

  it('goes out whole when it may be one’s own, or nobody can tell', async () => {
    screen.server.on(SAVE, () => {
      confirmed = ['1', '2'];
      return status(504);
    });
    await screen.tap('Save');
    await screen.tap('Save');
    screen.server.on(READ, () => status(503));
    await screen.tap('Save');
    expect(sentIds()).toEqual([
      [1, 2],
      [1, 2],
      [1, 2],
    ]);
  });
});
