import { inject } from '@angular/core';
import type { Job, RosterSection } from '../../../common/hrm/roster-records';
import { RosterEditorV2Service } from '../../../common/hrm/roster-editor-v2.service';
import { LoadedList } from '../../core/async/loaded-list';
import { errorPopup } from '../../core/dialogs/error-popup';

/** Where and as what somebody may work: one person at a time. Create it where `inject` works. */
export class Workable {
  private readonly rosters = inject(RosterEditorV2Service);

  readonly sections = new LoadedList<RosterSection>();
  readonly jobs = new LoadedList<Job>();

  /** False when one of the lists could not be loaded, and is still wanted. */
  async load(personId: string): Promise<boolean> {
    const loaded = await Promise.all([
      this.sections.load(personId, () => this.rosters.getWorkableSections(personId)),
      this.jobs.load(personId, () => this.rosters.getWorkableJobs(personId)),
    ]);
    return !loaded.includes(false);
  }

  /** Waits for the lists: nobody gets what they may not work, nor loses what is chosen, only because those are late. */
  async isKnown(personId: string): Promise<boolean> {
    return !!(this.sections.entries() && this.jobs.entries()) || this.load(personId);
  }
}

export const WORKABLE_UNKNOWN = errorPopup(
  'It could not be checked where this employee may work. Please try again.',
);
