import { inject, Injectable } from '@angular/core';
import { ApiService } from '../../common/api.service';
import type { EmployeeRecord } from '../../common/employees/employee-records';
import { EmployeesService } from '../../common/employees/employees.service';
import { ServerHttp } from '../../common/http/server-http';
import { idAsReceived } from '../../common/record-json';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import { fullName } from '../../app/core/format/full-name';
import { AddOnce } from '../../app/core/server/add-once';

export interface NewStaffMember extends Record<string, unknown> {
  companyId: string;
  firstName: string;
  lastName: string;
  startDate: string;
}

/** What a new record needs for its pay rate. */
interface Created {
  id: string;
  rosterSectionId?: string | null;
  startDate?: string | null;
}

/** Makes a record of the current outlet and then its pay rate, which are two requests. Nobody is made twice. */
@Injectable()
export class NewStaffMembers {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);
  private readonly employees = inject(EmployeesService);
  readonly companyId = inject(LocalStorageService).get('currentCompanyId') ?? '';
  private readonly adding = new AddOnce(`new staff member of ${this.companyId}`, async () => {
    const staff = await this.employees.getCompanyCurrentStaffList(this.companyId);
    return staff.map((one) => ({ ...one, name: nameOf(one) }));
  });
  /** What the last try has sent: the device itself keeps none of it. */
  private sent = '';

  /** `isAsEntered` is false when an earlier try has come through, and with it something else than what is entered now. */
  async create(person: NewStaffMember): Promise<{ created: Created; isAsEntered: boolean }> {
    const entered = JSON.stringify(person);
    let isAsEntered = true;
    let created = {} as Created;
    const send = async (stored: { id: string } | null) => {
      if (stored) {
        isAsEntered = !this.sent || this.sent === entered;
        created = { ...stored, ...(await this.employees.getPerson(stored.id)) };
      } else {
        this.sent = entered;
        const url = this.api.getUrl('hrm/employees/create');
        created = (await this.http.post<Created | null>(url, person)).data ?? created;
      }
    };
    await this.adding.add({ name: nameOf(person) }, send, person);
    return {
      created: { ...created, startDate: created.startDate ?? person.startDate },
      isAsEntered,
    };
  }

  async addPayRate(created: Created, rate: string): Promise<void> {
    const payRate = {
      rate,
      companyId: this.companyId,
      rosterSectionId: idAsReceived(created, 'rosterSectionId'),
      personId: idAsReceived(created, 'id'),
      effectiveDate: created.startDate,
    };
    await this.http.post(this.api.getUrl('hrm/employees/payrate'), payRate);
  }
}

/** The service may write a name its own way. */
function nameOf({ firstName, lastName }: Pick<EmployeeRecord, 'firstName' | 'lastName'>): string {
  return fullName({ firstName: firstName?.trim(), lastName: lastName?.trim() }).toLowerCase();
}
