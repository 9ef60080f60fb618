import { signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../../common/api.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, type SentRequest, status } from '../../../../../testing/fake-server';
import { employee, MONDAY, openShift, roster, shift } from '../../../../../testing/roster';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { EventBus } from '../../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { NavigationHistory } from '../../../../core/navigation/navigation-history';
import { ServerService } from '../../../../core/server/server.service';
import { RosterScreen } from '../../roster-screen';
import { SchedulingOutlet } from '../../scheduling-outlet';
import { OutletScheduleCtrl } from './outlet-schedule.ctrl';

const TUESDAY = '2027-03-02';

describe('the roster of an outlet', () => {
  let server: FakeServer;
  let dialogs: TestDialogs;
  let fixture: ComponentFixture<OutletScheduleCtrl>;
  let page: HTMLElement;
  const go = vi.fn();

  beforeEach(() => {
    go.mockReset().mockResolvedValue(undefined);
    const section = { id: 11, description: 'Dining Room' };
    const shifts = [shift('1', '9:00-17:00'), shift('2', '9:00-17:00', { shiftDate: TUESDAY })];
    server = new FakeServer()
      .on('GET security/isAllowed', { success: true })
      .on('GET hrm/jobs/1', []);
    for (const outlet of ['7', '8']) {
      server
        .on(`GET hrm/rosterEditor/days/${outlet}`, [
          { date: MONDAY, locked: false },
          { date: TUESDAY, locked: true },
        ])
        .on(
          `GET hrm/rosterEditor/roster/${outlet}`,
          roster([employee('31', 'Ann', shifts)], [openShift('1', '9:00-17:00')]),
        )
        .on(`GET hrm/rosterEditor/departmentSectionMap/${outlet}`, [
          { id: 1, description: 'Service', rosterSections: [section] },
        ]);
    }
    const allowedCompanies = [
      { id: 7, companyName: 'Quay' },
      { id: 8, companyName: 'Mill' },
    ];
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        server.provider,
        fakePlatform({
          settings: { currentCorporateId: '1' },
          secrets: { userInfo: JSON.stringify({ allowedCompanies }) },
        }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: { go, current: {} } },
        { provide: NavigationHistory, useValue: { backView: () => null } },
        { provide: ServerService, useValue: { getServerURL: () => FakeServer.baseUrl } },
        {
          provide: CURRENT_SCREEN,
          useValue: { params: { selectedDate: MONDAY }, shown: signal(true) },
        },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    TestBed.inject(SchedulingOutlet).choose('7');
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
  });

  async function open() {
    fixture = TestBed.createComponent(OutletScheduleCtrl);
    page = fixture.nativeElement as HTMLElement;
    await loaded();
  }
  const loaded = async () => {
    await vi.waitFor(() => expect(dialogs.loading()).toBe(false));
    await fixture.whenStable();
  };
  const button = (label: string) => page.querySelector<HTMLElement>(`[aria-label^="${label}"]`);
  /** Its rows are built then. */
  const openGroups = async () => {
    for (const heading of page.querySelectorAll('summary')) heading.click();
    await vi.waitFor(() => expect(page.querySelector('ion-item-sliding')).not.toBeNull());
  };
  const areRowsLocked = () =>
    [...page.querySelectorAll('ion-item-sliding')].map((row) => row.disabled);

  it('offers changes on the days that are not locked, also right after it opened', async () => {
    await open();
    await openGroups();
    expect(areRowsLocked()).toEqual([false, false]);
    const [, tuesday] = page.querySelectorAll<HTMLElement>('.day button:first-child');
    expect(tuesday.textContent).toBe('Tue02March, shifts, locked');
    tuesday.click();
    await fixture.whenStable();
    expect(areRowsLocked()).toEqual([true]);
  });

  it('asks whether a shift is to go as others have left it', async () => {
    await open();
    const takeAction = async (label: string, owner: string) => {
      server.on(
        'GET hrm/rosterEditor/roster/7',
        roster([employee('31', 'Ann', []), employee('32', owner, [shift('1', '8:00-17:00')])]),
      );
      [...page.querySelectorAll<HTMLElement>(`row-action [aria-label^="${label}"]`)]
        .at(-1)!
        .click();
      await loaded();
      await vi.waitFor(() => expect(dialogs.opening()).toBe(false));
    };
    await openGroups();
    await takeAction('Convert', 'Bob');
    await takeAction('Convert', 'Bob');
    await takeAction('Delete', 'Bob');
    expect(dialogs.shown.map(({ text }) => text)).toEqual([
      expect.stringMatching(/^By now it is the shift of Bob\.\n\nThis will convert/),
      expect.stringMatching(/^This will convert/),
      expect.stringMatching(/^Bob\n8:00 - 17:00\n.*\nService, Dining Room\n/),
    ]);
  });

  it('keeps a group open in another week', async () => {
    await open();
    page.querySelector('summary')!.click();
    await vi.waitFor(() => expect(page.querySelector('details')!.open).toBe(true));
    page.querySelector<HTMLElement>('.week ion-button:last-child')!.click();
    await loaded();
    expect([...page.querySelectorAll('details')].map((group) => group.open)).toEqual([true]);
  });

  it('locks a day, says when that fails, and shows what the service has', async () => {
    const LOCK = `PUT hrm/rosterEditor/lockDate/7/${MONDAY}`;
    await open();
    for (const [answer, date] of [
      [() => status(409), MONDAY],
      [null, null],
    ] as const) {
      server.on(LOCK, answer);
      dialogs.answers['Lock Confirmation'] = ['Lock'];
      button('Lock Monday')!.click();
      await vi.waitFor(() => expect(go.mock.lastCall?.[1]).toEqual({ selectedDate: date }));
    }
    expect(dialogs.shown.map(({ text }) => text)).toEqual([
      'Do you wish to lock the roster day?\n03/01/2027',
      'Locking Roster day failed!',
      'Do you wish to lock the roster day?\n03/01/2027',
    ]);
  });

  it('has no padlock for a day of a week that is locked as a whole', async () => {
    server.on(
      'GET hrm/rosterEditor/roster/7',
      roster([], [openShift('1', '9:00-17:00')], { locked: true }),
    );
    await open();
    expect(button('Unlock')).toBeNull();
    await openGroups();
    expect(areRowsLocked()).toEqual([true]);
  });

  it('shows nothing of the former outlet when the next one’s roster cannot be loaded', async () => {
    await open();
    server.on('GET hrm/rosterEditor/roster/8', () => status(503));
    TestBed.inject(EventBus).emit('companyChanged', '8');
    await loaded();
    expect(page.textContent).toContain('Mill');
    expect(page.textContent).toContain('The roster could not be loaded');
    expect(page.textContent).not.toContain('Create Roster');
    expect(page.textContent).not.toContain('Ann');

    server.on('GET hrm/rosterEditor/roster/8', ({ query }: SentRequest) => {
      expect(query['date']).toBe(MONDAY);
      return roster([], [], { id: null });
    });
    [...page.querySelectorAll('ion-button')]
      .find((it) => it.textContent.includes('Try Again'))!
      .click();
    await loaded();
    expect(page.textContent).toContain('No Roster created for this week.');
  });

  it('reads the week again after a change whose screen was left for the roster', async () => {
    await open();
    const ROSTER = 'GET hrm/rosterEditor/roster/7';
    const states = TestBed.inject(StateService) as unknown as { current: { name: string } };
    states.current = { name: 'tab.unpublishedShifts' };
    await TestBed.inject(RosterScreen).openAfter(async () => {
      states.current = { name: 'tab.outletSchedule' };
    }, '');
    expect(server.calls.filter((call) => call === ROSTER)).toHaveLength(2);
    expect(go).not.toHaveBeenCalled();
  });

  it('opens, reads and says nothing for the next person at a tablet', async () => {
    await open();
    const known = server.calls.length;
    await TestBed.inject(RosterScreen).openAfter(async () => {
      dialogs.personLeft();
      throw new Error('Down');
    }, 'DELETE failed!');
    expect([server.calls.length - known, go.mock.calls, dialogs.shown]).toEqual([0, [], []]);
  });

  it('says of which week a roster was created when it is not the one on the screen', async () => {
    server
      .on('GET hrm/rosterEditor/roster/7', roster([], [], { id: null }))
      .on('GET hrm/rosterEditor/roster/nextNew/7', { weekNumber: 9, year: 2027 })
      .on('POST hrm/rosterEditor/roster', null);
    await open();
    const create = () => page.querySelector<HTMLElement>('.empty-note + ion-button')!;
    create().click();
    await loaded();
    expect(dialogs.shown.map(({ text }) => text)).toEqual([
      expect.stringContaining('for week 9 of 2027'),
    ]);

    // Somebody else has created that of this week meanwhile.
    server.on('GET hrm/rosterEditor/roster/7', roster([], []));
    create().click();
    await loaded();
    expect(dialogs.shown).toHaveLength(1);
    expect(server.calls.filter((call) => call === 'POST hrm/rosterEditor/roster')).toHaveLength(1);
  });
});
