/*
 * Opens home as its frame would and checks the order of its duties, the permission record of the
 * person, the quick link tiles and the banners. The services around it are replaced by ones that
 * write to `steps`, while permissions come from the fake server and banners from a function that
 * each test can swap. `open` goes through creation, `beforeEnter` and `afterEnter` and waits in
 * between, so most tests see a settled page. Tests about late answers hold a promise back and
 * resolve it themselves.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NotificationBannerService } from '../../../common/notifications/notification-banner.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { Dialogs } from '../../core/dialogs/dialogs';
import { type ActionRows, NavigationService } from '../../core/menu/navigation.service';
import { AppLinks } from '../../core/navigation/app-link';
import { KeptScreens } from '../../core/navigation/kept-screens';
import { NavigationHistory } from '../../core/navigation/navigation-history';
import { ServerService } from '../../core/server/server.service';
import { KioskMode } from '../../core/session/kiosk-mode';
import { QuickLinkRecord, QuickLinkRecords } from '../../core/session/quick-link-record';
import { HomeDuties } from './home-duties';
import { HomeCtrl } from './home.ctrl';

const NONE = 'You currently do not have any quick links';

describe('home', () => {
  // Created once for all tests, so `beforeEach` has to set it back to null, which stands for links
  // that are not loaded.
  const quickLinks = signal<ActionRows | null>(null);
  let server: FakeServer;
  let steps: string[];
  let banners: () => Promise<unknown>;
  let records: QuickLinkRecords;

  /** Opens home as the frame does and gives its text. */
  const open = async () => {
    const fixture = TestBed.createComponent(HomeCtrl);
    // The two hooks are called by hand because no frame is there to do it. The waits after each
    // let the first rendering and then the answers of the services come through.
    fixture.componentInstance.beforeEnter();
    await fixture.whenStable();
    fixture.componentInstance.afterEnter();
    await settled();
    await fixture.whenStable();
    return fixture.nativeElement as HTMLElement;
  };

  beforeEach(() => {
    steps = [];
    quickLinks.set(null);
    banners = async () => ({ data: [] });
    // Gives a function that records the name when it is called, not when it is made.
    const step = (name: string) => () => void steps.push(name);
    server = new FakeServer().on('GET security/permission', {
      userId: '501',
      permission: { quickLinkActions: [{ appCommand: 'count' }] },
    });
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        ...fakePlatform({
          settings: { currentPersonId: '501', closedNotifications: '{"41":true}' },
        }),
        { provide: ServerService, useValue: { getServerURL: () => FakeServer.baseUrl } },
        {
          provide: NavigationService,
          useValue: {
            quickLinks,
            navigation: signal({}),
            loadNavigation: step('load navigation'),
          },
        },
        {
          provide: NotificationBannerService,
          useValue: { getUserNotificationBanner: () => banners() },
        },
        {
          provide: Dialogs,
          useValue: {
            // Gives back the function that removes the overlay; "loaded" in `steps` therefore
            // means that home has called it.
            showLoading: () => {
              steps.push('loading');
              return step('loaded');
            },
          },
        },
        { provide: KioskMode, useValue: { km: signal(false) } },
        { provide: HomeDuties, useValue: { start: step('duties') } },
        { provide: NavigationHistory, useValue: { clear: step('clear history') } },
        { provide: KeptScreens, useValue: { discardAll: step('discard kept screens') } },
        { provide: AppLinks, useValue: { open: (link: string) => steps.push(`open ${link}`) } },
      ],
    });
    records = TestBed.inject(QuickLinkRecords);
  });

  it('does its duties in order and reads the record of the person', async () => {
    // The record belongs to person 499 while the storage names 501, so home has to read a new one.
    records.current.set(new QuickLinkRecord('499', {}));
    await open();
    // "loaded" is left out because its place depends on when the permissions arrive; the order of
    // the other steps is fixed.
    expect(steps.filter((step) => step !== 'loaded')).toEqual([
      'load navigation',
      'duties',
      'loading',
      'clear history',
      'discard kept screens',
    ]);
    expect(records.current()?.userId).toBe('501');
    expect(records.current()?.quickLinkRows).toEqual([
      [expect.objectContaining({ appCommand: 'count' })],
    ]);

    // The record now fits the person, so a second opening sends no further request.
    await open();
    expect(server.calls).toEqual(['GET security/permission']);
  });

  it('forgets the record after a failed read and removes the loading overlay', async () => {
    server.on('GET security/permission', () => status(500));
    // The old record of another person must not survive a failed read, or their quick links would
    // remain in use.
    records.current.set(new QuickLinkRecord('499', {}));
    await open();
    expect(records.current()).toBeNull();
    expect(steps).toContain('loaded');
  });

  it('drops a record that comes after the person has changed', async () => {
    const late = later();
    server.on('GET security/permission', () => late.promise);
    await open();
    // The person changes while the request for 501 is still on its way. Its answer must not become
    // the record of 502, but the overlay has to go all the same.
    TestBed.inject(LocalStorageService).set('currentPersonId', '502');
    late.resolve({ userId: '501', permission: {} });
    await settled();
    expect(records.current()).toBeNull();
    expect(steps).toContain('loaded');
  });

  it('shows a tile for each quick link with an image, which opens its screen', async () => {
    // Of the three entries only the first has an image. The second gets no tile, and the gap in
    // the row must not break the page.
    quickLinks.set([
      [
        { name: 'Orders', appIcon: 'cart-outline.svg', appLink: "tab.orders({typeId: '16'})" },
        { name: 'No image', appLink: 'tab.x' },
        undefined,
      ],
    ]);
    const page = await open();
    const tiles = [...page.querySelectorAll<HTMLElement>('action-tiles button')];
    expect(tiles.map((tile) => tile.textContent?.trim())).toEqual(['Orders']);
    tiles[0].click();
    // The link is handed on whole, with its parameters.
    expect(steps).toContain("open tab.orders({typeId: '16'})");
    expect(page.textContent).not.toContain(NONE);
  });

  // Columns: the quick links, the answer for the permissions (undefined keeps the one from the
  // setup) and whether the text appears. A failed read leaves it open whether there are links, so
  // the page must not claim that there are none.
  it.each<[string, ActionRows | null, unknown, boolean]>([
    ['there are no tiles', [[]], undefined, true],
    ['the person has no permissions', null, { userId: '501' }, true],
    ['nothing is known', null, status(500), false],
  ])('says that there are no quick links when %s', async (_when, rows, answer, said) => {
    quickLinks.set(rows);
    if (answer) server.on('GET security/permission', () => answer);
    expect((await open()).textContent?.includes(NONE)).toBe(said);
  });

  it('does not look empty when the tiles could not be loaded', async () => {
    const page = await open();
    expect(page.textContent).toContain('Your quick links could not be loaded');
    page.querySelector<HTMLElement>('not-loaded ion-button')!.click();
    // The first load comes from opening home, the second from the button.
    expect(steps.filter((step) => step === 'load navigation')).toHaveLength(2);
  });

  it('shows the banners that the person has not closed, none after a failure', async () => {
    // Banner 41 is among the closed ones in the storage, so only 42 is left. Its type is written
    // in capitals, yet class and icon follow the lower-case form.
    banners = async () => ({
      data: [
        { id: 41, type: 'info', title: 'Closed', body: '' },
        { id: 42, type: 'WARNING', title: 'Terminals', body: '<a href="harbour.test">more</a>' },
      ],
    });
    const page = await open();
    const shown = [...page.querySelectorAll('kq-toaster section')];
    expect(shown.map((banner) => banner.className)).toEqual(['warning-banner']);
    expect(shown[0].querySelector('ion-icon')).toHaveProperty('name', 'megaphone-outline');
    // The address in the banner has no scheme; without the added one the browser would take it as
    // relative to the app.
    expect(shown[0].querySelector('a')?.getAttribute('href')).toBe('http://harbour.test');

    // Answers without a list of banners must leave no empty toaster behind.
    for (const answer of [{ data: null }, { data: 'none' }, null]) {
      banners = async () => answer;
      expect((await open()).querySelector('kq-toaster')).toBeNull();
    }
    banners = () => Promise.reject(new Error());
    expect((await open()).querySelector('kq-toaster')).toBeNull();
  });

  it('never moves a tile for a banner that comes late', async () => {
    // Reads banner titles and tiles in page order, so one list shows which stands above the other.
    const order = (page: HTMLElement) =>
      [...page.querySelectorAll('kq-toaster .title, action-tiles button')].map((part) =>
        part.textContent?.trim(),
      );
    const banner = (id: string, title: string) => ({ id, type: 'INFO', title });
    quickLinks.set([[{ name: 'Orders', appIcon: 'cart-outline.svg' }]]);
    // While the banners are outstanding, home first shows neither them nor tiles. After a while
    // the tiles appear alone, and the late banner goes below them, so that no tile moves under a
    // finger.
    const first = later<unknown>();
    banners = () => first.promise;
    const slow = TestBed.createComponent(HomeCtrl);
    slow.componentInstance.beforeEnter();
    await slow.whenStable();
    expect(order(slow.nativeElement)).toEqual([]);
    // Polls for up to three seconds, since the tiles come only after a delay.
    await vi.waitFor(() => expect(order(slow.nativeElement)).toEqual(['Orders']), 3000);
    first.resolve({ data: [banner('42', 'Terminals')] });
    await vi.waitFor(() => expect(order(slow.nativeElement)).toEqual(['Orders', 'Terminals']));

    banners = async () => ({ data: [banner('43', 'Recall')] });
    // The banner of the last opening stands above the tiles from the start, and the new one,
    // coming later, goes below. At the next opening "Recall" is the remembered one and takes the
    // upper place.
    expect(order(await open())).toEqual(['Terminals', 'Orders', 'Recall']);
    expect(order(await open())).toEqual(['Recall', 'Orders']);

    TestBed.inject(LocalStorageService).set('currentPersonId', '502');
    // For another person a prompt answer also ends up above the tiles, and "Recall" appears once.
    expect(order(await open())).toEqual(['Recall', 'Orders']);
  });
});
