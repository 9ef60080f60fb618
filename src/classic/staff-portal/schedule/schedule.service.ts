import { inject, Injectable, signal } from '@angular/core';
import { ownShifts } from '../../../app/components/hrm/own-schedule/request-matching';
import { shownTimes } from '../../../app/core/format/shift-text';
import { RosterEditorV2Service } from '../../../common/hrm/roster-editor-v2.service';
import { forgetWithPerson } from '../../../common/http/default-headers';
import { LocalStorageService } from '../../../common/storage/local-storage.service';

/** A published shift of the person signed in. */
export interface ScheduleEvent {
  id: string;
  /** The section of the roster. */
  title: string;
  /** "yyyy-MM-dd" */
  date: string;
  time: string;
}

/** The person's own shifts, and the one that they have tapped in the calendar. */
@Injectable({ providedIn: 'root' })
export class ScheduleService {
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly storage = inject(LocalStorageService);
  private readonly currentEvent = signal<ScheduleEvent | null>(null);

  constructor() {
    forgetWithPerson(() => this.currentEvent.set(null));
  }

  /** None after a reload. */
  getCurrentEvent(): ScheduleEvent | null {
    return this.currentEvent();
  }

  setCurrentEvent(event: ScheduleEvent): void {
    this.currentEvent.set(event);
  }

  /** Those from `start` to `end`, by date. */
  async getEvents(start: string, end: string): Promise<ScheduleEvent[]> {
    const outletId = this.storage.get('currentCompanyId') ?? '';
    const [employee, departments] = await Promise.all([
      this.rosters.getMyShifts(start, end),
      // Without the names the shifts are still worth knowing.
      this.rosters.getDepartmentSectionMap(outletId).catch(() => []),
    ]);
    const sections = departments.flatMap((department) => department.rosterSections);
    const shifts = Object.values(employee?.shifts ?? {}).flatMap((ofDay) => ofDay ?? []);
    return ownShifts(shifts, []).map(({ shift }) => ({
      id: shift.id,
      title:
        sections.find(({ id }) => id === shift.rosterSectionId)?.description ??
        shift.rosterSectionId,
      date: shift.shiftDate,
      time: shownTimes(shift),
    }));
  }
}
