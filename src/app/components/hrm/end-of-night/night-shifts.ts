/*
 * Keeps the night on the screen as a signal of people with their shifts, and derives from it whom
 * a manager can pick. Opening a night fills it; what is typed, chosen, added or confirmed
 * elsewhere then puts new objects in the signal instead of altering the old ones. A shift is
 * therefore known by its record, which has to stay the same object through each change.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import type {
  NotRosteredPerson,
  RosterEON,
  RosterEONEntry,
} from '../../../../common/hrm/end-of-night-records';
import type { RosterSection } from '../../../../common/hrm/roster-records';
import { idAs } from '../../../../common/record-json';
import { TimeFormat } from '../../../core/format/time-format.service';
import {
  type ConfirmedShift,
  initializeShift,
  isLocked,
  setResetShift,
  type TimeSource,
  useSource,
} from './confirmed-shift';
import { inOrderOf } from '../../../core/format/in-order-of';

export interface PersonShifts {
  person: { id: string; displayName: string };
  allowedSections: readonly RosterSection[];
  shifts: readonly ConfirmedShift[];
}

const SOURCE_NAMES: Record<TimeSource, string> = {
  ROSTERED: 'Rostered',
  CLOCKED: 'Clocked',
  RULES: 'Rules',
};

/** The shifts of the end of night that is on the screen, with all that its manager has chosen so far. */
@Injectable()
export class NightShifts {
  private readonly timeFormat = inject(TimeFormat);

  /** In the order of the service. */
  readonly entries = signal<readonly PersonShifts[]>([]);
  /**
   * Nobody may stand here and in entries at once, or getAllEmployees would list them twice; add
   * takes a person out.
   */
  private readonly notRostered = signal<readonly NotRosteredPerson[]>([]);

  /** Whoever can have worked, with the sections to choose from. */
  readonly getAllEmployees = computed(() =>
    [
      ...this.entries().map(({ person, allowedSections }) => ({
        id: person.id,
        name: person.displayName,
        allowedSections,
      })),
      ...this.notRostered().map(({ id, knownAs, allowedSections }) => ({
        id,
        name: knownAs,
        allowedSections,
      })),
    ].toSorted(inOrderOf(({ name }) => name)),
  );

  open({ entries, notRostered }: RosterEON): void {
    this.entries.set(entries.map((entry) => this.prepared(entry, entry.allowedSections)));
    this.notRostered.set(notRostered);
  }

  /** The shift as it is now. */
  latest({ record }: ConfirmedShift): ConfirmedShift | undefined {
    return this.entries()
      .flatMap(({ shifts }) => shifts)
      .find((shift) => shift.record === record);
  }

  /**
   * The callback gets the shift as it is now, so a caller may pass an older copy. Without a match
   * the shifts stay as they are.
   */
  change({ record }: ConfirmedShift, change: (shift: ConfirmedShift) => ConfirmedShift): void {
    this.changeAll((shift) => (shift.record === record ? change(shift) : shift));
  }

  /** Gives the times of one source to every shift that can use it, and says which can't. */
  applyAll(type: TimeSource | 'RESET'): string[] {
    if (type === 'RESET') {
      this.changeAll(setResetShift);
      return [];
    }
    this.changeAll((shift) => useSource(shift, type));
    return this.entries().flatMap(({ person, shifts }) =>
      shifts.flatMap((shift, index) => {
        if (shift.sources[type].canUse) return [];
        // The second of Cy's two shifts gives 'Cannot use Clocked for Cy (Shift 2)'; a person with
        // one shift gets no number.
        const which = shifts.length > 1 ? ` (Shift ${index + 1})` : '';
        return `Cannot use ${SOURCE_NAMES[type]} for ${person.displayName}${which}`;
      }),
    );
  }

  /** Shifts that were worked but not rostered. */
  add(added: readonly RosterEONEntry[]): void {
    // Shifts are appended without a look for duplicates, so the caller has to leave out those
    // already shown.
    for (const entry of added) {
      // Looked up anew for each entry, since the update below replaces the object that it is
      // compared with.
      const known = this.entries().find(({ person }) => person.id === entry.person.id);
      const prepared = this.prepared(entry, known?.allowedSections ?? entry.allowedSections);
      const shifts = prepared.shifts.map((shift) => ({ ...shift, requiresAction: false }));
      this.entries.update((entries) =>
        known
          ? entries.map((one) =>
              one === known ? { ...one, shifts: [...one.shifts, ...shifts] } : one,
            )
          : [...entries, { ...prepared, shifts }],
      );
      this.notRostered.update((people) => people.filter(({ id }) => id !== entry.person.id));
    }
  }

  /** What somebody else has confirmed since becomes as they left it. Resolves with those shifts. */
  takeConfirmed(entries: readonly RosterEONEntry[]): ConfirmedShift[] {
    const confirmed = new Map(
      entries
        .flatMap((entry) => this.prepared(entry, entry.allowedSections).shifts)
        .filter(isLocked)
        .map((shift) => [shift.record.shift!.id, shift]),
    );
    const taken: ConfirmedShift[] = [];
    this.changeAll((shift) => {
      // A record without a shift has no id and stays as it is. So does one that was confirmed
      // before the night was opened, which keeps what is chosen after unlocking it.
      const { id, eonConfirmed } = shift.record.shift ?? {};
      const since = !eonConfirmed && id && confirmed.get(id);
      // The caller gets the shift as it stood on the screen, not the confirmed one that replaces
      // it.
      if (since) taken.push(shift);
      return since || shift;
    });
    return taken;
  }

  private changeAll(change: (shift: ConfirmedShift) => ConfirmedShift): void {
    this.entries.update((entries) =>
      entries.map((entry) => ({ ...entry, shifts: entry.shifts.map(change) })),
    );
  }

  private prepared(
    { person, shifts }: RosterEONEntry,
    allowedSections: readonly RosterSection[],
  ): PersonShifts {
    // Each shift carries its person's id, because TypedTimes has only the shift at hand when it
    // asks the service.
    return {
      person,
      allowedSections,
      shifts: shifts.map((shift) => ({
        ...initializeShift(shift, person.id, allowedSections, (time24, time12) =>
          this.timeFormat.choose(time24, time12),
        ),
        ...idAs('personId', person),
      })),
    };
  }
}
