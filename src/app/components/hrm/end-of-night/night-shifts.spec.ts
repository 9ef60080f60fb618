/*
 * Drives NightShifts, TypedTimes, NightSaving and MissingShifts together through Angular's
 * injector, with a fake server and fake dialogs. The three helpers share one NightShifts, so a
 * test acts on a helper and reads the outcome from the list. At the start Ann has one shift and Cy
 * has two. Replies are set per call and can be replaced halfway, which is how lost and late
 * answers are played.
 */
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../../common/api.service';
import { endOfNight, nightShift } from '../../../../testing/end-of-night';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../../testing/fake-server';
import { MONDAY, shift } from '../../../../testing/roster';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { toggleStatus } from './confirmed-shift';
import { MissingShifts } from './missing-shifts';
import { NightSaving } from './night-saving';
import { NightShifts } from './night-shifts';
import { TypedTimes } from './typed-times';

const CHECK = 'POST hrm/endOfNight/validateShift';

describe('the shifts of an end of night', () => {
  let server: FakeServer;
  let dialogs: TestDialogs;
  let nights: NightShifts;
  let typed: TypedTimes;

  // The same reading comes back whatever text is typed: 9:00 to 17:00 is 8 hours, and a break of
  // 30 minutes leaves 7:30. MissingShifts asks for the same check to learn when a lost shift
  // begins.
  const answer = {
    hasError: false,
    times24: '9:00-17:00',
    breaks: 30,
    duration: { display: '7:30' },
  };
  // Has to be a function: a change puts a new object in the list, and one read earlier would keep
  // showing the old state.
  const ann = () => nights.entries()[0].shifts[0];
  // Leaves the field as well, so a check starts at once but is not awaited. Tests that need the
  // text still in hand call typed.type alone.
  const type = (text: string, field: 'times' | 'breaks' = 'times') => {
    typed.type(ann(), field, text);
    typed.finish();
  };

  beforeEach(() => {
    server = new FakeServer().on(CHECK, answer);
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        fakePlatform(),
        { provide: Dialogs, useClass: TestDialogs },
        MissingShifts,
        NightSaving,
        NightShifts,
        ScreenWork,
        TypedTimes,
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    nights = TestBed.inject(NightShifts);
    typed = TestBed.inject(TypedTimes);
    // Without clock data Cy's two shifts cannot take the clocked times, which the test of applyAll
    // counts on.
    const missing = { clockDataStatus: 'MISSING' };
    nights.open(
      endOfNight({
        Ann: [nightShift('1')],
        Cy: [nightShift('2', missing), nightShift('3', missing)],
      }),
    );
  });

  it('have typed times read before anything else is done with them', async () => {
    const slow = later<unknown>();
    server.on(CHECK, slow.promise);
    typed.type(ann(), 'times', '9-5');
    // The field has not been left here: allRead does that itself before it waits, so a save right
    // after typing misses nothing.
    const reading = typed.allRead();
    await settled();
    expect(ann().source).toBe('CLOCKED');
    slow.resolve(answer);
    expect(await reading).toBe(true);
    expect(ann()).toMatchObject({
      source: 'HAND',
      confirmed: { times: '9:00-17:00', breaks: 30, duration: '7:30' },
    });
    expect(server.requests.at(-1)!.body).toEqual({ employeeId: '31', shiftText: '9-5' });
    // This equals the confirmed text by now, so finish returns before a check starts and the count
    // stays at 1.
    type('9:00-17:00');
    expect(server.requests).toHaveLength(1);
  });

  it.each([
    ['refused', { hasError: true, errorText: 'Too late' }, "Too late\nShift Text:'late'"],
    ['not answered', () => status(503), 'Error occurred'],
  ])('keep typed times that are %s, and need an edit', async (_, reply, text) => {
    server.on(CHECK, reply);
    type('late');
    // The check is still under way at this point, so allRead waits for that one and the error is
    // said once.
    expect(await typed.allRead()).toBe(false);
    expect(dialogs.shown).toMatchObject([{ title: 'Error', text }]);
    expect(ann()).toMatchObject({ requiresAction: true, confirmed: { times: 'late', breaks: 20 } });
  });

  it('are read when they are saved, if the connection was lost before', async () => {
    server.on(CHECK, () => status(503));
    type('9-5');
    await vi.waitFor(() => expect(ann().requiresAction).toBe(true));
    // The first check has failed by now and waits in unanswered, where allRead finds it to send it
    // again.
    server.on(CHECK, answer);
    expect(await typed.allRead()).toBe(true);
    expect(ann()).toMatchObject({ source: 'HAND', requiresAction: false });
  });

  it('follow the last choice, also when an earlier check is answered after it', async () => {
    const slow = later<unknown>();
    server.on(CHECK, slow.promise);
    type('9-5');
    // A status replaces what is confirmed, so isAsItWas turns false and the late refusal is
    // dropped without a dialog.
    nights.change(ann(), (one) => toggleStatus(one, 'Sick'));
    slow.resolve({ hasError: true, errorText: 'Too late' });
    expect(await typed.allRead()).toBe(true);
    expect([ann().status, ann().requiresAction, dialogs.shown]).toEqual(['Sick', false, []]);
  });

  it('leave the text alone that is being typed when an answer comes', async () => {
    type('9-5');
    typed.type(ann(), 'breaks', '4');
    // The answer has set the breaks to 30, yet textIn still gives the 4 in hand. It matches by
    // record, as the shift object itself has been replaced.
    await vi.waitFor(() => expect(ann().source).toBe('HAND'));
    expect([typed.textIn(ann(), 'times'), typed.textIn(ann(), 'breaks')]).toEqual([
      '9:00-17:00',
      '4',
    ]);
  });

  it('take the times of a source where they can, and say which cannot', () => {
    nights.change(ann(), (one) => toggleStatus(one, 'Sick'));
    expect(nights.applyAll('CLOCKED')).toEqual([
      'Cannot use Clocked for Cy (Shift 1)',
      'Cannot use Clocked for Cy (Shift 2)',
    ]);
    expect(ann()).toMatchObject({ status: null, source: 'CLOCKED' });
  });

  it('go out without those that an earlier end of night has confirmed, unless they are opened again', async () => {
    const SAVE = 'POST hrm/endOfNight/7';
    const confirmed = nightShift('4', {
      shift: shift('4', '9:00-17:30', { eonConfirmed: true }),
      requiresAction: true,
    });
    const night = endOfNight({ Ann: [confirmed, nightShift('1')] });
    server.on(SAVE, { saved: true, errors: [] });
    nights.open(night);
    const saving = TestBed.inject(NightSaving);
    const sent = async () => {
      expect(await saving.send(night)).toBeNull();
      const { results } = server.requests.at(-1)!.body as { results: { shiftId: string }[] };
      return results.map(({ shiftId }) => shiftId);
    };
    expect(saving.unfinished()).toBeUndefined();
    expect(await sent()).toEqual(['1']);
    // Shift 4 comes first in this night, so ann() is that one. Once unlocked, its requiresAction
    // counts for unfinished, but send passes it on regardless: asking unfinished first is up to
    // the caller.
    nights.change(ann(), (one) => ({ ...one, reconfirming: true }));
    expect(saving.unfinished()).toBe(ann());
    expect(await sent()).toEqual(['4', '1']);
  });

  describe('that were not rostered', () => {
    const ADD = 'POST hrm/endOfNight/createMissing/41';
    const night = { companyId: '7', date: MONDAY, closingTime: '23:5' };
    const draft = { employee: { id: '41' }, shiftText: '9-5', section: { id: '11' } };
    // Comes in with requiresAction set, so that the tests can see NightShifts.add clear it.
    const added = (id: string, times = '9:00-17:00') => ({
      person: { id: '41', displayName: 'Bea' },
      shifts: [nightShift(id, { requiresAction: true, shift: shift(id, times) })],
      allowedSections: [],
    });
    const add = (more = {}) => TestBed.inject(MissingShifts).add({ ...draft, ...more }, night);
    const beas = () =>
      nights
        .entries()
        .filter(({ person }) => person.id === '41')
        .flatMap(({ shifts }) => shifts.map((one) => [one.record.shift!.id, one.requiresAction]));

    it('are added to the list, without a need to edit them', async () => {
      server.on(ADD, { hasError: false, entries: [added('8')] });
      expect(await add()).toBeNull();
      expect(beas()).toEqual([['8', false]]);
      expect(nights.getAllEmployees().map(({ name }) => name)).toEqual(['Ann', 'Bea', 'Cy']);
    });

    it('are sent again after a lost answer, though an equal one was there before', async () => {
      server.on(ADD, { hasError: false, entries: [added('8')] });
      await add();
      server.on(ADD, () => status(504)).on('GET hrm/endOfNight/7', { entries: [added('8')] });
      await expect(add()).rejects.toThrow();
      // Shift 8 was on the screen already, so it is not taken for the lost one: the draft is sent
      // again and becomes 9.
      server.on(ADD, { hasError: false, entries: [added('9')] });
      expect(await add()).toBeNull();
      expect(beas().map(([id]) => id)).toEqual(['8', '9']);
    });

    it.each([
      ['the same', {}, null],
      ['another', { shiftText: '10-5' }, expect.stringContaining('added after all')],
    ])('are not added twice after a lost answer: %s', async (_, change, error) => {
      server.on(ADD, () => status(504));
      await expect(add()).rejects.toThrow();
      // This end of night does not show her later shift.
      server.on('GET hrm/endOfNight/7', { entries: [added('7', '18:00-22:00'), added('8')] });
      // The lost draft is read as beginning at 9:00, which fits shift 8 but not 7 with its 18:00.
      // The same draft is then done, while another one gets the message and is not sent.
      expect(await add(change)).toEqual(error);
      expect(beas()).toEqual([['8', false]]);
      expect(server.calls.filter((call) => call === ADD)).toHaveLength(1);
    });
  });
});
