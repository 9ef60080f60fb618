import { inject, Injectable } from '@angular/core';
import { Dialogs } from '../../app/core/dialogs/dialogs';
import { TimeFormat } from '../../app/core/format/time-format.service';
import type { TypedShiftTimes } from '../../common/hrm/end-of-night-records';
import { EONService, type ShiftCheckReply } from '../../common/hrm/eon.service';
import type { ShiftDuration } from '../../common/hrm/roster-records';

/** A shift of the earlier end of night, with what its manager typed. */
export interface CheckedShift extends TypedShiftTimes {
  userConfirmedDuration: ShiftDuration;
  /** What was accepted last. */
  beforeEdit: string;
  beforeEditBreaks: number | string;
  rosteredUsed: boolean;
  clockedUsed: boolean;
  rulesUsed: boolean;
  handUsed: boolean;
  requiresAction: boolean;
}

/**
 * Has the service read typed times or breaks, and writes them into their shift as it understood them. No screen uses
 * it.
 */
@Injectable({ providedIn: 'root' })
export class EONDataChecker {
  private readonly eon = inject(EONService);
  private readonly timeFormat = inject(TimeFormat);
  private readonly dialogs = inject(Dialogs);

  check(employeeId: string, shift: CheckedShift): void {
    const typed = shift.userConfirmedTimes;
    void this.answer(this.eon.check(employeeId, shift), `Shift Text:'${typed}'`).then((isRead) => {
      if (isRead === false) shift.userConfirmedTimes = shift.beforeEdit;
      if (!isRead) return;
      shift.requiresAction = false;
      shift.beforeEdit = shift.userConfirmedTimes;
    });
  }

  updateBreaks(employeeId: string, shift: CheckedShift): void {
    const typed = shift.userConfirmedBreaks;
    const asking = this.eon.updateBreaks(employeeId, shift);
    void this.answer(asking, `Breaks Entered:'${typed}'`).then((isRead) => {
      if (isRead === false) shift.userConfirmedBreaks = shift.beforeEditBreaks;
      if (isRead) shift.beforeEditBreaks = shift.userConfirmedBreaks;
    });
  }

  /** Null without an answer: what was typed then stays as it is. */
  private async answer(
    asking: Promise<ShiftCheckReply<CheckedShift>>,
    typed: string,
  ): Promise<boolean | null> {
    const reply = await asking.catch(() => null);
    if (!reply) return null;
    const { hasError, errorText, times24, times12, breaks, duration } = reply.data;
    if (hasError) {
      void this.dialogs.alert({ text: `${errorText ?? ''}\n${typed}` });
      return false;
    }
    Object.assign(reply.config.shift, {
      userConfirmedTimes: this.timeFormat.choose(times24, times12),
      userConfirmedBreaks: breaks,
      userConfirmedDuration: duration,
      clockedUsed: false,
      rosteredUsed: false,
      rulesUsed: false,
      handUsed: true,
    } satisfies Partial<CheckedShift>);
    return true;
  }
}
