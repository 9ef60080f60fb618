import { inject, Injectable } from '@angular/core';
import { RosterEditorV2Service } from '../../../../../common/hrm/roster-editor-v2.service';
import { isRefusal } from '../../../../core/server/refusal';

/** Creates an outlet's next roster: the service says of which week. */
@Injectable({ providedIn: 'root' })
export class NewRosters {
  private readonly rosters = inject(RosterEditorV2Service);
  /** By outlet, the week whose creation was asked for without an answer, and the week on screen then. */
  private readonly unanswered = new Map<string, { created: string; shownWeek: string }>();

  /**
   * Resolves with the week that has its roster now, such as "week 9 of 2027". Who asks for one while another week is on
   * screen has seen what became of the earlier one, and wants the next.
   */
  async create(companyId: string, shownWeek: string): Promise<string> {
    const next = await this.rosters.getNextNewRoster(companyId);
    if (!next) throw new Error('There is no week to create a roster for');
    const { weekNumber: week, year } = next;
    const proposed = `week ${week} of ${year}`;
    const earlier = this.unanswered.get(companyId);
    const created = earlier?.shownWeek === shownWeek ? earlier.created : proposed;
    // When another week is next now, the earlier one has its roster.
    if (created === proposed) {
      this.unanswered.set(companyId, { created, shownWeek });
      try {
        await this.rosters.createRoster({ companyId, week, year, dayToTemplateId: {} });
      } catch (failure) {
        if (isRefusal(failure)) this.unanswered.delete(companyId);
        throw failure;
      }
    }
    this.unanswered.delete(companyId);
    return created;
  }
}
