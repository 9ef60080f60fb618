import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  type ComponentRef,
  createComponent,
  EnvironmentInjector,
  inject,
  InjectionToken,
  Injector,
  input,
  type OnDestroy,
  type OnInit,
  output,
  signal,
  type StaticProvider,
  type Type,
  viewChild,
  ViewContainerRef,
  type WritableSignal,
} from '@angular/core';
import { type ActiveUIView, type StateObject, UIRouter, type ViewConfig } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { whenIdle } from '../async/when-idle';
import { Dialogs } from '../dialogs/dialogs';
import { guardFromDoubleTap } from '../dialogs/double-tap-guard';
import { dialogsOfScreen } from '../dialogs/late-dialogs';
import { CURRENT_SCREEN, type CurrentScreen } from './current-screen';
import { FIRST_SCREEN } from './first-screen';
import { KeptScreens } from './kept-screens';
import { closeOverlays } from './open-overlays';
import type { ScreenMoments, ScreenState } from './screen-state';
import { ScreenViewConfig } from './screen-view-config';

/** The state and area that an area stands in; none at the start page. */
const ENCLOSING_AREA = new InjectionToken<{ context: StateObject; fqn: string }>('enclosing area');

interface PlacedScreen {
  key: string;
  keep: boolean;
  component: ComponentRef<unknown>;
  shown: WritableSignal<boolean>;
  here: { params: CurrentScreen['params'] };
  dialogs: ReturnType<typeof dialogsOfScreen>;
  /** How far its contents were scrolled when it was taken out of the page, which forgets that. */
  scrolled?: readonly (readonly [Element, number])[];
  /** The outlet whose lists it showed then. */
  outletId?: string | null;
}

let nextId = 0;

/**
 * A named place that the current state's screen fills. Screens whose state says `keep: false` are
 * built anew at every entry; the others are taken out of the page and put back as they were left.
 */
@Component({
  selector: 'screen-area',
  template: '<ng-template #place />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScreenArea implements OnInit, OnDestroy {
  readonly name = input('content');
  /** Each time a screen has entered, kept ones included. */
  readonly entered = output<CurrentScreen>();

  private readonly injector = inject(Injector);
  private readonly environment = inject(EnvironmentInjector);
  private readonly dialogs = inject(Dialogs);
  private readonly storage = inject(LocalStorageService);
  private readonly enclosing = inject(ENCLOSING_AREA, { optional: true });
  private readonly frame = inject(CURRENT_SCREEN, { optional: true });
  private readonly firstScreen = this.enclosing ? null : inject(FIRST_SCREEN, { optional: true });
  private readonly place = viewChild.required('place', { read: ViewContainerRef });
  private readonly kept = new Map<string, PlacedScreen>();
  private readonly forgetArea = inject(KeptScreens).register(() => this.discardKept());
  private current: PlacedScreen | null = null;
  private uiView!: ActiveUIView;
  private deregister?: () => void;

  ngOnInit(): void {
    if (!this.firstScreen) return this.followNavigation();
    const { component, state } = this.firstScreen;
    this.enter(this.build(component, { state, params: {} }));
    whenIdle(() => this.followNavigation());
  }

  ngOnDestroy(): void {
    this.deregister?.();
    this.forgetArea();
    this.leave();
    this.discardKept();
  }

  private followNavigation(): void {
    const router = this.injector.get(UIRouter);
    const name = this.name();
    this.uiView = {
      $type: 'screen',
      id: nextId++,
      name,
      fqn: this.enclosing ? `${this.enclosing.fqn}.${name}` : name,
      creationContext: this.enclosing?.context ?? router.stateRegistry.root(),
      config: undefined as unknown as ViewConfig,
      configUpdated: (config) => this.show(config as ScreenViewConfig | undefined),
    };
    this.deregister = router.viewService.registerUIView(this.uiView);
  }

  private show(config: ScreenViewConfig | undefined): void {
    if (this.uiView.config === config || (!config && this.keepsItsScreen())) return;
    const showsFirstScreen = this.current && !this.uiView.config;
    this.uiView.config = config as ViewConfig;
    if (showsFirstScreen && config?.state.name === this.firstScreen?.state.name) return;
    if (this.current) guardFromDoubleTap();
    this.leave();
    if (config?.component) this.enter(this.screenFor(config, config.component));
  }

  /** Where a state has no page for the area `content`, the screen before goes on, unless its whole frame has been left. */
  private keepsItsScreen(): boolean {
    return this.name() === 'content' && this.frame?.shown() !== false;
  }

  private screenFor(config: ScreenViewConfig, component: Type<unknown>): PlacedScreen {
    const { state, params, values, viewDecl } = config;
    const key = keyOf(state, params);
    const returning = this.kept.get(key);
    this.kept.delete(key);
    if (returning) {
      returning.here.params = params;
      return returning;
    }
    const area = { context: viewDecl.$context, fqn: this.uiView.fqn };
    const place = { state, params, values };
    return this.build(component, place, { provide: ENCLOSING_AREA, useValue: area });
  }

  private enter(screen: PlacedScreen): void {
    const moments = screen.component.instance as ScreenMoments;
    this.current = screen;
    screen.shown.set(true);
    moments.beforeEnter?.();
    this.place().insert(screen.component.hostView);
    if (screen.outletId === this.outletId()) {
      for (const [scroller, top] of screen.scrolled ?? []) scroller.scrollTop = top;
    }
    screen.component.changeDetectorRef.markForCheck();
    afterNextRender(
      () => {
        if (this.current !== screen) return;
        moments.afterEnter?.();
        this.entered.emit(screen.component.injector.get(CURRENT_SCREEN));
      },
      { injector: this.injector },
    );
  }

  private build(
    type: Type<unknown>,
    place: Omit<CurrentScreen, 'shown'>,
    ...providers: StaticProvider[]
  ): PlacedScreen {
    const { state, params } = place;
    const shown = signal(true);
    const here = { ...place, shown } satisfies CurrentScreen;
    const dialogs = dialogsOfScreen(this.dialogs, shown);
    const component = createComponent(type, {
      environmentInjector: this.environment,
      elementInjector: Injector.create({
        parent: this.injector,
        providers: [
          { provide: CURRENT_SCREEN, useValue: here },
          { provide: Dialogs, useValue: dialogs.dialogs },
          ...providers,
        ],
      }),
    });
    (component.instance as ScreenMoments).built?.();
    const keep = state.keep !== false;
    return { key: keyOf(state, params), keep, component, shown, here, dialogs };
  }

  private leave(): void {
    const screen = this.current;
    if (!screen) return;
    this.current = null;
    closeOverlays();
    this.dialogs.screenLeft();
    const moments = screen.component.instance as ScreenMoments;
    moments.left?.();
    screen.shown.set(false);
    screen.dialogs.left();
    const index = this.place().indexOf(screen.component.hostView);
    if (screen.keep && index >= 0) {
      screen.scrolled = scrolledIn(screen.component.location.nativeElement as HTMLElement);
      screen.outletId = this.outletId();
      this.place().detach(index);
      this.kept.set(screen.key, screen);
    } else {
      discard(screen);
    }
  }

  private outletId(): string | null {
    return this.storage.get('currentCompanyId');
  }

  private discardKept(): void {
    const screens = [...this.kept.values()];
    this.kept.clear();
    screens.forEach(discard);
  }
}

function keyOf(state: ScreenState, params: CurrentScreen['params']): string {
  if (state.keep === 'for all parameters') return state.name;
  return `${state.name}?${JSON.stringify(params)}`;
}

function scrolledIn(host: HTMLElement): PlacedScreen['scrolled'] {
  const scrollers = [...host.querySelectorAll('ion-content, .ion-content-scroll-host')].map(
    (one) => one.shadowRoot?.querySelector('.inner-scroll') ?? one,
  );
  return scrollers.map((scroller) => [scroller, scroller.scrollTop] as const);
}

function discard(screen: PlacedScreen): void {
  screen.component.destroy();
  (screen.component.instance as ScreenMoments).destroyed?.();
}
