/*
 * Runs the dashboard against a fake server that reports three members of staff in different
 * situations. The tests read counts, lists and popups from the rendered page, and trigger reloads
 * by the same events that the app sends when the outlet changes or the device wakes. Navigation is
 * a mock, so opening a questionnaire is seen as a call of go.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService, TransitionService } from '@uirouter/core';
import { ApiService } from '../../../common/api.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { TestDialogs } from '../../../testing/test-dialogs';
import { Clock } from '../../core/clock';
import { Dialogs } from '../../core/dialogs/dialogs';
import { EventBus } from '../../core/event-bus';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { WellnessDashboardController } from './wellness-dashboard.ctrl';
import { WellnessDataService } from './wellness-data.service';

/**
 * Pin and server number have the same digits, so one search through the stored member finds either
 * of them.
 */
const person = (id: number, firstName: string) => ({
  person: {
    id,
    firstName,
    lastName: 'Lee',
    displayName: firstName,
    pin: '4711',
    serverNumber: '4711',
  },
});
const clockedIn = { lastClockEvent: { eventType: 'CLOCK_IN', eventTime: 1 } };
const passed = { checkPassed: true };
const failed = { checkPassed: false };

describe('wellness dashboard', () => {
  const go = vi.fn();
  let server: FakeServer;
  let dialogs: TestDialogs;
  let page: HTMLElement;
  let ready: () => Promise<void>;

  beforeEach(() => {
    go.mockClear();
    // One is clocked in with a failed check, one is clocked in without any, and one has not come
    // yet but has a failed and a passed check.
    server = new FakeServer()
      .on('GET hrm/clocking/companyClockWellnessStatus/today/7', {
        personClockStatus: [
          { ...person(1, 'Cleo'), ...clockedIn, wellnessCheckResultList: [failed] },
          { ...person(2, 'Bea'), ...clockedIn, wellnessCheckResultList: null },
          { ...person(3, 'Ann'), lastClockEvent: null, wellnessCheckResultList: [failed, passed] },
        ],
      })
      .on('GET wellness/check/lastActive/company/7', { wellnessCheckItems: [] });
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        ...fakePlatform({ settings: { currentCompanyId: '7' } }),
        server.provider,
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: { go } },
        { provide: TransitionService, useValue: { onSuccess: () => undefined } },
        { provide: CURRENT_SCREEN, useValue: { shown: signal(true) } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
  });

  async function open() {
    const fixture = TestBed.createComponent(WellnessDashboardController);
    page = fixture.nativeElement as HTMLElement;
    ready = async () => {
      // Several rounds, so that what follows from one answer, such as a rendering or a further
      // request, is finished too.
      for (let i = 0; i < 3; i++) {
        await settled();
        await fixture.whenStable();
      }
    };
    await ready();
  }
  const texts = (selector: string) =>
    [...page.querySelectorAll(selector)].map((part) =>
      part.textContent.replace(/\s+/g, ' ').trim(),
    );
  // The sections start closed and list nobody until their header is pressed.
  const expandAll = async () => {
    for (const header of page.querySelectorAll<HTMLElement>('.section')) header.click();
    await ready();
  };
  // The id is stored before the event is sent, because the dashboard reads it from the storage
  // when it reloads.
  const changeOutlet = (outletId: string) => {
    TestBed.inject(LocalStorageService).set('currentCompanyId', outletId);
    TestBed.inject(EventBus).emit('companyChanged', outletId);
  };

  it('counts every check, and lists who is missing one or has not come', async () => {
    await open();
    await expandAll();
    // Checks are counted, not people: one result of the first member and two of the third make 3,
    // of which 1 passed and 2 failed.
    expect(texts('.counts > *')).toEqual(['3 Checks Completed', '1 Passed', '2 Failed']);
    // Whoever is clocked in and has a check appears in neither list. The 2 after the last name is
    // the number of checks.
    expect(texts('ion-item:not(.section)')).toEqual(['Bea', 'Ann2']);
    page.querySelectorAll<HTMLElement>('ion-item:not(.section)')[0].click();
    expect(go).toHaveBeenCalledWith('tab.user-wellness');
    // The member handed to the questionnaire must not carry the pin or the server number.
    expect(JSON.stringify(TestBed.inject(WellnessDataService).get())).not.toContain('"4711"');
  });

  it('counts the checks of the day on which the device wakes', async () => {
    await open();
    // From now on a reload would show 0 checks, so the count tells whether one took place.
    server.on('GET hrm/clocking/companyClockWellnessStatus/today/7', { personClockStatus: [] });
    const wake = async () => {
      TestBed.inject(EventBus).emit('app-resume-event', 'resume');
      await ready();
    };
    await wake();
    // Waking on the day of the load fetches nothing, so the old count stays.
    expect(texts('h1')).toEqual(['3 Checks Completed']);
    // Moves the current day away from the day of the load, so the next wake has to fetch again.
    vi.spyOn(TestBed.inject(Clock), 'today').mockReturnValue('2099-01-01');
    await wake();
    expect(texts('h1')).toEqual(['0 Checks Completed']);
  });

  it('shows nothing of the former outlet, however late its answers come', async () => {
    await open();
    // An answer held back by hand, to be released after the outlet has changed.
    const slow = later<unknown>();
    server.on('GET wellness/check/lastActive/company/7', slow.promise);
    const data = TestBed.inject(WellnessDataService);
    void data.loadQuestions('7');
    server.on('GET hrm/clocking/companyClockWellnessStatus/today/8', () => status(500));
    changeOutlet('8');
    // The questions of outlet 7 arrive when outlet 8 is already current, and must not be kept.
    slow.resolve({ wellnessCheckItems: [] });
    await ready();
    expect(data.getQuestions()).toBeNull();
    expect(texts('ion-content .column > * p')).toEqual(['The employees could not be loaded', '']);
    // Exactly one popup is expected, from the staff of outlet 8 that failed to load.
    expect(dialogs.shown).toMatchObject([{ text: 'Could not load employees for this outlet!' }]);
  });

  // The two rows are a service without a questionnaire and one that refuses with its own words.
  it.each([
    ['none', null, 'Wellness questions are not defined!'],
    [
      'a refusal',
      status(403, { errors: 'No licence', message: 'Ask the office.' }),
      'Ask the office.',
    ],
  ])('says why nobody can answer the questions: %s', async (_, answer, text) => {
    server.on('GET wellness/check/lastActive/company/7', () => answer);
    await open();
    await expandAll();
    page.querySelectorAll<HTMLElement>('ion-item:not(.section)')[0].click();
    // The single popup comes from pressing the name: while loading, the missing questions raise
    // none, and the staff are listed all the same.
    expect(dialogs.shown).toMatchObject([{ title: 'Error', text }]);
    expect(go).not.toHaveBeenCalled();
  });
});
