import { inject, Injectable, signal, type WritableSignal } from '@angular/core';
import { RosterEditorV2Service } from '../../../../../common/hrm/roster-editor-v2.service';
import { inTime } from '../../../../core/async/in-time';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { momentFormat } from '../../../../core/format/locale-dates';
import { UserPermission } from '../../../../core/server/user-permission.service';
import { RosterScreen } from '../../roster-screen';
import { RosterWeek } from '../../roster-week';
import { SchedulingOutlet } from '../../scheduling-outlet';

/** Closes single days of the roster against changes, and opens them again. */
@Injectable()
export class DayLocks {
  private readonly permission = inject(UserPermission);
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly outlet = inject(SchedulingOutlet);
  private readonly week = inject(RosterWeek);
  private readonly roster = inject(RosterScreen);
  private readonly dialogs = inject(Dialogs);

  private readonly isAllowedLockDays = signal(false);
  private readonly isAllowedUnlockDays = signal(false);

  /** Nobody may do either until the service says so. Padlocks that come late would move what is about to be tapped. */
  async askPermissions(): Promise<void> {
    const hideLoading = this.dialogs.showLoading();
    await inTime(
      Promise.all([
        this.ask('ROSTER_LOCK_DAY', this.isAllowedLockDays),
        this.ask('ROSTER_UNLOCK_DAY', this.isAllowedUnlockDays),
      ]),
    );
    hideLoading();
  }

  /** A week that is locked as a whole is not unlocked day by day. */
  canChange(date: string): boolean {
    if (this.week.roster()?.locked) return false;
    return this.week.isLocked(date) ? this.isAllowedUnlockDays() : this.isAllowedLockDays();
  }

  async change(date: string): Promise<void> {
    const isLocked = this.week.isLocked(date);
    const change = isLocked ? 'Unlock' : 'Lock';
    const day = momentFormat(date, 'MM/DD/YYYY');
    const question = {
      title: `${change} Confirmation`,
      text: `Do you wish to ${change.toLowerCase()} the roster day?\n${day}`,
    };
    if (!(await this.dialogs.confirm(question, { no: 'Cancel', yes: change }))) return;
    const outletId = this.outlet.selectedCompanyId();
    await this.roster.openAfter(
      () =>
        isLocked ? this.rosters.unlockDate(outletId, date) : this.rosters.lockDate(outletId, date),
      `${change}ing Roster day failed!`,
    );
  }

  private async ask(action: string, isAllowed: WritableSignal<boolean>): Promise<void> {
    isAllowed.set(false);
    isAllowed.set(await this.permission.may(action));
  }
}
