import type { Injector, Type } from '@angular/core';
import type { StateDeclaration } from '@uirouter/core';

export type ScreenLoader = () => Promise<Type<unknown>>;

/** One screen of the navigation state machine. */
export interface ScreenState {
  /** A dot parts a child from its parent: `tab.home` is shown inside `tab`. */
  name: string;
  /** Added to the parent's URL; `:id` takes one segment, `?token` a query value. Links may leave out either. */
  url?: string;
  /** Screen name for analytics. */
  title?: string;
  /** A root screen shows the menu button instead of the back button. */
  root?: boolean;
  /** An abstract state only frames its children. */
  abstract?: boolean;
  /**
   * False builds the screen anew at every entry; else it comes back as it was left: one for each set of parameters,
   * or one that finds those of the latest entry in `CURRENT_SCREEN`.
   */
  keep?: boolean | 'for all parameters';
  /** Defaults of parameters, also of those outside the URL; one of the URL is '' unless said. */
  params?: Record<string, unknown>;
  /** Leads elsewhere, or in with other parameters, before the state is entered. */
  redirectTo?: StateDeclaration['redirectTo'];
  /**
   * Reads values that the screen needs from the start; it finds them as `values` of `CURRENT_SCREEN`.
   * The change of state waits for it, and is refused when it fails or takes too long.
   */
  load?: (injector: Injector) => Promise<unknown>;
  screen?: ScreenLoader;
  /** The area of the parent that the screen fills; `content` unless said. */
  area?: string;
  /** In place of `screen` and `area`, for a state that fills several areas. */
  areas?: Record<string, ScreenLoader>;
}

/** The pages that a state shows, by the areas that they fill. */
export function pagesOf({
  screen,
  area = 'content',
  areas,
}: ScreenState): Record<string, ScreenLoader> {
  return areas ?? (screen ? { [area]: screen } : {});
}

/** The frame has no area but `content`: a state without a page for it leaves the screen before in place. */
export function leavesScreenInPlace(state: ScreenState): boolean {
  return state.name.startsWith('tab.') && !state.redirectTo && !('content' in pagesOf(state));
}

/**
 * The moments of a screen, in this order. The two enter moments come at every entry,
 * also when a kept screen is shown again.
 */
export interface ScreenMoments {
  built?(): void;
  beforeEnter?(): void;
  afterEnter?(): void;
  left?(): void;
  destroyed?(): void;
}

/** For a state whose page the app no longer holds: entering it is refused. */
export const absentPage: ScreenLoader = () => Promise.reject(new PageMissing());

export class PageMissing extends Error {}
