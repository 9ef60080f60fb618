/*
 * Tests the landing of a cash-up against a fake server: which days can be started, which day is
 * proposed, and what becomes of answers that arrive after the day, the outlet or the screen has
 * changed. The helper that opens the screen acts through the rendered page, while the expectations
 * also look at the shared model behind it. What follows a request is looked at after waiting for
 * the screen; expectations placed right after an event check what is set before the first await.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../../common/api.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import {
  FakeServer,
  later,
  type SentRequest,
  settled,
  status,
} from '../../../../../testing/fake-server';
import { screenReady } from '../../../../../testing/screen-ready';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { Clock } from '../../../../core/clock';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { EventBus } from '../../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { NavigationHistory } from '../../../../core/navigation/navigation-history';
import { OsdManagerModel } from '../osd-manager-model';
import { OsdCashUpLandingController } from './osd-cash-up-landing.ctrl';

const SHEETS = 'GET cash/cashsheets';

describe('the start of a cash-up', () => {
  let server: FakeServer;
  let cashUp: OsdManagerModel;
  const go = vi.fn();

  beforeEach(() => {
    go.mockClear();
    // Outlet 7 answers everything the landing needs, while the tills of outlet 8 fail, so a test
    // can tell whose data the model holds after a change of outlet.
    server = new FakeServer()
      .on('GET OSDCashManager/posSiteItems/7', [{ id: 1, description: 'Bar' }])
      .on('GET OSDCashManager/posSiteItems/8', status(500))
      .on('GET settings/group/7/OSD_SETTINGS', { settings: { OSD_SHOW_COVERS: { value: 'true' } } })
      .on('GET companyDates/currentBusinessDate/7', '2027-01-01')
      .on('GET companyDates/currentBusinessDate/8', '2027-01-02')
      .on(SHEETS, []);
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        server.provider,
        ...fakePlatform({ settings: { currentCompanyId: '7' } }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: NavigationHistory, useValue: {} },
        { provide: StateService, useValue: { go } },
        { provide: CURRENT_SCREEN, useValue: { shown: () => true } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    // The device already shows 2 January, half an hour past midnight, while outlet 7 is still at 1
    // January. A proposal taken from the device's clock would therefore fail these tests.
    vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(new Date(2027, 0, 2, 0, 30).getTime());
    cashUp = TestBed.inject(OsdManagerModel);
  });

  async function open() {
    const fixture = TestBed.createComponent(OsdCashUpLandingController);
    const page = fixture.nativeElement as HTMLElement;
    const ready = () => screenReady(fixture);
    await ready();
    // Looked up anew on each call, so that a rendering in between cannot leave a test with an
    // outdated element.
    const button = () =>
      [...page.querySelectorAll('ion-button')].find((one) => one.textContent.trim() === 'Cash Up')!;
    const changeDate = (value: string) =>
      page
        .querySelector('ion-input')!
        .dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
    return {
      ready,
      leave: () => fixture.destroy(),
      text: () => page.textContent,
      tryAgain: () =>
        [...page.querySelectorAll('ion-button')]
          .find((one) => one.textContent.trim() === 'Try Again')!
          .click(),
      changeDate,
      status: () => page.querySelector('.status [aria-label]')?.getAttribute('aria-label'),
      canStart: () => !button().disabled,
      start: () => button().click(),
    };
  }

  it('is possible on a day without a cash sheet, or when nobody knows', async () => {
    // Three cases by day: 1 January has a sheet, 31 December fails, and any other day has none.
    // The proposed 1 January is thus locked as soon as the screen opens.
    server.on(SHEETS, ({ query }: SentRequest) => {
      const { startDate } = query;
      return startDate === '2027-01-01'
        ? [{ id: 9 }]
        : startDate === '2026-12-31'
          ? status(500)
          : [];
    });
    const screen = await open();
    expect([screen.status(), screen.canStart()]).toEqual(['Locked', false]);
    // The order matters: the first day has to lift the lock of 1 January, and the failing one then
    // has to count as open. The empty date comes last and shows no status at all.
    for (const [date, shown] of Object.entries({
      '2027-01-02': ['Open', true],
      '2026-12-31': ['Open', true],
      '': [undefined, false],
    })) {
      screen.changeDate(date);
      await screen.ready();
      expect([screen.status(), screen.canStart()]).toEqual(shown);
    }
  });

  it('is proposed for the day to which the outlet’s night belongs', async () => {
    const screen = await open();
    expect(cashUp.businessDate()).toBe('2027-01-01');
    // The old day must be gone before anything is awaited, or outlet 8 would show the day of
    // outlet 7 until its own arrives.
    TestBed.inject(EventBus).emit('companyChanged', '8');
    expect(cashUp.businessDate()).toBe('');
    await screen.ready();
    expect(cashUp.businessDate()).toBe('2027-01-02');
  });

  it('proposes no day that nobody could tell', async () => {
    server.on('GET companyDates/currentBusinessDate/7', status(500));
    const screen = await open();
    expect(screen.text()).toContain('The business date could not be loaded');
    expect([cashUp.businessDate(), screen.canStart()]).toEqual(['', false]);
    // A day entered by hand takes the message away and can be started, although the outlet's date
    // is still unknown.
    screen.changeDate('2027-01-02');
    await screen.ready();
    expect(screen.text()).not.toContain('could not be loaded');
    expect(screen.canStart()).toBe(true);
    // Emptying the field brings the message back, and with it the button to try again, because the
    // failed request is still remembered.
    screen.changeDate('');
    await screen.ready();
    server.on('GET companyDates/currentBusinessDate/7', '2027-01-01');
    screen.tryAgain();
    await screen.ready();
    expect([cashUp.businessDate(), screen.canStart()]).toEqual(['2027-01-01', true]);
    // An emptied field no longer counts as a choice, so outlet 8 gets its own day proposed instead
    // of keeping the one before.
    screen.changeDate('');
    TestBed.inject(EventBus).emit('companyChanged', '8');
    await screen.ready();
    expect(cashUp.businessDate()).toBe('2027-01-02');
  });

  it('takes no late day from a landing that was left', async () => {
    // The date is held back until the screen is destroyed and the shared model has a newer day.
    // The late answer must not overwrite that day.
    const late = later<string>();
    server.on('GET companyDates/currentBusinessDate/7', late.promise);
    const screen = await open();
    screen.leave();
    cashUp.businessDate.set('2027-01-02');
    late.resolve('2027-01-01');
    await settled();
    expect(cashUp.businessDate()).toBe('2027-01-02');
  });

  it('waits for what is known of another day', async () => {
    const screen = await open();
    const answer = later<object[]>();
    server.on(SHEETS, answer.promise);
    screen.changeDate('2027-01-02');
    // Clicked while the answer is pending: the check is marked as running before its first await,
    // so the start is refused even if the page has not been rendered again.
    screen.start();
    expect(go).not.toHaveBeenCalled();
    answer.resolve([]);
    await screen.ready();
    screen.start();
    expect(go).toHaveBeenCalledWith('tab.osdCashManagmentSlides');
  });

  it('begins anew at another outlet, for the same day', async () => {
    const screen = await open();
    // The same day as the proposed one, but now chosen by hand, which is what makes it stay when
    // the outlet changes.
    screen.changeDate('2027-01-01');
    await screen.ready();
    expect(cashUp.posSiteItems.record()).toHaveLength(1);
    cashUp.entries.cash.enter(cashUp.posSiteItems.record()![0], 'notes', 5);
    TestBed.inject(EventBus).emit('companyChanged', '8');
    // Checked without waiting: the lists of outlet 7 have to be cleared at once, not when those of
    // outlet 8 arrive.
    expect([cashUp.posSiteItems.record(), cashUp.settings.record()]).toEqual([null, null]);
    await screen.ready();
    expect(cashUp.posSiteItems.failed()).toBe(true);
    expect(cashUp.entries.cash.hasEntries()).toBe(false);
    // The last check has to ask for the new outlet and the kept day. One day is asked for as a
    // range that starts and ends on it.
    expect(server.requests.filter(({ path }) => path === 'cash/cashsheets').at(-1)?.query).toEqual({
      companyId: '8',
      startDate: '2027-01-01',
      endDate: '2027-01-01',
    });
  });
});
