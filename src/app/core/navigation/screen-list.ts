import type { StateDeclaration, UIRouter } from '@uirouter/core';
import { PATIENCE } from '../../../common/http/server-http';
import { inTime } from '../async/in-time';
import type { ScreenState } from './screen-state';

/** The screens of the app in the order in which addresses match, at once or as code to load. */
export type Screens = readonly ScreenState[] | (() => Promise<readonly ScreenState[]>);

/** Teaches the navigation its screens, which can come after the first one shows. */
export class ScreenList {
  /** Resolves when every screen can be opened. */
  readonly registered: Promise<void>;
  /** Whether somebody was on their way to a screen before: the address then no longer says what to open. */
  isAwaited = false;
  private isRegistered = false;
  private tellRegistered!: () => void;
  private loading: Promise<void> | null = null;

  constructor(
    readonly router: UIRouter,
    private readonly screens: Screens,
    /** For whoever waits. */
    private readonly screen: { cover(): () => void; sayFailure(): Promise<void> },
  ) {
    this.registered = new Promise((resolve) => (this.tellRegistered = resolve));
    if (typeof screens !== 'function') this.register(screens);
    router.stateService.onInvalid((target) => {
      if (this.isRegistered) return undefined;
      this.isAwaited = true;
      return this.ready().then(() => target);
    });
  }

  /** For whoever waits for a screen: says when the list could not be loaded, and then tries again. */
  async ready(): Promise<void> {
    while (!this.isRegistered) {
      const uncover = this.screen.cover();
      await inTime(this.load(), PATIENCE).catch(() => undefined);
      uncover();
      if (!this.isRegistered) await this.screen.sayFailure();
    }
  }

  load(): Promise<void> {
    const { screens } = this;
    if (this.isRegistered || typeof screens !== 'function') return this.registered;
    this.loading ??= screens()
      .then((loaded) => this.register(loaded))
      .finally(() => (this.loading = null));
    return this.loading;
  }

  private register(screens: readonly ScreenState[]): void {
    for (const state of screens) this.router.stateRegistry.register(withOpenParameters(state));
    this.isRegistered = true;
    this.tellRegistered();
  }
}

/** A link can leave out any parameter of an address: it is '' then, unless the state says otherwise. */
function withOpenParameters(state: ScreenState): StateDeclaration {
  const params = { ...state.params };
  for (const [, kind, name] of state.url?.matchAll(/([:?&])(\w+)/g) ?? []) {
    const declared = params[name];
    // Without its default, a value behind the "?" stays out of the address.
    const open = { value: '', squash: kind !== ':' };
    if (declared === undefined) params[name] = open;
    else if (declared instanceof Object) params[name] = { ...open, ...declared };
  }
  return { ...state, params } as StateDeclaration;
}
