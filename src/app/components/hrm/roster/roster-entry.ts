/*
 * Decides which screen "Roster" opens, from the screen the user comes from and the outlets
 * allowed, and chooses the outlet itself when there is only one.
 */
import { inject, Injectable } from '@angular/core';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { SchedulingOutlet } from '../scheduling-outlet';

/** A step back from these returns to the roster of the same outlet. */
const ROSTER_SCREENS = new Set([
  'tab.absenceRequests',
  'tab.pendingRequests',
  'tab.addNewShift',
  'tab.unpublishedShifts',
  'tab.multipleOpenRequests',
  'tab.assignOpenShift',
]);

/** Where "Roster" leads to. */
@Injectable({ providedIn: 'root' })
export class RosterEntry {
  private readonly outlets = inject(OutletChoice);
  private readonly scheduling = inject(SchedulingOutlet);

  screenAfter(former: string | undefined): string {
    // An undefined former screen becomes a text that is not in the set, so it falls through to the
    // outlets.
    if (ROSTER_SCREENS.has(former ?? '') && this.scheduling.isChosen()) return 'tab.outletSchedule';
    const [only, ...others] = this.outlets.allowed();
    // No outlet and several outlets both lead to the choice: [] leaves only undefined, and [7, 8]
    // leaves 8 in others.
    if (!only || others.length) return 'tab.selectSchedulingOutlet';
    this.scheduling.choose(only.id);
    return 'tab.outletSchedule';
  }
}
