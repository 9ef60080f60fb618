import { Injectable, signal } from '@angular/core';
import type { CountHeader, CountType } from '../../../../common/inventory/count-records';

/** A submitted count as the count list marks it. */
export interface ListedCount extends CountHeader {
  /** The count date at local midnight. */
  convertedCountDate: Date;
  canEdit: boolean;
}

/**
 * What the count list, the count editor and the waste-count screens hand to one another.
 * A value stays until a screen overwrites it.
 */
@Injectable({ providedIn: 'root' })
export class CountHandOver {
  readonly selectedCountType = signal<string | null>(null);
  readonly countTypeSelectedDescription = signal<string | null>(null);
  /** The count types as last read, for when they cannot be read. */
  readonly countTypes = signal<readonly CountType[]>([]);
  /** The submitted counts of the list as last read. */
  readonly counts = signal<readonly ListedCount[]>([]);
  readonly locationCompleted = signal<number | null>(null);
  /** The waste type of which a count was begun last. */
  readonly selected = signal<string | null>(null);

  /** What the count list asks a new count to begin with; the date at local midnight. */
  readonly convertedCountDate = signal<Date | null>(null);
  readonly beforeTradingStock = signal<boolean | null>(null);
  /** The time chosen for a timed count. Its day does not matter: the count date's holds. */
  readonly newJumpCountTime = signal<Date | null>(null);
  /**
   * The local id of a count that the next one to be opened takes the place of. Whoever opens the editor sets it
   * and deletes nothing: the editor deletes that count in the step that stores the new one.
   */
  readonly replacedCount = signal<string | null>(null);
}
