import type { ScreenState } from '../../core/navigation/screen-state';

/**
 * For a later screen of a chain, which works with the `config` that the first one has read: a reload or the browser's
 * back button brings none, and leads to the first.
 */
export function beginsAt(firstState: string): ScreenState['redirectTo'] {
  return (transition) => (transition.params()['config'] ? undefined : firstState);
}
