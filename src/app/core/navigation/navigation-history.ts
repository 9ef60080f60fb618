import { computed, inject, Injectable, signal } from '@angular/core';
import { type Transition, UIRouter } from '@uirouter/core';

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
    const { replacesCurrent } = transition.options().custom as { replacesCurrent?: boolean };
    this.visited.update((visited) => {
      const behind = visited.at(-2);
      // The browser's own back button arrives as an address: the one of the screen behind.
      const wentBack = transition.options().source === 'url' && behind && same(behind, entry);
      if (wentBack) return visited.slice(0, -1);
      return [...(replacesCurrent ? visited.slice(0, -1) : visited), entry];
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
    const before = this.visited();
    this.visited.set(before.slice(0, -1));
    try {
      await this.router.stateService.go(back.name, back.params, {
        inherit: false,
        custom: { replacesCurrent: true },
      });
    } catch (refused) {
      this.visited.set(before);
      throw refused;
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
