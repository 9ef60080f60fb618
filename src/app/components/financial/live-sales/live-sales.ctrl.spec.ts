import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import { DefaultHeaders } from '../../../../common/http/default-headers';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, type SentRequest, status } from '../../../../testing/fake-server';
import { screenReady } from '../../../../testing/screen-ready';
import { Clock } from '../../../core/clock';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { EventBus } from '../../../core/event-bus';
import { NavigationHistory } from '../../../core/navigation/navigation-history';
import { OutletDay } from '../outlet-day';
import { LiveSalesCtrl } from './live-sales.ctrl';

const OUTLETS = 'GET permission/allowedCompaniesOfType';
const USER = 'GET security/userAccount/current';
const FEED = 'GET salesReporting/v2/liveSales/all';

/** An outlet a page, as many as there are. */
const pages =
  (...net: number[]) =>
  ({ query }: SentRequest) => {
    const page = Number(query['page']);
    const liveSales = { netSales: net[page - 1], grossSales: 2 * net[page - 1] };
    return { results: page > net.length ? [] : [{ outlet: { id: page }, liveSales }] };
  };

const answers: Record<string, unknown> = {
  [OUTLETS]: [
    { id: 2, name: 'Quay' },
    { id: 1, name: 'Mill' },
  ],
  [USER]: { locale: 'en_GB' },
  [FEED]: pages(100, 50),
};
const dayOf = (id: number) => ({ company: { id, name: `Outlet ${id}` } });

describe('live sales', () => {
  let server: FakeServer;
  let now: Date;
  const came = signal('tab.home');
  const go = vi.fn();
  const alert = vi.fn();

  beforeEach(() => {
    now = new Date(2026, 2, 12, 12);
    came.set('tab.home');
    go.mockClear();
    alert.mockClear();
    server = new FakeServer()
      .on('GET hrm/salesAndWages/1/2026-03-12', dayOf(1))
      .on('GET hrm/salesAndWages/2/2026-03-12', dayOf(2));
    for (const [call, answer] of Object.entries(answers)) server.on(call, answer);
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        server.provider,
        ...fakePlatform({ secrets: { userInfo: JSON.stringify({ userId: '7' }) } }),
        { provide: NavigationHistory, useValue: { previousState: came } },
        { provide: StateService, useValue: { go } },
        { provide: Dialogs, useValue: { alert } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    vi.spyOn(TestBed.inject(Clock), 'now').mockImplementation(() => now.getTime());
  });

  async function open() {
    const fixture = TestBed.createComponent(LiveSalesCtrl);
    const page = fixture.nativeElement as HTMLElement;
    const ready = () => screenReady(fixture);
    const enter = async (from: string) => {
      came.set(from);
      fixture.componentInstance.afterEnter();
      await ready();
    };
    await enter('tab.home');
    const row = (name: string) =>
      [...page.querySelectorAll<HTMLElement>('.outlet')].find((one) =>
        one.textContent.includes(name),
      )!;
    return {
      screen: fixture.componentInstance,
      text: () => page.textContent.replace(/\s+/g, ' '),
      /** Outlets with sales, all of them, and what they took. */
      sums: () => [
        page.querySelector('h2')!.textContent.replace(/[^\d/]/g, ''),
        /Total Net Sales\s*([\d.,]*)/.exec(page.textContent)?.[1] ?? '',
      ],
      tap: (name: string) => row(name).click(),
      again: () => page.querySelector('not-loaded ion-button')!.dispatchEvent(new Event('click')),
      openSearch: async () => {
        page.querySelector<HTMLElement>('search-button ion-button')!.click();
        await ready();
      },
      search: (value: string) => {
        const field = page.querySelector('ion-searchbar')!;
        field.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
      },
      refresh: () => page.querySelector('ion-refresher')!.dispatchEvent(new Event('ionRefresh')),
      enter,
      ready,
    };
  }

  it.each([
    ['the outlets', OUTLETS],
    ['the user', USER],
    ['the second page', FEED],
  ])(
    'shows no sums while %s cannot be read, and all of them after another try',
    async (_, call) => {
      server.on(call, (request: SentRequest) =>
        request.query['page'] === '1' ? pages(100, 50)(request) : status(500),
      );
      const { text, sums, again, ready } = await open();
      expect(text()).toContain('The sales could not be loaded');
      expect(text()).not.toMatch(/\d|No Sales/);

      server.on(call, answers[call]);
      again();
      await ready();
      expect(sums()).toEqual(['2/2', '150.00']);
      expect(text()).toMatch(/Mill100.00200.00Quay50.00/);
    },
  );

  it('says that there are none without outlets', async () => {
    server.on(OUTLETS, []);
    const { text } = await open();
    expect(text()).toContain('No Sales Available');
  });

  it('opens the outlet that was tapped last, and only while it shows', async () => {
    const slow = later();
    server.on('GET hrm/salesAndWages/1/2026-03-12', slow.promise);
    const { screen, tap, ready } = await open();
    tap('Mill');
    await ready();
    tap('Quay');
    slow.resolve(dayOf(1));
    await ready();
    expect(go).toHaveBeenCalledExactlyOnceWith('tab.outletOverview');
    expect(TestBed.inject(OutletDay).outletName()).toBe('Outlet 2');

    tap('Mill');
    screen.left();
    await ready();
    expect(go).toHaveBeenCalledTimes(1);

    server.on('GET hrm/salesAndWages/1/2026-03-12', status(500));
    tap('Mill');
    await ready();
    expect(alert.mock.calls).toMatchObject([[{ text: /Mill could not be loaded/ }]]);
    expect(go).toHaveBeenCalledTimes(1);
  });

  it('is as it was left on the way back from an outlet, and begins anew at any other entry', async () => {
    const { sums, enter, openSearch, search } = await open();
    await openSearch();
    search('mill');
    server.on(FEED, pages(300, 50));
    for (const from of ['tab.outletOverview', 'tab.outletChecks']) {
      await enter(from);
      expect(sums()).toEqual(['1/1', '100.00']);
    }
    await enter('tab.outletCashup');
    expect(sums()).toEqual(['2/2', '350.00']);
  });

  it('turns to a new business day at five, when somebody looks again', async () => {
    const { sums, enter, ready } = await open();
    server.on(FEED, pages(7));
    now = new Date(2026, 2, 13, 4, 59);
    TestBed.inject(EventBus).emit('app-resume-event', 'resume');
    await ready();
    expect(sums()).toEqual(['2/2', '150.00']);
    now = new Date(2026, 2, 13, 5);
    TestBed.inject(EventBus).emit('app-resume-event', 'resume');
    await ready();
    expect(sums()).toEqual(['1/2', '7.00']);
    now = new Date(2026, 2, 14, 5);
    server.on(FEED, status(500));
    await enter('tab.outletOverview');
    expect(sums()).toEqual(['', '']);
  });

  it('keeps what it has when it cannot be refreshed, but not for the next person', async () => {
    const { text, sums, refresh, ready } = await open();
    server.on(FEED, (request: SentRequest) =>
      request.query['page'] === '1' ? pages(900)(request) : status(500),
    );
    refresh();
    await ready();
    expect(text()).toContain('The sales could not be refreshed');
    expect(sums()).toEqual(['2/2', '150.00']);

    TestBed.inject(DefaultHeaders).set('velmic-login-token', 'ben');
    await ready();
    expect(text()).not.toMatch(/\d/);
  });
});
