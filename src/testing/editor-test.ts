import { signal, type Type } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { vi } from 'vitest';
import { Clock } from '../app/core/clock';
import { Dialogs } from '../app/core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../app/core/navigation/current-screen';
import type { ScreenMoments } from '../app/core/navigation/screen-state';
import { ApiService } from '../common/api.service';
import type { DeviceFacts } from '../platform/ports';
import { fakePlatform } from './fake-platform';
import { FakeServer } from './fake-server';
import { memoryDatabase } from './memory-database';
import { screenReady } from './screen-ready';
import { TestDialogs } from './test-dialogs';

/** A Tuesday. */
const NOW = new Date(2024, 2, 5, 9, 30).getTime();

/** An editor of stock documents in the outlet 2, with the real tables, worked by its labels as people do. */
export abstract class EditorTest<Editor extends object> {
  /** The states that were opened, with their parameters. */
  readonly wentTo: [state: string, params?: object][] = [];
  readonly server = new FakeServer().on('GET server/ping', {});
  protected readonly screen = {
    state: { name: '' },
    params: {} as Record<string, unknown>,
    shown: signal(true),
  };
  protected fixture!: ComponentFixture<Editor>;

  constructor(
    private readonly editor: Type<Editor>,
    facts: Partial<DeviceFacts> = {},
  ) {
    givePageHeight();
    Element.prototype.scrollIntoView = () => undefined;
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        this.server.provider,
        memoryDatabase(),
        ...fakePlatform({
          settings: { currentCompanyId: '2', currentCorporateId: '1', currentPersonId: '77' },
          secrets: { userInfo: JSON.stringify({ userId: '77', corporateId: '1' }) },
          facts,
        }),
        { provide: Dialogs, useClass: TestDialogs },
        {
          provide: StateService,
          useValue: { go: async (state: string, to?: object) => this.wentTo.push([state, to]) },
        },
        { provide: CURRENT_SCREEN, useValue: this.screen },
      ],
    });
    vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(NOW);
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  }

  get dialogs(): TestDialogs {
    return TestBed.inject(Dialogs) as TestDialogs;
  }

  /** Opens the editor as the frame does, and waits until it has its document. */
  protected async enter(params: Record<string, unknown>): Promise<void> {
    this.screen.params = params;
    this.fixture = TestBed.createComponent(this.editor);
    (this.fixture.componentInstance as ScreenMoments).afterEnter?.();
    await this.ready();
  }

  /** Everything that was started has ended. */
  async ready(): Promise<void> {
    await screenReady(this.fixture);
  }

  get page(): HTMLElement {
    return this.fixture.nativeElement as HTMLElement;
  }

  /** A button by its label or text; undefined where there is none. */
  button(name: string): HTMLButtonElement | undefined {
    const buttons = [...this.page.querySelectorAll<HTMLButtonElement>('button, ion-button')];
    // Ionic hands the label on to the button inside.
    const labelOf = (one: Element) =>
      one.ariaLabel ?? one.shadowRoot?.querySelector('button')?.ariaLabel;
    return buttons.find((one) => (labelOf(one) ?? textOf(one)).startsWith(name));
  }

  async tap(name: string): Promise<void> {
    const button = this.button(name);
    if (!button) throw new Error(`There is no button "${name}"`);
    button.click();
    await this.ready();
  }

  /** One of the editor's own services. */
  service<T>(type: Type<T>): T {
    return this.fixture.debugElement.injector.get(type);
  }

  get popups(): string[] {
    return this.dialogs.shown.map(({ title, text }) => title ?? text ?? '');
  }
}

/** Without it, a `<line-list>` shows no lines. */
export function givePageHeight(): void {
  vi.spyOn(Element.prototype, 'clientHeight', 'get').mockReturnValue(600);
  vi.stubGlobal('ResizeObserver', NoObserver);
}

export function textOf(element: Element | null): string {
  return (element?.textContent ?? '').replace(/\s+/g, ' ').trim();
}

class NoObserver {
  observe(): void {}
  unobserve(): void {}
  disconnect(): void {}
}
