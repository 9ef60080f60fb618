import { inject, Injectable } from '@angular/core';
import type {
  PersonRecord,
  StaffListRecord,
} from '../../../../../common/employees/employee-records';
import { forgetWithPerson } from '../../../../../common/http/default-headers';
import { PassData } from '../../../../core/navigation/hand-over';
import type { ScreenState } from '../../../../core/navigation/screen-state';

/**
 * Hands the person whose record is open to the screens of its sections. Each side has a copy of its own: what is given
 * up in one section never goes out with another one's save.
 *
 *     this.handOver.give(person);      the detail, before it opens any section
 *     this.handOver.give(typed, stored);     a section that opens another screen, and gets back what was typed so far
 *     inject(PersonHandOver).take()    the section's screen, when it is built; `EditedPerson` does it
 *     redirectTo: onlyWithPerson       its state: after a reload nobody is handed over, and the staff list opens
 */
@Injectable({ providedIn: 'root' })
export class PersonHandOver {
  private readonly passData = inject(PassData);
  private given: PersonRecord | null = null;
  private row: StaffListRecord | null = null;
  /** As the service has the person: what was typed may be given along. */
  stored: PersonRecord | null = null;

  constructor() {
    forgetWithPerson(() => (this.given = this.row = this.stored = null));
  }

  give(person: PersonRecord, stored = person): void {
    // A spread copy remembers in which form the service sent its ids.
    this.given = { ...person };
    this.stored = { ...stored };
    this.passData.addData(this.given);
  }

  /** Null when nobody is handed over, or something else has been since. */
  take(): PersonRecord | null {
    const [record] = this.passData.getData();
    return this.given && record === this.given ? { ...this.given } : null;
  }

  /** The row of the staff list by which somebody was opened, also when the browser's back button has lost it. */
  rowOf(personId: string, row: StaffListRecord | null): StaffListRecord | null {
    if (row) this.row = row;
    return this.row?.id === personId ? this.row : null;
  }
}

export const onlyWithPerson: ScreenState['redirectTo'] = (transition) => {
  const person = transition.injector().get<PersonHandOver>(PersonHandOver).take();
  // An address that names somebody may be an earlier one's.
  const { personId = person?.id } = transition.params();
  return person && person.id === personId ? undefined : 'tab.staffList';
};

/** For the appraisals: the browser's back button loses their outlet, which the person's record still names. */
export const withPersonsOutlet: ScreenState['redirectTo'] = (transition) => {
  const params = transition.params();
  if (params['companyId']) return undefined;
  const person = transition.injector().get<PersonHandOver>(PersonHandOver).take();
  if (!person || person.id !== params['personId']) return 'tab.staffList';
  return { state: transition.to().name, params: { ...params, companyId: person.companyId } };
};

/** For screens that need one of these parameters: after a reload, those outside the address are gone. */
export function onlyWith(...names: string[]): ScreenState['redirectTo'] {
  return (transition) => {
    const params = transition.params();
    return names.some((name) => params[name]) ? undefined : 'tab.staffList';
  };
}
