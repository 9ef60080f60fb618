import { inject, Injectable, InjectionToken } from '@angular/core';
import { RosterEditorV2Service } from '../../../../../common/hrm/roster-editor-v2.service';
import type { OpenShift, Roster } from '../../../../../common/hrm/roster-records';
import { inTime } from '../../../../core/async/in-time';
import { shiftText, timeOfDay } from '../../../../core/format/shift-text';
import { isRefusal } from '../../../../core/server/refusal';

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
  /** As its manager has seen it before, if they did: what others have added since is news. */
  seen?: Roster | null;
}

/** What was added since a roster was read: where it cannot be read again, one's own shifts are missing from it. */
const ADDED = new InjectionToken<WeakMap<Roster, readonly ShiftDraft[]>>('added shifts', {
  providedIn: 'root',
  factory: () => new WeakMap(),
});

/**
 * Adds a shift to the roster. The answer to an earlier try may have been lost: what the service has of it is looked for
 * before the shift is sent again.
 */
@Injectable()
export class NewShifts {
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly added = inject(ADDED);
  private earlier: { draft: ShiftDraft; known: ReadonlySet<string> } | null = null;
  /** Shifts that the manager has heard of or added, but not seen. */
  private readonly told = new Set<string>();

  /** False when somebody else has added one like it meanwhile: then it is sent once it is asked for again. */
  async add(
    draft: ShiftDraft,
    { companyId, rosterId, roster, seen }: ShiftPlace,
  ): Promise<boolean> {
    if (this.earlier) {
      const stored = await this.storedEarlier(companyId, this.earlier);
      if (stored && isSame(draft, this.earlier.draft)) {
        this.remember(draft, roster);
        return true;
      }
      if (stored) await this.remove(stored, this.earlier.draft);
    } else {
      const reading = this.rosters.getRoster(companyId, draft.shiftDate);
      const now = await inTime(reading).catch(() => null);
      const before = [...this.told, ...idsLike(draft, seen ?? roster)];
      const news = idsLike(draft, now ?? roster).filter((id) => !before.includes(id));
      for (const id of news) this.told.add(id);
      const own = this.added.get(seen ?? roster)?.filter((one) => isSame(one, draft)) ?? [];
      if (news.length > own.length) return false;
    }
    const known = new Set([...this.told, ...idsLike(draft, roster)]);
    this.earlier = { draft, known };
    try {
      await this.send(draft, rosterId);
      this.earlier = null;
      this.remember(draft, roster);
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

  private remember(draft: ShiftDraft, roster: Roster): void {
    this.added.set(roster, [...(this.added.get(roster) ?? []), draft]);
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

function isSame(one: ShiftDraft, other: ShiftDraft): boolean {
  return JSON.stringify(one) === JSON.stringify(other);
}

function idsLike(draft: ShiftDraft, roster: Roster): string[] {
  return shiftsLike(draft, roster).map(({ id }) => id);
}

/** The shifts of the day that could have come from the draft. */
function shiftsLike(draft: ShiftDraft, { employees, openShifts }: Roster): OpenShift[] {
  const { employeeId, shiftDate, startTime, endTime, toClose, rosterSectionId } = draft;
  const shifts = employeeId ? employees.find(({ id }) => id === employeeId)?.shifts : openShifts;
  return (shifts?.[shiftDate] ?? []).filter(
    (shift) =>
      timeOfDay(shift.startTime) === startTime &&
      (toClose || timeOfDay(shift.endTime) === endTime) &&
      (!rosterSectionId || shift.rosterSectionId === rosterSectionId),
  );
}
