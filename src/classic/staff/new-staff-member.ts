import { inject, Injectable } from '@angular/core';
import { ApiService } from '../../common/api.service';
import type { StaffListRecord } from '../../common/employees/employee-records';
import { EmployeesService } from '../../common/employees/employees.service';
import { ServerHttp } from '../../common/http/server-http';
import { idAsReceived } from '../../common/record-json';
import { isRefusal } from '../../app/core/server/send-once';

export interface NewStaffMember extends Record<string, unknown> {
  companyId: string;
  firstName: string;
  lastName: string;
}

/** What a new record needs for its pay rate. */
interface Created {
  id: string;
  rosterSectionId?: string | null;
  startDate?: string | null;
}

/** Makes a record and then its pay rate, which are two requests. */
@Injectable()
export class NewStaffMembers {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);
  private readonly employees = inject(EmployeesService);
  /** Who was there before a try that got no answer: the record may have been made all the same. */
  private known: readonly string[] | null = null;

  async create(person: NewStaffMember): Promise<Created> {
    const staff = await this.employees.getCompanyCurrentStaffList(person.companyId);
    const made = this.known && staff.find((one) => this.isMade(one, person));
    if (made) return made as StaffListRecord & Created;
    this.known = staff.map(({ id }) => id);
    try {
      const url = this.api.getUrl('hrm/employees/create');
      return (await this.http.post<Created>(url, person)).data;
    } catch (error) {
      if (isRefusal(error)) this.known = null;
      throw error;
    }
  }

  async addPayRate(created: Created, companyId: string, rate: string): Promise<void> {
    const payRate = {
      rate,
      companyId,
      rosterSectionId: idAsReceived(created, 'rosterSectionId'),
      personId: idAsReceived(created, 'id'),
      effectiveDate: created.startDate,
    };
    await this.http.post(this.api.getUrl('hrm/employees/payrate'), payRate);
  }

  private isMade(listed: StaffListRecord, { firstName, lastName }: NewStaffMember): boolean {
    const isNew = !this.known?.includes(listed.id);
    return isNew && listed.firstName === firstName && listed.lastName === lastName;
  }
}
