/*
 * Runs the adding of shifts and of roster weeks against a fake server whose answers change between
 * two tries. A 504 plays the lost answer: the write may have arrived or not, and the next try has
 * to find out from what the service then returns. NewShifts keeps its earlier try between calls,
 * so the order of the calls within a test matters. The tests compare which writes reached the
 * server and what they carried.
 */
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../../../common/api.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, status } from '../../../../../testing/fake-server';
import { employee, MONDAY, openShift, roster, shift } from '../../../../../testing/roster';
import { NewRosters } from '../day/new-rosters';
import { NewShifts, type ShiftDraft } from './new-shifts';

describe('what is added to a roster', () => {
  let server: FakeServer;
  const open: ShiftDraft = {
    employeeId: null,
    shiftDate: MONDAY,
    startTime: '22:00',
    endTime: '02:00',
    toClose: false,
    rosterSectionId: '11',
  };
  // Starts at 22:00 like the draft. A draft until closing is compared without its end, so 23:00
  // would not tell them apart: Ann's new shift is sent only if a cancelled one does not count.
  const cancelled = shift('1', '22:00-23:00', { wasCancelled: true });
  const before = roster([employee('31', 'Ann', [cancelled])]);
  const place = { companyId: '7', rosterId: '74', roster: before };
  // Reads are left out, since add() also fetches the roster before it sends.
  const writes = () => server.calls.filter((call) => !call.startsWith('GET'));
  // Not a refusal: after it NewShifts keeps the draft as an earlier try, where a refusal would
  // clear it.
  const lost = () => status(504);

  beforeEach(() => {
    server = new FakeServer();
    TestBed.configureTestingModule({ providers: [server.provider, fakePlatform(), NewShifts] });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  });

  it('is sent as an open shift, or as that of an employee', async () => {
    const shifts = TestBed.inject(NewShifts);
    server.on('POST hrm/rosterEditor/openShift', null).on('POST hrm/rosterEditor/shift/', null);
    await shifts.add(open, place);
    // The end time is still 02:00 here, but toClose wins and the text ends in CL.
    await shifts.add({ ...open, employeeId: '31', toClose: true, jobId: '5' }, place);
    const [first, second] = server.requests.filter(({ method }) => method === 'POST');
    expect(first.body).toMatchObject({
      id: null,
      rosterId: '74',
      shiftText: { time24Hr: '22:00-2:00' },
      rosterSectionId: '11',
      notes: '',
    });
    expect(first.body).not.toHaveProperty('jobId');
    expect(second.query).toEqual({
      employeeId: '31',
      shiftText: '22:00-CL',
      shiftDate: MONDAY,
      rosterSectionId: '11',
      jobId: '5',
    });
  });

  // Each row has the open shifts stored after the lost try, the draft of the second try and the
  // writes that this one makes. Shift 8 was there before, so only 9 can have come from the lost
  // try.
  it.each([
    ['sent again', ['8'], open, ['POST hrm/rosterEditor/openShift']],
    ['not sent twice', ['8', '9'], open, []],
    [
      'replaced when it was changed meanwhile',
      ['8', '9'],
      { ...open, startTime: '21:00' },
      ['DELETE hrm/rosterEditor/openShift/9', 'POST hrm/rosterEditor/openShift'],
    ],
  ])('is %s after a lost answer, whatever was there before', async (_, after, draft, expected) => {
    const shifts = TestBed.inject(NewShifts);
    const withOpen = (ids: string[]) =>
      roster(
        [],
        ids.map((id) => openShift(id, '22:00-2:00')),
      );
    let stored = withOpen(['8']);
    server
      .on('POST hrm/rosterEditor/openShift', () => {
        // The roster changes before the answer fails, so a shift can be stored although its sender
        // sees an error.
        stored = withOpen(after);
        return lost();
      })
      .on('GET hrm/rosterEditor/roster/7', () => stored);
    const place = { companyId: '7', rosterId: '74', roster: stored };
    await expect(shifts.add(open, place)).rejects.toThrow();
    server
      .on('POST hrm/rosterEditor/openShift', null)
      .on('DELETE hrm/rosterEditor/openShift/9', null);
    await shifts.add(draft, place);
    // The first write is the try whose answer was lost.
    expect(writes().slice(1)).toEqual(expected);
  });

  it('is told to be there already when the employee has it, whoever added it, and takes none for its own', async () => {
    const shifts = TestBed.inject(NewShifts);
    const draft = { ...open, employeeId: '31' };
    const ADD = 'POST hrm/rosterEditor/shift/';
    const theirs = roster([employee('31', 'Ann', [shift('9', '22:00-2:00')])]);
    server.on('GET hrm/rosterEditor/roster/7', theirs).on(ADD, lost);
    expect(await shifts.add(draft, place)).toBe(false);
    expect(writes()).toEqual([]);
    // The same draft a second time counts as confirmed, so it is sent although Ann has shift 9.
    await expect(shifts.add(draft, place)).rejects.toThrow();
    // It has not arrived.
    server.on(ADD, null);
    // Shift 9 was noted as known before the lost try. It is not taken for the result of that try,
    // and the draft goes out again.
    expect(await shifts.add(draft, place)).toBe(true);
    expect(writes()).toHaveLength(2);
  });

  it('is the next week for who has gone on after a lost answer', async () => {
    const rosters = TestBed.inject(NewRosters);
    const NEXT = 'GET hrm/rosterEditor/roster/nextNew/7';
    server.on(NEXT, { weekNumber: 9, year: 2027 }).on('POST hrm/rosterEditor/roster', lost);
    await expect(rosters.create('7', MONDAY)).rejects.toThrow();
    // The service now offers week 10, so week 9 did arrive. Another Monday is asked for, which
    // makes this a new week and not a repeat.
    server.on('POST hrm/rosterEditor/roster', null).on(NEXT, { weekNumber: 10, year: 2027 });
    expect(await rosters.create('7', '2027-03-08')).toBe('week 10 of 2027');
    expect(writes()).toHaveLength(2);
  });

  it('is no second week after a lost answer', async () => {
    const rosters = TestBed.inject(NewRosters);
    const NEXT = 'GET hrm/rosterEditor/roster/nextNew/7';
    server.on(NEXT, { weekNumber: 9, year: 2027 }).on('POST hrm/rosterEditor/roster', lost);
    await expect(rosters.create('7', MONDAY)).rejects.toThrow();
    server.on('POST hrm/rosterEditor/roster', null).on(NEXT, { weekNumber: 10, year: 2027 });
    await rosters.create('7', MONDAY);
    // Still the lost request alone: the repeat for the same Monday found its week stored.
    expect(writes()).toHaveLength(1);
    // The lost try is settled by now, so the same call creates a week again, this time week 10.
    await rosters.create('7', MONDAY);
    expect(server.requests.at(-1)!.body).toEqual({
      companyId: '7',
      week: 10,
      year: 2027,
      dayToTemplateId: {},
    });
  });
});
