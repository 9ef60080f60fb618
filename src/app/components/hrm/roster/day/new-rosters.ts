import { inject, Injectable } from '@angular/core';
import { RosterEditorV2Service } from '../../../../../common/hrm/roster-editor-v2.service';
import { isRefusal } from '../../../../core/server/send-once';

/** Creates an outlet's next roster: the service says of which week. */
@Injectable({ providedIn: 'root' })
export class NewRosters {
  private readonly rosters = inject(RosterEditorV2Service);
  /** By outlet, the week whose creation was asked for without an answer. */
  private readonly unanswered = new Map<string, string>();

  async create(companyId: string): Promise<void> {
    const next = await this.rosters.getNextNewRoster(companyId);
    if (!next) throw new Error('There is no week to create a roster for');
    const { weekNumber: week, year } = next;
    const earlier = this.unanswered.get(companyId);
    // Another week is next now, so the earlier one has its roster.
    if (!earlier || earlier === `${year} ${week}`) {
      this.unanswered.set(companyId, `${year} ${week}`);
      try {
        await this.rosters.createRoster({ companyId, week, year, dayToTemplateId: {} });
      } catch (failure) {
        if (isRefusal(failure)) this.unanswered.delete(companyId);
        throw failure;
      }
    }
    this.unanswered.delete(companyId);
  }
}
