import { inject, Injectable } from '@angular/core';
import type { RosterEON } from '../../../../common/hrm/end-of-night-records';
import { EndOfNightService } from '../../../../common/hrm/end-of-night.service';
import { type ConfirmedShift, isLocked, makePersonShiftResult } from './confirmed-shift';
import { NightShifts } from './night-shifts';

/** Sends the worked times that a manager has confirmed. */
@Injectable()
export class NightSaving {
  private readonly endOfNight = inject(EndOfNightService);
  private readonly nights = inject(NightShifts);

  /** The first shift that cannot be saved as it is. */
  unfinished(): ConfirmedShift | undefined {
    return this.shifts().find((one) => one.requiresAction || !one.userConfirmedSection);
  }

  /** Resolves with the reason why they were not saved, or null. */
  async send({
    companyId,
    date,
    closingTime,
    eonType,
    eonTypeOption,
  }: RosterEON): Promise<string | null> {
    try {
      const answer = await this.endOfNight.submitEON(companyId, {
        companyId,
        date,
        closingTime: closingTime.display24,
        eonType,
        eonTypeOption,
        results: this.shifts().map(makePersonShiftResult),
      });
      if (answer?.saved) return null;
      return answer?.errors.join('\n') || NOT_SAVED;
    } catch {
      return NOT_SAVED;
    }
  }

  private shifts(): ConfirmedShift[] {
    return this.nights
      .entries()
      .flatMap((entry) => entry.shifts)
      .filter((shift) => !isLocked(shift));
  }
}

const NOT_SAVED = 'Error occurred. Please try again.';
