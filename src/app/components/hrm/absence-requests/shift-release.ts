import { inject, Injectable } from '@angular/core';
import { RosterEditorV2Service } from '../../../../common/hrm/roster-editor-v2.service';
import type { Shift } from '../../../../common/hrm/roster-records';
import { rosteredShifts } from './rostered-shifts';

export type ReleaseAction = 'open shifts' | 'delete shifts';

/** Takes shifts away from somebody who will be absent. */
@Injectable({ providedIn: 'root' })
export class ShiftRelease {
  private readonly rosters = inject(RosterEditorV2Service);

  /** Gives those that the person still has, because their change failed. */
  async release(shifts: readonly Shift[], action: ReleaseAction): Promise<Shift[]> {
    const results = await Promise.allSettled(
      shifts.map(({ id }) =>
        action === 'open shifts'
          ? this.rosters.convertToOpenShift(id)
          : this.rosters.deleteShift(id),
      ),
    );
    const failed = shifts.filter((_, place) => results[place].status === 'rejected');
    return failed.length ? this.stillRostered(failed) : [];
  }

  /** Only the confirmation of a change may have been lost. */
  private async stillRostered(shifts: Shift[]): Promise<Shift[]> {
    const dates = shifts.map(({ shiftDate }) => shiftDate).sort();
    const period = { start: dates[0], end: dates.at(-1) };
    const days = await this.rosters.getEmployeeShifts(shifts[0].personId, period).catch(() => null);
    if (!days) return shifts;
    const left = new Set(rosteredShifts(days).map(({ id }) => id));
    return shifts.filter(({ id }) => left.has(id));
  }
}
