import { inject } from '@angular/core';
import type { Job, RosterSection } from '../../../common/hrm/roster-records';
import { RosterEditorV2Service } from '../../../common/hrm/roster-editor-v2.service';
import { LoadedList } from '../../core/async/loaded-list';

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
}
