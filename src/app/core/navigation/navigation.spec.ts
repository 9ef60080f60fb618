import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { StateService, type TransitionOptions, UrlService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { settled } from '../../../testing/fake-server';
import { screenReady } from '../../../testing/screen-ready';
import { Dialogs, type PopupOptions } from '../dialogs/dialogs';
import { EventBus, listen } from '../event-bus';
import { CURRENT_SCREEN } from './current-screen';
import { KeptScreens } from './kept-screens';
import { askBeforeLeaving } from './leave-question';
import { followAddress, provideNavigation, watchNavigation } from './navigation';
import { NavigationHistory } from './navigation-history';
import { ScreenArea } from './screen-area';
import type { Screens } from './screen-list';
import { absentPage, type ScreenMoments, type ScreenState } from './screen-state';

let moments: string[];
let heard: string[];
/** What the screens `tab.task` and `tab.slow` wait for. */
let reading: Promise<unknown>;

/** A screen that tells its moments and shows which of its instances it is. */
abstract class Told implements ScreenMoments {
  private static instances = 0;
  readonly number = ++Told.instances;
  private readonly here = inject(CURRENT_SCREEN);

  constructor() {
    listen('companyChanged', (id) => heard.push(`${this.name} ${id}`));
  }
  get name(): string {
    const { state, params, values } = this.here;
    return `${state.name}${params['id'] ?? ''}${values ? ` ${values}` : ''}`;
  }
  built = () => void moments.push(`${this.name} built`);
  beforeEnter = () => void moments.push(`${this.name} before enter`);
  afterEnter = () => void moments.push(`${this.name} after enter`);
  left = () => void moments.push(`${this.name} left`);
  destroyed = () => void moments.push(`${this.name} destroyed`);
}

@Component({
  template: '<p>{{ name }} #{{ number }}</p>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Screen extends Told {}

/** Where something is entered. */
@Component({
  selector: 'entry-form',
  template: 'form',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Form {
  constructor() {
    askBeforeLeaving(() => true);
  }
}

@Component({
  imports: [ScreenArea],
  template: '<header>frame</header><screen-area />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Frame {}

@Component({
  imports: [ScreenArea],
  template: '<screen-area />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Page {}

const screen = async () => Screen;
const states: ScreenState[] = [
  { name: 'signin', url: '/login', screen },
  { name: 'tab', url: '/tab', abstract: true, keep: false, screen: async () => Frame },
  { name: 'tab.home', url: '/home', keep: false, screen },
  { name: 'tab.count', url: '/count/:id', screen },
  { name: 'tab.stock', url: '/stock/:id', keep: 'for all parameters', screen },
  { name: 'tab.gone', url: '/gone', screen: absentPage },
  { name: 'tab.form', url: '/form', keep: false, screen: async () => Form },
  { name: 'tab.task', url: '/task/:id?from', keep: false, screen, load: () => reading },
  { name: 'tab.slow', url: '/slow', keep: false, screen: () => reading.then(() => Screen) },
  { name: 'tab.slowEntry', redirectTo: () => reading.then(() => 'tab.count') },
  { name: 'tab.weekEntry', url: '/week', redirectTo: 'tab.week' },
  { name: 'tab.week', url: '/week', keep: false, params: { date: null }, screen },
  { name: 'oops', url: '/oops', screen },
  { name: 'tab.lateItem', url: '/:item', area: 'tab-inbox', screen: absentPage },
  { name: 'tab.lateHome', url: '/home', screen },
];

describe('navigation', () => {
  let go: (name: string, params?: object, options?: TransitionOptions) => Promise<void>;
  let browserBack: () => Promise<void>;
  let covered: Set<object>;
  let text: () => string;
  let popups: PopupOptions[];
  /** The button that is tapped in a question. */
  let answer: string;

  beforeEach(async () => {
    moments = [];
    heard = [];
    popups = [];
    covered = new Set();
    location.hash = '';
    TestBed.configureTestingModule({
      providers: [
        provideNavigation(states),
        ...fakePlatform({ secrets: { accessToken: 'token-7' } }),
        {
          provide: Dialogs,
          useValue: {
            alert: async (popup: PopupOptions) => void popups.push(popup),
            open: (popup: PopupOptions) => {
              popups.push(popup);
              popup.buttons?.find((button) => button.text === answer)?.tapped?.();
              return { closed: Promise.resolve() };
            },
            loading: () => covered.size > 0,
            showLoading: () => {
              const load = {};
              covered.add(load);
              return () => covered.delete(load);
            },
            screenLeft: () => undefined,
          },
        },
      ],
    });
    TestBed.runInInjectionContext(watchNavigation);
    const page = TestBed.createComponent(Page);
    const settle = async () => {
      await screenReady(page);
    };
    go = async (name, params, options) => {
      await TestBed.inject(StateService)
        .go(name, params, options)
        .catch(() => undefined);
      await settle();
    };
    browserBack = async () => {
      const moved = new Promise((resolve) => addEventListener('popstate', resolve, { once: true }));
      history.back();
      await moved;
      await settle();
    };
    text = () => page.nativeElement.textContent.replace(/ #\d+/, '');
    await settle();
  });

  it.each([
    ['', '/login'],
    ['/tab/home', '/tab/home'],
    ['/tab/count/Bar~2FKitchen', '/tab/count/Bar~2FKitchen'],
    ['/tab/nobody-knows', '/tab/nobody-knows'],
    ['/tab/nobody/knows', '/oops'],
    ['/tab', '/oops'],
    ['/elsewhere', '/oops'],
  ])('opens for the address "%s" the screen at %s', async (address, opened) => {
    const urls = TestBed.inject(UrlService);
    urls.url(address);
    urls.sync();
    for (let i = 0; i < 10; i++) await settled();
    expect(urls.path()).toBe(opened);
  });

  it('matches addresses in the order of registration', async () => {
    const urls = TestBed.inject(UrlService);
    urls.url('/tab/home');
    urls.sync();
    for (let i = 0; i < 10; i++) await settled();
    expect(TestBed.inject(StateService).current.name).toBe('tab.home');
  });

  it('tells a screen its moments and brings kept screens back as they were', async () => {
    await go('tab.count', { id: '7' });
    await go('tab.home');
    await go('tab.count', { id: '7' });
    expect(moments).toEqual([
      'tab.count7 built',
      'tab.count7 before enter',
      'tab.count7 after enter',
      'tab.count7 left',
      'tab.home built',
      'tab.home before enter',
      'tab.home after enter',
      'tab.home left',
      'tab.home destroyed',
      'tab.count7 before enter',
      'tab.count7 after enter',
    ]);
    expect(text()).toBe('frametab.count7');
  });

  it('keeps a screen by its parameters, and silent while it is hidden', async () => {
    await go('tab.count', { id: '7' });
    await go('tab.count', { id: '8' });
    TestBed.inject(EventBus).emit('companyChanged', 'x');
    expect(heard).toEqual(['tab.count8 x']);
  });

  it('brings one screen back for all parameters where its state says so', async () => {
    await go('tab.stock', { id: '7' });
    await go('tab.home');
    await go('tab.stock', { id: '8' });
    expect(moments).toContain('tab.stock8 before enter');
    expect(moments).not.toContain('tab.stock8 built');
  });

  it.each([
    ['its place', '12', 300],
    ['the top of the list of another outlet', '13', 0],
  ])('brings a kept screen back at %s', async (_, outletId, top) => {
    const storage = TestBed.inject(LocalStorageService);
    storage.set('currentCompanyId', '12');
    await go('tab.count', { id: '7' });
    const scroller = document.createElement('div');
    scroller.className = 'ion-content-scroll-host';
    document.querySelector('screen-area p')!.append(scroller);
    scroller.scrollTop = 300;
    await go('tab.home');
    // As a browser does with what is taken out of the page.
    scroller.scrollTop = 0;
    storage.set('currentCompanyId', outletId);
    await go('tab.count', { id: '7' });
    expect([scroller.isConnected, scroller.scrollTop]).toEqual([true, top]);
  });

  it('builds a kept screen anew once the kept ones are discarded', async () => {
    await go('tab.count', { id: '7' });
    await go('tab.home');
    moments = [];
    TestBed.inject(KeptScreens).discardAll();
    expect(moments).toEqual(['tab.count7 destroyed']);
    await go('tab.count', { id: '7' });
    expect(moments).toContain('tab.count7 built');
  });

  it('refuses a page that cannot be loaded, says so and stays', async () => {
    await go('tab.home');
    await go('tab.gone');
    expect(text()).toBe('frametab.home');
    expect(TestBed.inject(StateService).current.name).toBe('tab.home');
    expect(popups).toHaveLength(1);
  });

  it('puts the address right after a page that was refused', async () => {
    const urls = TestBed.inject(UrlService);
    await go('tab.home');
    urls.url('/tab/gone');
    urls.sync();
    for (let i = 0; i < 10; i++) await settled();
    expect(popups).toHaveLength(1);
    expect(urls.path()).toBe('/tab/home');
  });

  it('shows sign-in in place of nothing when the very first page is refused', async () => {
    await go('tab.gone');
    expect(text()).toBe('signin');
  });

  it('opens a screen once its values are there, also without parameters', async () => {
    let answer!: (value: string) => void;
    reading = new Promise((resolve) => (answer = resolve));
    await go('tab.home');
    const opening = go('tab.task');
    await settled();
    expect(text()).toBe('frametab.home');
    answer('2026-05-04');
    await opening;
    expect(text()).toBe('frametab.task 2026-05-04');
    expect(TestBed.inject(StateService).params).toMatchObject({ id: '', from: '' });
    expect(TestBed.inject(UrlService).url()).toBe('/tab/task/');
  });

  it('stays and says so when the values of a screen do not come', async () => {
    await go('tab.home');
    reading = Promise.reject(new Error('Down'));
    await go('tab.task');
    expect([text(), popups.length]).toEqual(['frametab.home', 1]);
  });

  it('lets go elsewhere who does not want to wait for the values of a screen', async () => {
    let fail!: (reason: Error) => void;
    reading = new Promise((_, reject) => (fail = reject));
    void go('tab.task');
    await settled();
    await go('tab.home');
    expect(text()).toBe('frametab.home');
    fail(new Error('Down'));
    await settled();
    expect(popups).toEqual([]);
  });

  describe('to a screen that takes its time', () => {
    let states: StateService;
    let answer: (value: unknown) => void;
    const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);

    beforeEach(async () => {
      states = TestBed.inject(StateService);
      await go('tab.home');
      reading = new Promise((resolve) => (answer = resolve));
      vi.useFakeTimers();
    });
    afterEach(() => void vi.useRealTimers());

    it.each([
      ['its values', 'tab.task'],
      ['its code', 'tab.slow'],
      ['the place that it leads to', 'tab.slowEntry'],
    ])('says so after a moment, for as long as it waits for %s', async (_, name) => {
      void states.go(name);
      await pass(299);
      expect(covered.size).toBe(0);
      await pass(1);
      expect(covered.size).toBe(1);
      answer('');
      await pass(1000);
      expect([covered.size, popups.length]).toEqual([0, 0]);
    });

    it.each([
      ['fails', () => answer(Promise.reject(new Error('Down'))), 1],
      ['gets no answer', () => pass(60_000), 1],
      ['is given up for another', () => states.go('tab.count'), 0],
      ['is given up', () => states.go('tab.home').catch(() => undefined), 0],
    ])('uncovers what is there when it %s', async (_, end, said) => {
      states.go('tab.slow').catch(() => undefined);
      await pass(300);
      expect(covered.size).toBe(1);
      void end();
      await pass(1000);
      expect([covered.size, popups.length]).toEqual([0, said]);
    });
  });

  it('steps back with the browser’s button too, and never to a screen that was replaced', async () => {
    const visited = TestBed.inject(NavigationHistory);
    TestBed.inject(UrlService).listen();
    await go('tab.home');
    await go('tab.count', { id: 'list' });
    await go('tab.count', { id: 'new' });
    await go('tab.count', { id: '7' }, { location: 'replace' });
    expect(visited.backView()?.params).toEqual({ id: 'list' });
    expect(visited.previousParams()).toEqual({ id: 'list' });
    await browserBack();
    expect(text()).toBe('frametab.countlist');
    expect(visited.backView()?.name).toBe('tab.home');

    await go('tab.count', { id: '8' });
    await visited.goBack();
    await go('tab.count', { id: '9' });
    await browserBack();
    expect(text()).toBe('frametab.countlist');
    expect(visited.backView()?.name).toBe('tab.home');
  });

  it('steps back with the browser’s button also to what stands behind a redirect', async () => {
    const visited = TestBed.inject(NavigationHistory);
    TestBed.inject(UrlService).listen();
    await go('tab.home');
    await go('tab.week', { date: '2027-03-05' });
    await go('tab.count', { id: '7' });
    await browserBack();
    expect(text()).toBe('frametab.week');
    expect(visited.backView()?.name).toBe('tab.home');
  });

  it('steps back through its own history', async () => {
    const history = TestBed.inject(NavigationHistory);
    await go('tab.home');
    await go('tab.count', { id: '7' });
    await go('tab.count', { id: '8' });
    history.removeBackView();
    await history.goBack();
    expect(TestBed.inject(StateService).current.name).toBe('tab.home');
    expect(history.backView()).toBeNull();
    expect(history.previousState()).toBe('tab.count');
    expect(history.previousParams()).toEqual({ id: '8' });

    await go('tab.count', { id: '9' });
    history.clear();
    await history.goBack();
    expect(TestBed.inject(StateService).params['id']).toBe('9');
    await history.goBack({ name: 'tab.count', params: { id: '7' } });
    expect(TestBed.inject(StateService).params['id']).toBe('7');
    expect(history.backView()).toBeNull();
  });

  it('leaves the screen in place, and no way back to it, at an address that has none', async () => {
    const visited = TestBed.inject(NavigationHistory);
    const typeAddress = async (address: string) => {
      location.hash = address;
      await new Promise((resolve) => addEventListener('popstate', resolve, { once: true }));
      await settled();
    };
    TestBed.inject(UrlService).listen();
    await go('tab.home');
    await go('tab.count', { id: '7' });
    moments = [];
    await typeAddress('#/tab/nobody-knows');
    TestBed.inject(EventBus).emit('companyChanged', 'x');
    expect(TestBed.inject(StateService).current.name).toBe('tab.lateItem');
    expect([text(), moments, heard]).toEqual(['frametab.count7', [], ['tab.count7 x']]);
    expect([visited.current()?.name, visited.backView()?.name]).toEqual(['tab.count', 'tab.home']);

    await go('tab.count', { id: '8' });
    expect(visited.previousParams()).toEqual({ id: '7' });
    await browserBack();
    expect([text(), visited.backView()?.name]).toEqual(['frametab.count7', 'tab.home']);

    await typeAddress('#/tab/nobody-knows');
    moments = [];
    await go('tab.count', { id: '7' });
    expect(moments).toEqual([
      'tab.count7 left',
      'tab.count7 before enter',
      'tab.count7 after enter',
    ]);
    await typeAddress('#/tab/nobody-knows');
    await visited.goBack();
    await vi.waitFor(() => expect(text()).toBe('frametab.home'));
    expect(visited.backView()).toBeNull();

    await go('tab.form');
    await typeAddress('#/tab/nobody-knows');
    expect([text(), popups]).toEqual(['frameform', []]);
    answer = 'Cancel';
    await go('tab.home');
    expect([text(), popups.length]).toEqual(['frameform', 1]);
  });

  it('leads away from what is not saved only when that is wanted, and asks once', async () => {
    TestBed.inject(UrlService).listen();
    await go('tab.home');
    await go('tab.form');
    answer = 'Cancel';
    await TestBed.inject(NavigationHistory).goBack();
    await browserBack();
    await go('tab.count', { id: '7' });
    expect([text(), location.hash]).toEqual(['frameform', '#/tab/form']);
    expect(popups).toHaveLength(3);

    answer = 'Discard';
    const isSaving = {};
    covered.add(isSaving);
    await go('tab.count', { id: '7' });
    covered.delete(isSaving);
    expect(text()).toBe('frameform');
    await go('tab.weekEntry');
    expect(text()).toBe('frametab.week');
    expect(popups).toHaveLength(4);

    // Whoever is signed out has nothing to say about it.
    await go('tab.form');
    await go('signin');
    expect(text()).toBe('signin');
    expect(popups).toHaveLength(4);
  });

  it('takes two quick steps back for one, and none for a step forward', async () => {
    const history = TestBed.inject(NavigationHistory);
    const states = TestBed.inject(StateService);
    await go('tab.home');
    await go('tab.count', { id: '7' });
    await go('tab.count', { id: '8' });
    await Promise.all([history.goBack(), history.goBack()]);
    expect(states.params['id']).toBe('7');
    expect(history.backView()?.name).toBe('tab.home');

    await states.go('tab.count', { id: '7' }, { reload: true });
    await history.goBack();
    expect(states.current.name).toBe('tab.home');
  });
});

describe('a start without an address', () => {
  let page: ComponentFixture<Page>;
  const settle = async () => {
    await screenReady(page);
  };
  const start = (address: string, screens: Screens = states, said = async () => undefined) => {
    location.hash = address;
    moments = [];
    TestBed.configureTestingModule({
      providers: [
        provideNavigation(screens, { state: states[0], component: Screen }),
        ...fakePlatform({ secrets: { accessToken: 'token-7' } }),
        {
          provide: Dialogs,
          useValue: {
            alert: said,
            showLoading: () => () => undefined,
            screenLeft: () => undefined,
          },
        },
      ],
    });
    page = TestBed.createComponent(Page);
    return page.whenStable();
  };

  it('shows its screen before there is a navigation, which takes it over', async () => {
    await start('');
    const text = page.nativeElement.textContent;
    expect(text).toContain('signin');
    await settle();
    await TestBed.inject(StateService).go('signin');
    await settle();
    expect(page.nativeElement.textContent).toBe(text);
    expect(moments).toEqual(['signin built', 'signin before enter', 'signin after enter']);

    await TestBed.inject(StateService).go('tab.home');
    await settle();
    expect(page.nativeElement.textContent).toMatch(/^frametab.home #\d+$/);
  });

  it('goes on from it when somebody is quicker than the navigation', async () => {
    await start('#/login');
    await TestBed.inject(StateService).go('tab.home');
    await settle();
    expect(page.nativeElement.textContent).toMatch(/^frametab.home #\d+$/);
  });

  it('waits with a tap for the list of screens, and says when it cannot be loaded', async () => {
    const tries: (readonly ScreenState[])[] = [[], states];
    const said = vi.fn(async () => undefined);
    await start(
      '#/login',
      async () => {
        const list = tries.shift()!;
        if (!list.length) throw new Error('Down');
        return list;
      },
      said,
    );
    TestBed.runInInjectionContext(watchNavigation);
    const opening = TestBed.inject(StateService).go('tab.home');
    TestBed.runInInjectionContext(followAddress);
    await opening;
    await settle();
    expect(page.nativeElement.textContent).toMatch(/^frametab.home #\d+$/);
    expect(said).toHaveBeenCalledTimes(1);
  });

  it('shows nothing of it at the address of another screen', async () => {
    await start('#/tab/home');
    await settle();
    expect(moments).toEqual([]);
  });
});
