import { computed, inject, Injectable, signal } from '@angular/core';
import { type Rejection, RejectType, type Transition, UIRouter } from '@uirouter/core';

export interface VisitedScreen {
  name: string;
  params: Record<string, unknown>;
}

/** The app's own list of visited screens: it can be cleared, and lose its back entry. */
@Injectable({ providedIn: 'root' })
export class NavigationHistory {
  private readonly router = inject(UIRouter);
  private readonly visited = signal<readonly VisitedScreen[]>([]);

  /** The screen behind the current one. */
  readonly backView = computed<VisitedScreen | null>(() => this.visited().at(-2) ?? null);

  /** The state left at the last change; "" before there was one. */
  readonly previousState = signal('');
  readonly previousParams = signal<Record<string, unknown>>({});

  /** Follows every completed change of state. */
  record(transition: Transition): void {
    this.previousState.set(transition.from().name ?? '');
    this.previousParams.set(plainParams(transition.params('from')));

    const entry = { name: transition.to().name ?? '', params: plainParams(transition.params()) };
    const { source, custom } = transition.options();
    this.visited.update((visited) => {
      const [behind, current] = [visited.at(-2), visited.at(-1)];
      // The browser's own back button arrives as an address: the one of the screen behind.
      const wentBack =
        (custom as { back?: boolean }).back || (source === 'url' && behind && same(behind, entry));
      if (wentBack) return [...visited.slice(0, -2), entry];
      // A screen that is opened anew in its own place is no step forward.
      return current && same(current, entry) ? visited : [...visited, entry];
    });
  }

  /** Forgets every screen but the current one. */
  clear(): void {
    this.visited.update((visited) => visited.slice(-1));
  }

  removeBackView(): void {
    this.visited.update((visited) => [...visited.slice(0, -2), ...visited.slice(-1)]);
  }

  /** One step back; without a back view nothing happens. */
  async goBack(): Promise<void> {
    const back = this.backView();
    if (!back) return;
    const options = { inherit: false, custom: { back: true } };
    try {
      await this.router.stateService.go(back.name, back.params, options);
    } catch (refused) {
      // Who has tapped something else meanwhile wants that, and no other way back.
      if ((refused as Rejection).type !== RejectType.SUPERSEDED) throw refused;
    }
  }
}

function plainParams(params: Record<string, unknown>): Record<string, unknown> {
  const { '#': _hash, ...plain } = params;
  return plain;
}

function same(a: VisitedScreen, b: VisitedScreen): boolean {
  return a.name === b.name && JSON.stringify(a.params) === JSON.stringify(b.params);
}
