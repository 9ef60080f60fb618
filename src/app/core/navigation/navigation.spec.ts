import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { StateService, UrlService } from '@uirouter/core';
import { fakePlatform } from '../../../testing/fake-platform';
import { settled } from '../../../testing/fake-server';
import { Dialogs, type PopupOptions } from '../dialogs/dialogs';
import { EventBus, listen } from '../events/event-bus';
import { CURRENT_SCREEN } from './current-screen';
import { KeptScreens } from './kept-screens';
import { provideNavigation, watchNavigation } from './navigation';
import { NavigationHistory } from './navigation-history';
import { ScreenArea } from './screen-area';
import { absentPage, type ScreenMoments, type ScreenState } from './screen-state';

let moments: string[];
let heard: string[];

/** A screen that tells its moments and shows which of its instances it is. */
abstract class Told implements ScreenMoments {
  private static instances = 0;
  readonly number = ++Told.instances;
  private readonly here = inject(CURRENT_SCREEN);
  readonly name = this.here.state.name + (this.here.params['id'] ?? '');

  constructor() {
    listen('companyChanged', (id) => heard.push(`${this.name} ${id}`));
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
  { name: 'tab.gone', url: '/gone', screen: absentPage },
  { name: 'oops', url: '/oops', screen },
  { name: 'tab.lateItem', url: '/:item' },
  { name: 'tab.lateHome', url: '/home', screen },
];

describe('navigation', () => {
  let go: (name: string, params?: object) => Promise<void>;
  let text: () => string;
  let popups: PopupOptions[];

  beforeEach(async () => {
    moments = [];
    heard = [];
    popups = [];
    location.hash = '';
    TestBed.configureTestingModule({
      providers: [
        provideNavigation(states),
        ...fakePlatform(),
        {
          provide: Dialogs,
          useValue: { alert: async (popup: PopupOptions) => void popups.push(popup) },
        },
      ],
    });
    TestBed.runInInjectionContext(watchNavigation);
    const page = TestBed.createComponent(Page);
    const settle = async () => {
      for (let i = 0; i < 5; i++) await settled();
      await page.whenStable();
    };
    go = async (name, params) => {
      await TestBed.inject(StateService)
        .go(name, params)
        .catch(() => undefined);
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
    for (let i = 0; i < 10; i++) await settled();
    await page.whenStable();
  };
  const start = (address: string) => {
    location.hash = address;
    moments = [];
    TestBed.configureTestingModule({
      providers: [
        provideNavigation(states, { state: states[0], component: Screen }),
        ...fakePlatform(),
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

  it('shows nothing of it at the address of another screen', async () => {
    await start('#/tab/home');
    await settle();
    expect(moments).toEqual([]);
  });
});
