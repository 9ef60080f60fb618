import { inject, Injectable } from '@angular/core';
import type {
  PersonRecord,
  TerminationRequest,
} from '../../../../../common/employees/employee-records';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../../../common/storage/work-settings';
import { SQLDateParser } from '../../../../core/format/sql-date-parser';
import { digestOf } from '../../../../core/server/digest';
import { plain } from '../../../../core/server/stored-record';

const KEY: WorkSetting = 'unfinishedTerminations';

/** What is said when an employment ends, as the service keeps it with the person. */
type Interview = Pick<
  PersonRecord | TerminationRequest,
  'endDate' | 'reasonForLeaving' | 'managersComments'
>;

/** Terminations that were begun on this device and are not known to be done: the staff list may tell already that they leave. */
@Injectable({ providedIn: 'root' })
export class UnfinishedTerminations {
  private readonly storage = inject(LocalStorageService);

  has(personId: string): boolean {
    return personId in this.all();
  }

  /** The service has it with the person's record. Somebody else's termination is not to be finished here. */
  isStoredIn(person: PersonRecord): boolean {
    const marks = this.all()[person.id];
    return marks === true || !!marks?.includes(markOf(person));
  }

  add(personId: string, interview: Interview): void {
    const all = this.all();
    const marks = all[personId];
    const others = typeof marks === 'object' ? marks : [];
    this.storage.set(KEY, { ...all, [personId]: [...others, markOf(interview)] });
  }

  remove(personId: string): void {
    const { [personId]: _, ...others } = this.all();
    this.storage.set(KEY, others);
  }

  /** Of each person, what was sent: nobody can read it there. Earlier versions noted the person alone. */
  private all(): Record<string, readonly string[] | true> {
    return this.storage.getObject(KEY);
  }
}

function markOf({ endDate, reasonForLeaving, managersComments }: Interview): string {
  return digestOf([
    SQLDateParser.formatDate(endDate),
    ...[reasonForLeaving, managersComments].map(plain),
  ]);
}
