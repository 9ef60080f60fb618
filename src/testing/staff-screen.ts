import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PersonHandOver } from '../app/components/hrm/staff/person-record/person-hand-over';
import type { PersonRecord } from '../common/employees/employee-records';
import { TestScreen } from './test-screen';

/** A screen of the staff records, in an outlet that keeps its staff here. */
export class StaffScreen extends TestScreen {
  constructor(params?: Record<string, unknown>, state?: string) {
    super(params, state);
    this.server
      .on('GET hrm/employees/externalSync/7/exists', { success: false })
      .on('GET settings/7/ENABLE_EMPLOYEE_SYNCING', { value: 'false' });
  }

  /** `person` is handed over to a section's screen. */
  override async open(screen: Type<unknown>, person?: PersonRecord): Promise<void> {
    if (person) TestBed.inject(PersonHandOver).give(person);
    await super.open(screen);
  }
}
