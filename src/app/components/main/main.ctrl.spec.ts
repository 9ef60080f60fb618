import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { EventBus, listen } from '../../core/event-bus';
import { BackButton } from '../../core/frame/back-button';
import { FrameEnd, FrameStart, FrameTitle } from '../../core/frame/title-bar';
import { NavigationService, type PersonNavigation } from '../../core/menu/navigation.service';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { OutletForms } from '../../core/navigation/leave-question';
import { provideNavigation, watchNavigation } from '../../core/navigation/navigation';
import { ScreenArea } from '../../core/navigation/screen-area';
import { ServerService } from '../../core/server/server.service';
import { AuthenticationSvc } from '../../core/session/authentication.service';
import { AutoConnectPrinterService } from '../../domain/printing/auto-connect-printer.service';
import { MainController } from './main.ctrl';

let steps: string[];

@Component({ template: 'plain', changeDetection: ChangeDetectionStrategy.OnPush })
class Plain {
  constructor() {
    const storage = inject(LocalStorageService);
    listen('companyChanged', (id) =>
      steps.push(`screen told ${id}, stored ${storage.get('currentCompanyId')}`),
    );
  }
}

@Component({
  imports: [FrameEnd, FrameStart, FrameTitle],
  template: `
    <ng-container *frameTitle>Recipe {{ id }}</ng-container>
    <button *frameStart>Close</button>
    <button *frameEnd>Save</button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class WithBar {
  readonly id = inject(CURRENT_SCREEN).params['id'];
}

@Component({
  imports: [ScreenArea],
  template: '<screen-area />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Page {}

describe('frame', () => {
  let server: FakeServer;
  let storage: LocalStorageService;
  const navigation = signal<PersonNavigation | null>(null);
  let page: HTMLElement;

  const settle = async () => {
    for (let i = 0; i < 8; i++) await settled();
  };
  const go = async (name: string, params?: object) => {
    await TestBed.inject(StateService).go(name, params);
    await settle();
  };
  const text = (selector: string) => page.querySelector(selector)?.textContent?.trim();
  const bar = () =>
    [...page.querySelectorAll('ion-header :is(ion-badge, ion-title, button)')].map((part) =>
      part.textContent?.trim(),
    );
  const menuEntries = () =>
    [...page.querySelectorAll('ion-menu ion-label')].map((label) => label.textContent);
  const tap = async (selector: string, containing = '') => {
    const found = [...page.querySelectorAll<HTMLElement>(selector)];
    found.find((element) => element.textContent?.includes(containing))!.click();
    await settle();
  };

  beforeEach(async () => {
    steps = [];
    server = new FakeServer().on('GET MessagingWebService/messages/person', { unreadItems: 12 });
    TestBed.configureTestingModule({
      providers: [
        provideNavigation([
          { name: 'signin', url: '/login', screen: async () => Plain },
          { name: 'lockScreen', url: '/lockScreen', screen: async () => Plain },
          {
            name: 'tab',
            url: '/tab',
            abstract: true,
            keep: false,
            screen: async () => MainController,
          },
          { name: 'tab.home', url: '/home', root: true, screen: async () => Plain },
          { name: 'tab.recipe', url: '/recipe/:id', screen: async () => WithBar },
          { name: 'tab.orders', url: '/orders', screen: async () => Plain },
        ]),
        provideIonicAngular({ animated: false }),
        server.provider,
        memoryDatabase(),
        ...fakePlatform({
          settings: {
            currentPersonId: '501',
            currentCompanyId: '7',
            displayUserName: 'Maren Holm',
          },
          secrets: {
            accessToken: 'token-501',
            userInfo: JSON.stringify({
              userId: '501',
              allowedCompanies: [
                { id: '7', companyName: 'Kitchen' },
                { id: '8', companyName: 'Bar' },
              ],
            }),
          },
        }),
        { provide: ServerService, useValue: { getServerURL: () => FakeServer.baseUrl } },
        {
          provide: NavigationService,
          // Without an answer the menu shows what is held, as home does.
          useValue: { navigation, navigationPromise: () => Promise.reject(false) },
        },
        {
          provide: AutoConnectPrinterService,
          useValue: { autoConnect: (source: string) => steps.push(`printer, ${source}`) },
        },
        { provide: BackButton, useValue: { goBack: () => steps.push('back') } },
        { provide: AuthenticationSvc, useValue: { logout: () => steps.push('logout') } },
      ],
    });
    storage = TestBed.inject(LocalStorageService);
    navigation.set({
      actionGroups: [
        { code: 'OPERATIONS', display: 'Operations', actions: [] },
        {
          code: 'STOCK',
          display: 'Stock',
          sortOrder: 1,
          actions: [{ name: 'Orders', appLink: 'tab.orders' }],
        },
      ],
    });
    TestBed.runInInjectionContext(watchNavigation);
    page = TestBed.createComponent(Page).nativeElement;
    await settle();
    await go('tab.home');
  });

  it('leads through the two levels of the menu', async () => {
    const mainList = ['Stock', 'Operations', 'Settings', 'Notifications', 'Logout'];
    expect(menuEntries()).toEqual(mainList);
    await tap('ion-item', 'Operations');
    expect(menuEntries()).toEqual(mainList);

    await tap('ion-item', 'Stock');
    expect(menuEntries()).toEqual(['Stock', 'Orders']);
    await tap('ion-item', 'Orders');
    expect(menuEntries()).toEqual(mainList);
    expect(TestBed.inject(StateService).current.name).toBe('tab.orders');
  });

  it('stores a chosen outlet before the screen and the printer hear of it', async () => {
    const outlets = page.querySelector('ion-select')!;
    outlets.dispatchEvent(new CustomEvent('ionChange', { detail: { value: '8' } }));
    await settled();
    expect(steps).toEqual(['screen told 8, stored 8', 'printer, company']);

    // Somebody goes on with what another outlet would empty.
    TestBed.inject(OutletForms).forms.add(async () => false);
    outlets.dispatchEvent(new CustomEvent('ionChange', { detail: { value: '7' } }));
    await settled();
    expect(steps).toHaveLength(2);
    expect(TestBed.inject(LocalStorageService).get('currentCompanyId')).toBe('8');
  });

  it('lets a single outlet be chosen unless it is the current one', async () => {
    storage.set('userInfo', { allowedCompanies: [{ id: '8', companyName: 'Bar' }] });
    await go('signin');
    await go('tab.home');
    const outlets = page.querySelector('ion-select')!;
    outlets.dispatchEvent(new CustomEvent('ionChange', { detail: { value: '8' } }));
    await settle();
    expect(page.querySelector('ion-select')).toBeNull();
    expect(text('ion-menu header')).toContain('Bar');
  });

  it('follows an outlet that a screen chose without telling the screens again', async () => {
    storage.set('currentCompanyId', '8');
    TestBed.inject(EventBus).emit('companyChangedChild', 'ignored');
    await settle();
    expect(steps).toEqual(['printer, company']);
    expect(page.querySelector('ion-select')).toHaveProperty('value', '8');
  });

  it('drops the count of an earlier entry that comes late', async () => {
    const [earlier, newer] = [later(), later()];
    const entry = async (count: Promise<unknown>, screen: string) => {
      server.on('GET MessagingWebService/messages/person', () => count);
      await go(screen);
    };
    await entry(earlier.promise, 'tab.orders');
    await entry(newer.promise, 'tab.home');
    newer.resolve({ unreadItems: 2 });
    await settle();
    earlier.resolve({ unreadItems: 12 });
    await settle();
    expect(text('menu-button ion-badge')).toBe('2');
  });

  it('counts unread messages, and keeps the count through failed reads', async () => {
    const events = TestBed.inject(EventBus);
    expect(text('menu-button ion-badge')).toBe('12');
    events.emit('add-new-notification');

    server.on('GET MessagingWebService/messages/person', () => status(500));
    await go('tab.orders');
    await go('tab.home');
    expect(text('menu-button ion-badge')).toBe('13');

    server.on('GET MessagingWebService/messages/person', { unreadItems: 0 });
    events.emit('notifications-update');
    await settle();
    expect(text('menu-button ion-badge')).toBeUndefined();
  });

  it('opens home anew when its button is tapped there', async () => {
    const before = server.calls.length;
    await tap('.lower-bar button');
    expect(server.calls).toHaveLength(before + 1);
  });

  it("shows a screen's own title and buttons while the screen shows", async () => {
    expect(bar()).toEqual(['12', 'Maren Holm']);
    await go('tab.recipe', { id: '7' });
    expect(bar()).toEqual(['Close', 'Recipe 7', 'Save']);
    await go('tab.recipe', { id: '8' });
    expect(bar()).toEqual(['Close', 'Recipe 8', 'Save']);
    await go('tab.orders');
    expect(bar()).toEqual(['Maren Holm']);
    await tap('ion-header ion-button');
    expect(steps).toEqual(['back']);
    await go('tab.recipe', { id: '7' });
    expect(bar()).toEqual(['Close', 'Recipe 7', 'Save']);
  });

  it('signs out without a question', async () => {
    await tap('ion-item', 'Logout');
    expect(steps).toEqual(['logout']);
    expect(TestBed.inject(StateService).current.name).toBe('signin');
  });

  it('keeps a tablet signed in when one of its staff logs out', async () => {
    storage.set('currentPersonId', '31');
    await tap('ion-item', 'Logout');
    expect([steps, storage.get('accessToken')]).toEqual([[], 'token-501']);
    expect(TestBed.inject(StateService).current.name).toBe('lockScreen');
  });
});
