import { inject, Injectable } from '@angular/core';
import { RosterEditorV2Service } from '../../../../../common/hrm/roster-editor-v2.service';
import type { OpenShift, Roster } from '../../../../../common/hrm/roster-records';
import { inTime } from '../../../../core/async/in-time';
import { shiftText, timeOfDay } from '../../../../core/format/shift-text';
import { isRefusal } from '../../../../core/server/refusal';
import { isVisible } from '../../roster-rules';

export interface ShiftDraft {
  /** Without one, the shift is an open one. */
  employeeId: string | null;
  shiftDate: string;
  startTime: string;
  endTime: string;
  toClose: boolean;
  rosterSectionId?: string;
  jobId?: string;
}

/** Where a shift is added. */
export interface ShiftPlace {
  companyId: string;
  rosterId: string;
  /** As it was known when the shift was typed. */
  roster: Roster;
}

/**
 * Adds a shift to the roster. The answer to an earlier try may have been lost: what the service has of it is looked for
 * before the shift is sent again.
 */
@Injectable()
export class NewShifts {
  private readonly rosters = inject(RosterEditorV2Service);
  private earlier: { draft: ShiftDraft; known: ReadonlySet<string> } | null = null;
  /** The shift that its manager was told the employee has. */
  private told: ShiftDraft | null = null;

  /** False when the employee has one like it already: then it is sent once it is asked for again. */
  async add(draft: ShiftDraft, { companyId, rosterId, roster }: ShiftPlace): Promise<boolean> {
    let latest = roster;
    if (this.earlier) {
      const stored = await this.storedEarlier(companyId, this.earlier);
      if (stored && isSame(draft, this.earlier.draft)) return true;
      if (stored) await this.remove(stored, this.earlier.draft);
    } else {
      const reading = this.rosters.getRoster(companyId, draft.shiftDate);
      latest = (await inTime(reading).catch(() => null)) ?? roster;
      // Several open shifts can be alike.
      const isThere = !!draft.employeeId && shiftsLike(draft, latest).length > 0;
      if (isThere && !isSame(draft, this.told)) {
        this.told = draft;
        return false;
      }
    }
    const ids = shiftsLike(draft, latest).map(({ id }) => id);
    this.earlier = { draft, known: new Set([...(this.earlier?.known ?? []), ...ids]) };
    try {
      await this.send(draft, rosterId);
      this.earlier = null;
      return true;
    } catch (failure) {
      if (isRefusal(failure)) this.earlier = null;
      throw failure;
    }
  }

  /** What comes now is another shift, for another outlet. */
  forget(): void {
    this.earlier = null;
  }

  private async storedEarlier(
    companyId: string,
    { draft, known }: { draft: ShiftDraft; known: ReadonlySet<string> },
  ): Promise<OpenShift | undefined> {
    const roster = await this.rosters.getRoster(companyId, draft.shiftDate);
    return roster ? shiftsLike(draft, roster).find(({ id }) => !known.has(id)) : undefined;
  }

  private remove({ id }: OpenShift, { employeeId }: ShiftDraft): Promise<unknown> {
    return employeeId ? this.rosters.deleteShift(id) : this.rosters.deleteOpenShift(id);
  }

  private send(draft: ShiftDraft, rosterId: string): Promise<unknown> {
    const { employeeId, shiftDate, startTime, endTime, toClose, rosterSectionId, jobId } = draft;
    const text = shiftText(startTime, endTime, toClose);
    if (employeeId) {
      const shift = { employeeId, shiftText: text, shiftDate, rosterSectionId, jobId };
      return this.rosters.addShift(shift);
    }
    return this.rosters.addOpenShift({
      id: null,
      rosterId,
      shiftText: { time24Hr: text },
      shiftDate,
      rosterSectionId,
      jobId,
      startTime: null,
      endTime: null,
      duration: null,
      notes: '',
    });
  }
}

function isSame(one: ShiftDraft, other: ShiftDraft | null): boolean {
  return JSON.stringify(one) === JSON.stringify(other);
}

/** The shifts of the day that could have come from the draft. */
function shiftsLike(draft: ShiftDraft, { employees, openShifts }: Roster): OpenShift[] {
  const { employeeId, shiftDate, startTime, endTime, toClose, rosterSectionId } = draft;
  const own = employees.find(({ id }) => id === employeeId)?.shifts[shiftDate]?.filter(isVisible);
  return ((employeeId ? own : openShifts[shiftDate]) ?? []).filter(
    (shift) =>
      timeOfDay(shift.startTime) === startTime &&
      (toClose || timeOfDay(shift.endTime) === endTime) &&
      (!rosterSectionId || shift.rosterSectionId === rosterSectionId),
  );
}
