import { inject, Injectable } from '@angular/core';
import type { WellnessAnswers, WellnessResult } from '../../../common/wellness/wellness-records';
import { WellnessService } from '../../../common/wellness/wellness.service';
import { isRefusal } from '../../core/server/refusal';
import { WellnessDataService } from './wellness-data.service';
import { staffFrom, type StaffWellness } from './wellness-staff';

/**
 * Sends the answers of the person whose turn it is. The reply to an earlier try may have been lost: whether the service
 * has a result of it shows in the person's checks of today.
 */
@Injectable()
export class WellnessSubmission {
  private readonly data = inject(WellnessDataService);
  private readonly client = inject(WellnessService);
  /** The answers that were sent without a reply. */
  private unanswered: string | null = null;

  async submit(member: StaffWellness, answers: WellnessAnswers): Promise<WellnessResult> {
    const text = JSON.stringify(answers);
    const before = this.unanswered === null ? member : await this.readAgain(member, answers);
    if (this.unanswered === text && before.badge > member.badge) {
      return resultOf(before.passed > member.passed);
    }
    this.unanswered = text;
    try {
      const result = await this.client.validateAnswers(answers);
      const passed = before.passed + (result.checkPassed ? 1 : 0);
      this.data.update({ ...before, badge: before.badge + 1, passed });
      this.unanswered = null;
      return result;
    } catch (failure) {
      if (isRefusal(failure)) this.unanswered = null;
      throw failure;
    }
  }

  private async readAgain(
    member: StaffWellness,
    { companyId }: WellnessAnswers,
  ): Promise<StaffWellness> {
    const statuses = await this.client.outletClockStatusWithWellnessCheckToday(companyId ?? '');
    const now = staffFrom(statuses).find(({ person }) => person.id === member.person.id) ?? member;
    this.data.update(now);
    return now;
  }
}

/** The service's reason went with its reply. */
function resultOf(checkPassed: boolean): WellnessResult {
  return { checkPassed, reason: checkPassed ? undefined : 'Please speak to your manager.' };
}
