import {
  createEnvironmentInjector,
  EnvironmentInjector,
  type Provider,
  signal,
  type Type,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService, TransitionService } from '@uirouter/core';
import { Dialogs } from '../app/core/dialogs/dialogs';
import { ScreenWork } from '../app/core/dialogs/screen-work';
import { CURRENT_SCREEN } from '../app/core/navigation/current-screen';
import type { ScreenMoments } from '../app/core/navigation/screen-state';
import { NavigationHistory } from '../app/core/navigation/navigation-history';
import { ApiService } from '../common/api.service';
import { fakePlatform } from './fake-platform';
import { FakeServer } from './fake-server';
import { memoryDatabase } from './memory-database';
import { screenReady } from './screen-ready';
import { TestDialogs } from './test-dialogs';

/**
 * Any screen, opened by a manager of the outlets 7 "Quay" and 8 "Mill", with a server that knows what the test tells it.
 *
 *     const screen = new TestScreen({ id: '5' });
 *     screen.server.on('GET cash/safes', []);
 *     await screen.open(SafeCtrl);
 *     await screen.tap('Save', 2);
 *     expect(screen.goBack).toHaveBeenCalledOnce();
 */
export class TestScreen {
  readonly server = new FakeServer();
  readonly go = vi.fn(async () => undefined);
  readonly goBack = vi.fn(async () => undefined);
  private readonly watchers = new Set<(way: unknown) => unknown>();
  page!: HTMLElement;
  moments!: ScreenMoments;
  ready!: () => Promise<void>;
  /** Ends the screen, as another one does that takes its place. */
  leave!: () => void;

  constructor(
    private readonly params: Record<string, unknown> = {},
    state = '',
    /** In place of the usual ones, such as those of a phone near thermometers. */
    providers: Provider[] = [],
  ) {
    const allowedCompanies = [
      { id: 7, companyName: 'Quay' },
      { id: 8, companyName: 'Mill' },
    ];
    const userInfo = JSON.stringify({ userId: 31, accessToken: 'nora', allowedCompanies });
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        this.server.provider,
        memoryDatabase(),
        ...fakePlatform({
          settings: { currentCompanyId: '7', currentCorporateId: '1' },
          secrets: { userInfo },
        }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: { go: this.go } },
        {
          provide: TransitionService,
          useValue: { onBefore: this.watchWays, onSuccess: () => () => undefined },
        },
        { provide: NavigationHistory, useValue: { goBack: this.goBack } },
        {
          provide: CURRENT_SCREEN,
          useValue: { state: { name: state }, params: this.params, shown: signal(true) },
        },
        ...providers,
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  }

  private readonly watchWays = (_: object, watcher: (way: unknown) => unknown) => {
    this.watchers.add(watcher);
    return () => this.watchers.delete(watcher);
  };

  get dialogs(): TestDialogs {
    return TestBed.inject(Dialogs) as TestDialogs;
  }
  get text(): string {
    return this.page.textContent.replace(/\s+/g, ' ').trim();
  }

  async open(screen: Type<unknown>): Promise<void> {
    const fixture = TestBed.createComponent(screen);
    this.page = fixture.nativeElement as HTMLElement;
    this.moments = fixture.componentInstance as ScreenMoments;
    this.ready = () => screenReady(fixture);
    this.leave = () => fixture.destroy();
    await this.ready();
  }

  /** Whether somebody who goes to another screen is asked about what is entered here, and stays. */
  async asksBeforeLeaving(to = 'tab.home'): Promise<boolean> {
    const { state } = TestBed.inject(CURRENT_SCREEN);
    const way = {
      from: () => state,
      to: () => ({ name: to, screen: async () => undefined }),
      exiting: () => [state],
      originalTransition: () => way,
      options: () => ({}),
    };
    const before = this.dialogs.shown.length;
    for (const watcher of this.watchers) await watcher(way);
    const asked = this.dialogs.shown.splice(before);
    return asked.some(({ title }) => title === 'Discard Changes');
  }

  /** A controller that has no view. */
  control<Controller>(controller: Type<Controller>, ...providers: Provider[]): Controller {
    const around = TestBed.inject(EnvironmentInjector);
    const screen = createEnvironmentInjector([ScreenWork, controller, providers], around);
    this.leave = () => screen.destroy();
    return screen.get(controller);
  }

  /** Taps what has this label or text, as often as said, with nothing in between. What is disabled takes no tap. */
  async tap(name: string, times = 1): Promise<void> {
    const kinds = 'ion-button, ion-item, ion-item-option';
    const controls = [...this.page.querySelectorAll<HTMLElement>(kinds)];
    const control = controls.find((one) => nameOf(one) === name);
    if (!control) throw new Error(`There is no "${name}"`);
    const isDisabled = (control as HTMLIonButtonElement).disabled;
    for (let tap = 0; tap < times && !isDisabled; tap++) control.click();
    await this.ready();
  }

  /** Takes an option of the choice with that label, by what it is stored as. */
  async choose(label: string, value: string): Promise<void> {
    const choices = [...this.page.querySelectorAll('ion-select')];
    const choice = choices.find((one) => one.label === label)!;
    choice.dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));
    await this.ready();
  }

  async type(label: string, text: string): Promise<void> {
    const fields = [...this.page.querySelectorAll<HTMLIonInputElement>('ion-input, ion-textarea')];
    const field = fields.find((one) => one.label === label)!;
    field.value = text;
    field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: text } }));
    await this.ready();
  }
}

/** Ionic moves the label to the button within; an action of a row has it on its icon. */
function nameOf(control: HTMLElement): string {
  const labelled =
    control.shadowRoot?.querySelector('[aria-label]') ??
    control.querySelector(':scope > ion-icon[aria-label]') ??
    control;
  return labelled.getAttribute('aria-label') ?? control.textContent.trim();
}
