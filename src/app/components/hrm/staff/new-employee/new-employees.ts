import { inject, Injectable } from '@angular/core';
import type {
  NewEmployee,
  StaffListRecord,
} from '../../../../../common/employees/employee-records';
import { EmployeesService } from '../../../../../common/employees/employees.service';
import { recordsToJson } from '../../../../../common/record-json';
import { SendOnce } from '../../../../core/server/send-once';

/** Adds somebody to an outlet, nobody twice. */
@Injectable()
export class NewEmployees {
  private readonly client = inject(EmployeesService);
  private readonly sendOnce = inject(SendOnce);
  /** What the last try has sent: the device itself keeps no names. */
  private sent: NewEmployee | null = null;

  /** False when an earlier try has come through, and with it something else than what is entered now. */
  async create(employee: NewEmployee): Promise<boolean> {
    const { companyId } = employee;
    const staff = await this.client.getCompanyCurrentStaffList(companyId);
    const sent = this.sent ?? employee;
    let isAsEntered = true;
    const posting = {
      mark: { known: staff.map(({ id }) => id) },
      find: async ({ known }: { known: string[] }) =>
        staff.find((person) => !known.includes(person.id) && isSame(person, sent)) ?? null,
      post: async (stored: StaffListRecord | null) => {
        if (stored) {
          isAsEntered = recordsToJson(this.sent) === recordsToJson(employee);
        } else {
          this.sent = employee;
          await this.client.createEmployee(employee);
        }
        return { isSaved: true };
      },
    };
    const kind = `new employee of ${companyId}`;
    await this.sendOnce.send({ kind, form: this, content: identityOf(employee) }, posting);
    return isAsEntered;
  }
}

/** By which two people are told apart, even if they have the same name. */
function identityOf({ firstName, lastName, emailAddress, birthDate, mobile }: NewEmployee): object {
  return { firstName, lastName, emailAddress, birthDate, mobile };
}

function isSame(listed: StaffListRecord, { firstName, lastName, emailAddress }: NewEmployee) {
  return (
    isAlike(listed.firstName, firstName) &&
    isAlike(listed.lastName, lastName) &&
    isAlike(listed.email, emailAddress)
  );
}

/** The service may write a name its own way. */
function isAlike(stored: string | null | undefined, sent: string | undefined): boolean {
  const plain = (text: string | null | undefined) => (text ?? '').trim().toLowerCase();
  return plain(stored === 'NULL' ? '' : stored) === plain(sent);
}
