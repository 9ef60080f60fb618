import type { Type } from '@angular/core';
import { forgetWithPerson } from '../../../common/http/default-headers';
import { inTime } from '../../core/async/in-time';
import type { ScreenState } from '../../core/navigation/screen-state';

/** The record that a list hands to its entry screen: an empty one for a new entry. Stays until the next. */
export abstract class EntryHandOver<T> {
  private entry: Partial<T> = {};

  constructor() {
    forgetWithPerson(() => (this.entry = {}));
  }

  setEntry(entry: Partial<T>): void {
    this.entry = entry;
  }

  getEntry(): Partial<T> {
    return this.entry;
  }
}

/**
 * A listed record as the service has it by now: somebody else may have changed it, and a save would bring the older one
 * back. It stays as it was listed when the answer lacks it, fails or takes too long.
 */
export async function asStoredNow<T extends { id?: string }>(
  listed: T,
  list: Promise<readonly T[]>,
): Promise<T> {
  const stored = await inTime(list).catch(() => null);
  return stored?.find(({ id }) => id === listed.id) ?? listed;
}

/**
 * For the entry screen, whose address names the record that is edited. A reload loses it: then the list opens, where an
 * empty form would add another one.
 */
export function onlyWithEntry<T extends { id?: string }>(
  service: Type<EntryHandOver<T>>,
  list: string,
): ScreenState['redirectTo'] {
  return (transition) => {
    const handOver = transition.injector().get<EntryHandOver<T>>(service);
    const { id } = transition.params();
    if (id) return handOver.getEntry().id === id ? undefined : list;
    // The browser's back button may return to a new entry after a stored one was edited.
    if (handOver.getEntry().id) handOver.setEntry({});
    return undefined;
  };
}
