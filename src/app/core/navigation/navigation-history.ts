import { computed, inject, Injectable, signal } from '@angular/core';
import { type Rejection, RejectType, type Transition, UIRouter } from '@uirouter/core';
import { leavesScreenInPlace, type ScreenState } from './screen-state';

export interface VisitedScreen {
  name: string;
  params: Record<string, unknown>;
}

/** The app's own list of visited screens: it can be cleared, and lose its back entry. */
@Injectable({ providedIn: 'root' })
export class NavigationHistory {
  private readonly router = inject(UIRouter);
  private readonly visited = signal<readonly VisitedScreen[]>([]);

  /** The one on show, also where the address has none of its own. */
  readonly current = computed<VisitedScreen | null>(() => this.visited().at(-1) ?? null);

  /** The screen behind the current one. */
  readonly backView = computed<VisitedScreen | null>(() => this.visited().at(-2) ?? null);

  /** The state left at the last change, unless it was replaced; "" before there was one. */
  readonly previousState = signal('');
  readonly previousParams = signal<Record<string, unknown>>({});

  /** Follows every completed change of state that shows another screen. */
  record(transition: Transition): void {
    if (leavesScreenInPlace(transition.to() as ScreenState)) return;
    const left = this.current();
    const entry = { name: transition.to().name ?? '', params: plainParams(transition.params()) };
    // A redirect has options of its own.
    const { source, location, custom } = transition.originalTransition().options();
    const wentBack = !!(custom as { back?: boolean }).back;
    // What is replaced in the browser's history is gone here too, and nothing leads back to it.
    const replaces = location === 'replace' && !wentBack;

    this.visited.update((visited) => {
      // The browser's own back button arrives as an address, which does not hold every parameter of the screen before.
      const returnsTo = source === 'url' ? this.lastAt(this.addressOf(entry), visited) : -1;
      if (returnsTo >= 0) return [...visited.slice(0, returnsTo), entry];
      const staying = visited.slice(0, visited.length - (wentBack ? 2 : replaces ? 1 : 0));
      // A screen that is opened anew in its own place is no step forward.
      const last = staying.at(-1);
      return last && same(last, entry) ? staying : [...staying, entry];
    });
    if (replaces) return;
    this.previousState.set(left?.name ?? '');
    this.previousParams.set(left?.params ?? {});
  }

  /** Forgets every screen but the current one. */
  clear(): void {
    this.visited.update((visited) => visited.slice(-1));
  }

  removeBackView(): void {
    this.visited.update((visited) => [...visited.slice(0, -2), ...visited.slice(-1)]);
  }

  /** One step back. After a reload there is no back view: then to the other screen, if one is named. */
  async goBack(otherwise?: VisitedScreen): Promise<void> {
    const back = this.backView() ?? otherwise;
    if (!back) return;
    // The browser's back button must not return to the screen that is left here.
    const options = { inherit: false, location: 'replace', custom: { back: true } } as const;
    try {
      await this.router.stateService.go(back.name, back.params, options);
    } catch (refused) {
      // Who has tapped something else meanwhile wants that, and who was asked may want to stay.
      const { type } = refused as Rejection;
      if (type !== RejectType.SUPERSEDED && type !== RejectType.ABORTED) throw refused;
    }
  }

  private lastAt(address: string, visited: readonly VisitedScreen[]): number {
    return visited.findLastIndex((one) => this.addressOf(one) === address);
  }

  private addressOf({ name, params }: VisitedScreen): string {
    return `${name} ${this.router.stateService.href(name, params, { inherit: false })}`;
  }
}

function plainParams(params: Record<string, unknown>): Record<string, unknown> {
  const { '#': _hash, ...plain } = params;
  return plain;
}

function same(a: VisitedScreen, b: VisitedScreen): boolean {
  return a.name === b.name && JSON.stringify(a.params) === JSON.stringify(b.params);
}
