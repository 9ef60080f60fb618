import { inject, Injectable } from '@angular/core';
import type { EndOfNightQuery, RosterEON } from '../../../../common/hrm/end-of-night-records';
import { EndOfNightService } from '../../../../common/hrm/end-of-night.service';
import { onlyFields } from '../../../../common/record-json';
import { inTime } from '../../../core/async/in-time';
import { isRefusal } from '../../../core/server/refusal';
import { type ConfirmedShift, isLocked, makePersonShiftResult } from './confirmed-shift';
import { NightShifts } from './night-shifts';

/** Sends the worked times that a manager has confirmed. */
@Injectable()
export class NightSaving {
  private readonly endOfNight = inject(EndOfNightService);
  private readonly nights = inject(NightShifts);
  /** An earlier try may have arrived: what is confirmed by now can be one's own, and may have been corrected since. */
  private isUnanswered = false;

  /** The first shift that cannot be saved as it is. */
  unfinished(): ConfirmedShift | undefined {
    return this.shifts().find((one) => one.requiresAction || !one.userConfirmedSection);
  }

  hasShifts(): boolean {
    return this.shifts().length > 0;
  }

  /** Leaves alone what somebody else has confirmed since the night was opened, and resolves with those shifts. */
  async leaveOutConfirmed(companyId: string, query: EndOfNightQuery): Promise<ConfirmedShift[]> {
    if (this.isUnanswered || !this.hasShifts()) return [];
    const night = await inTime(this.endOfNight.loadEon(companyId, query)).catch(() => null);
    return night ? this.nights.takeConfirmed(night.entries) : [];
  }

  /** Resolves with the reason why they were not saved, or null. */
  async send(night: RosterEON): Promise<string | null> {
    try {
      const answer = await this.endOfNight.submitEON(night.companyId, {
        ...onlyFields(night, ['companyId', 'date', 'eonType', 'eonTypeOption']),
        closingTime: night.closingTime.display24,
        results: this.shifts().map(makePersonShiftResult),
      });
      if (!answer) throw new Error('The answer is empty');
      return answer.saved ? null : answer.errors.join('\n') || NOT_SAVED;
    } catch (failure) {
      this.isUnanswered ||= !isRefusal(failure);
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
