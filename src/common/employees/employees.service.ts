import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { DescribedRecord } from '../described-record';
import { AccountHeaders } from '../http/account-headers';
import { type QueryValue, ServerHttp } from '../http/server-http';
import { TargetResource } from '../permissions/target-resource';
import type {
  CodedOption,
  EmployeeRecord,
  EmploymentOption,
  NewEmployee,
  OutletUser,
  PersonRecord,
  StaffListRecord,
  TerminationRequest,
} from './employee-records';

/**
 * The staff of the outlets, and what is chosen about them. Each operation gives the records themselves. Jobs and
 * departments have clients of their own.
 */
@Injectable({ providedIn: 'root' })
export class EmployeesService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);
  private readonly account = inject(AccountHeaders);

  /** Everything that is kept about somebody, for their managers; null when the answer is empty. */
  async getPerson(personId: string): Promise<PersonRecord | null> {
    const options = { params: { personId }, headers: this.account.get() };
    return (await this.http.get<PersonRecord | null>(this.url('person'), options)).data;
  }

  /** With the outlet, only somebody who works there is found. */
  async getEmployee(companyId: string | null, personId: string): Promise<EmployeeRecord> {
    return this.http.getRecord<EmployeeRecord>(this.url(encodeURIComponent(personId)), {
      params: { companyId },
    });
  }

  /** Those who belong to the outlet, and those whom others have lent to it. */
  getCompanyCurrentStaffList(companyId: string): Promise<StaffListRecord[]> {
    return this.list(`${encodeURIComponent(companyId)}/currentStaffList`);
  }

  /** Those who belong to the outlet; in brief they have only their names, outlet and email. */
  getCompanyCurrentStaffListV2(
    companyId: string,
    managersOnly: boolean,
    brief: boolean,
  ): Promise<EmployeeRecord[]> {
    return this.list(`${encodeURIComponent(companyId)}/currentStaff`, { managersOnly, brief });
  }

  /** Those who belong to other outlets and help out in this one. */
  getCompanyLoanedInStaffList(companyId: string): Promise<EmployeeRecord[]> {
    return this.list(`${encodeURIComponent(companyId)}/loanedInStaff`);
  }

  /** The parts into which the outlet's roster is divided. */
  getRosterSectionsCM(companyId: string): Promise<DescribedRecord[]> {
    return this.list(`${encodeURIComponent(companyId)}/rosterSections`);
  }

  getRosterBreakRules(companyId: string): Promise<DescribedRecord[]> {
    return this.list(`${encodeURIComponent(companyId)}/rosterBreakRules`);
  }

  getTitles(): Promise<CodedOption[]> {
    return this.list('options/titles');
  }

  getGenders(): Promise<CodedOption[]> {
    return this.list('options/genders');
  }

  getEmploymentTypes(): Promise<EmploymentOption[]> {
    return this.list('options/employmentTypes');
  }

  /** Such as on probation. */
  getStatuses(): Promise<CodedOption[]> {
    return this.list('options/statuses');
  }

  getPayTypes(): Promise<EmploymentOption[]> {
    return this.list('options/payTypes');
  }

  getPayMethods(): Promise<EmploymentOption[]> {
    return this.list('options/payMethods');
  }

  getPayFrequencies(): Promise<EmploymentOption[]> {
    return this.list('options/payFrequencies');
  }

  /** Those who belong to the outlet, with their accounts, for who administers it. One that is saved twice is stored twice. */
  getCompanyEmployeesResource(companyId: string): TargetResource<OutletUser, 'employeeId'> {
    return new TargetResource(this.http, this.url(`${encodeURIComponent(companyId)}/users`));
  }

  /** One that is sent twice is stored twice. */
  async createEmployee(employee: NewEmployee): Promise<void> {
    await this.http.post(this.api.getUrl('hrm/employees'), employee);
  }

  /** Stores when and why somebody leaves; the person's record stays until it is deleted. */
  async terminateEmployee(personId: string, termination: TerminationRequest): Promise<void> {
    await this.http.post(this.url(`${encodeURIComponent(personId)}/termination`), termination);
  }

  private list<T>(path: string, params?: Record<string, QueryValue>): Promise<T[]> {
    return this.http.getList(this.url(path), { params });
  }

  private url(path: string): string {
    return this.api.getUrl(`hrm/employees/${path}`);
  }
}
