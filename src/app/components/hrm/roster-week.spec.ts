import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, type SentRequest, settled, status } from '../../../testing/fake-server';
import { employee, MONDAY, roster, shift } from '../../../testing/roster';
import { TestDialogs } from '../../../testing/test-dialogs';
import { Dialogs } from '../../core/dialogs/dialogs';
import { RosterWeek } from './roster-week';
import { SchedulingOutlet } from './scheduling-outlet';

const [TUESDAY, NEXT_MONDAY] = ['2027-03-02', '2027-03-08'];
const ROSTER = 'GET hrm/rosterEditor/roster/7';

describe('the week that the roster shows', () => {
  let server: FakeServer;
  let week: RosterWeek;

  const daysOf = (date: string) =>
    (date < NEXT_MONDAY ? [MONDAY, TUESDAY] : [NEXT_MONDAY]).map((day) => ({
      date: day,
      locked: day === TUESDAY,
    }));
  const request = (shiftId: string, state: string) => ({ shiftId, status: state });

  beforeEach(() => {
    server = new FakeServer();
    for (const outlet of ['7', '8']) {
      server
        .on(`GET hrm/rosterEditor/days/${outlet}`, ({ query }: SentRequest) =>
          daysOf(query['date']),
        )
        .on(
          `GET hrm/rosterEditor/roster/${outlet}`,
          roster([employee('31', 'Ann', [shift('1', '9:00-17:00')])]),
        )
        .on(`GET hrm/rosterEditor/departmentSectionMap/${outlet}`, [])
        .on(`GET hrm/shiftRequest/pending/${outlet}`, [
          { shiftId: '1', shiftDate: MONDAY, requests: [request('1', 'PENDING')] },
          { shiftId: '2', shiftDate: TUESDAY, requests: [request('2', 'APPROVED')] },
        ]);
    }
    server.on('GET hrm/jobs/1', [{ id: 5, description: 'Waiter' }]);
    const allowedCompanies = [
      { id: 7, companyName: 'Quay' },
      { id: 8, companyName: 'Mill' },
    ];
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        fakePlatform({
          settings: { currentCorporateId: '1' },
          secrets: { userInfo: JSON.stringify({ allowedCompanies }) },
        }),
        { provide: Dialogs, useClass: TestDialogs },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    TestBed.inject(SchedulingOutlet).choose('7');
    week = TestBed.inject(RosterWeek);
  });

  it('knows its locks, names and requests', async () => {
    await week.load(MONDAY);
    await vi.waitFor(() => expect(week.hasRequestPending(MONDAY)).toBe(true));
    expect(week.hasRequestPending(TUESDAY)).toBe(false);
    expect([MONDAY, TUESDAY, NEXT_MONDAY].map((day) => week.isLocked(day))).toEqual([
      false,
      true,
      true,
    ]);
    expect([null, '5', '6'].map((id) => week.getJobDetail(id))).toEqual([
      'Primary Duty',
      'Waiter',
      '6',
    ]);
  });

  it.each([
    ['another week', NEXT_MONDAY, '7'],
    ['another outlet', MONDAY, '8'],
  ])('keeps nothing when %s cannot be loaded', async (_, date, outlet) => {
    await week.load(MONDAY);
    expect(week.rosterId()).toBe('74');
    server.on(`GET hrm/rosterEditor/roster/${outlet}`, () => status(503));
    TestBed.inject(SchedulingOutlet).choose(outlet);
    await week.load(date);
    expect([week.notLoaded(), week.roster(), week.pendingRequests.entries()]).toEqual([
      'The roster',
      null,
      null,
    ]);
  });

  it('has nothing to publish in a week without a roster', async () => {
    server.on(ROSTER, { id: null, startDate: null, employees: null });
    await week.load(MONDAY);
    expect([week.notLoaded(), week.rosterId(), week.unpublishedShifts()]).toEqual([null, null, []]);
  });

  it('names the lists that are missing, and not the roster for them', async () => {
    server.on('GET hrm/rosterEditor/departmentSectionMap/7', () => status(503));
    await week.load(MONDAY);
    expect([week.notLoaded(), week.rosterId()]).toEqual(['The departments', '74']);
    server.on('GET hrm/jobs/1', () => status(503));
    await week.load(MONDAY);
    // The jobs are still known.
    expect(week.notLoaded()).toBe('The departments');
    week.jobSections.clear();
    await week.load(MONDAY);
    expect(week.notLoaded()).toBe('The departments and jobs');
  });

  it('gives a shift to be changed as somebody else has left it', async () => {
    await week.load(MONDAY);
    const [known] = week.allEmployees()[0].shifts[MONDAY]!;
    const shown = signal(true);
    const times = async () => (await week.latest(known, { shown }))?.shiftText.time24Hr;
    server.on(ROSTER, roster([employee('32', 'Bob', [shift('1', '8:00-17:00')])]));
    expect(await times()).toBe('8:00-17:00');
    server.on(ROSTER, () => status(503));
    expect(await times()).toBe('8:00-17:00');
    server.on(ROSTER, roster([]));
    expect(await times()).toBeUndefined();
    shown.set(false);
    expect(await times()).toBeUndefined();
    expect((TestBed.inject(Dialogs) as TestDialogs).shown).toHaveLength(1);
  });

  it('ends with the week that was chosen last', async () => {
    const slow = later<unknown>();
    server.on(ROSTER, ({ query }: SentRequest) =>
      query['date'] === MONDAY ? slow.promise : roster([], [], { id: '75' }),
    );
    const overtaken = week.load(MONDAY);
    await settled();
    await week.load(NEXT_MONDAY);
    slow.resolve(roster([]));
    await overtaken;
    expect([week.rosterId(), week.selectedDate()]).toEqual(['75', NEXT_MONDAY]);
    expect(TestBed.inject(Dialogs).loading()).toBe(false);
  });
});
