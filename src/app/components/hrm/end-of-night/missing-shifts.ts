import { inject, Injectable } from '@angular/core';
import type {
  EndOfNightQuery,
  MissingShift,
  RosterEONShift,
} from '../../../../common/hrm/end-of-night-records';
import { EndOfNightService } from '../../../../common/hrm/end-of-night.service';
import { EONService } from '../../../../common/hrm/eon.service';
import { NightShifts } from './night-shifts';

/**
 * Adds shifts that were worked but not rostered. The answer to an earlier try may have been lost: what the service has of
 * it is looked for before anything is sent again.
 */
@Injectable()
export class MissingShifts {
  private readonly endOfNight = inject(EndOfNightService);
  private readonly eon = inject(EONService);
  private readonly nights = inject(NightShifts);
  private unanswered: MissingShift | null = null;

  /** Resolves with the reason why the shift was not added, or null. */
  async add(
    draft: MissingShift,
    { companyId, date, closingTime }: Omit<EndOfNightQuery, 'eonType'> & { companyId: string },
  ): Promise<string | null> {
    if (this.unanswered) {
      // The section can be one of another department than those on the screen.
      const query = { date, closingTime, eonType: 'FULL' } as const;
      const isFound = await this.showStored(this.unanswered, companyId, query);
      const isSame = JSON.stringify(draft) === JSON.stringify(this.unanswered);
      this.unanswered = null;
      if (isFound) return isSame ? null : ADDED_BEFORE;
    }
    this.unanswered = draft;
    const answer = await this.endOfNight.addMissingShift(draft);
    if (!answer) throw new Error('The answer is empty');
    this.unanswered = null;
    if (answer.hasError) return answer.errorText ?? 'Error adding shift.';
    this.nights.add(answer.entries);
    return null;
  }

  private async showStored(
    { employee, shiftText, section }: MissingShift,
    companyId: string,
    query: EndOfNightQuery,
  ): Promise<boolean> {
    const known = this.nights
      .entries()
      .flatMap(({ shifts }) => shifts.map(({ record }) => record.shift?.id));
    const typed = { userConfirmedTimes: shiftText, userConfirmedBreaks: '' };
    const [{ data: read }, { entries }] = await Promise.all([
      this.eon.check(employee.id, typed),
      this.endOfNight.loadEon(companyId, query),
    ]);
    // Others of the same person can be missing on the screen too; no two begin at the same time.
    const isSought = ({ shift }: RosterEONShift) =>
      !read.hasError &&
      shift?.rosterSectionId === section.id &&
      startOf(shift.shiftText.time24Hr) === startOf(read.times24) &&
      !known.includes(shift.id);
    const stored = entries
      .filter(({ person }) => person.id === employee.id)
      .map((entry) => ({ ...entry, shifts: entry.shifts.filter(isSought) }))
      .filter(({ shifts }) => shifts.length);
    this.nights.add(stored);
    return stored.length > 0;
  }
}

function startOf(times: string): string {
  return times.split('-')[0];
}

const ADDED_BEFORE =
  'The shift that you entered before has been added after all. Please look at the list before you add another one.';
