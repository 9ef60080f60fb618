import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { DescribedRecord } from '../described-record';
import { type QueryValue, RequestFailure, ServerHttp } from '../http/server-http';

/** A member of staff; fields that the app does not know are kept. */
export interface EmployeeRecord {
  id: string;
  firstName: string;
  lastName: string;
  companyId: string;
  email?: string | null;
  /** "1003001" salaried, "1003002" hourly. */
  payType?: { code: string; [field: string]: unknown } | null;
  [field: string]: unknown;
}

/** The staff of the outlets. Each operation gives the records themselves. */
@Injectable({ providedIn: 'root' })
export class EmployeesService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** With the outlet, only somebody who works there is found. */
  async getEmployee(companyId: string | null, personId: string): Promise<EmployeeRecord> {
    const { data, status, statusText } = await this.http.get<EmployeeRecord | null>(
      this.url(encodeURIComponent(personId)),
      { params: { companyId } },
    );
    if (!data) throw new RequestFailure(status, statusText, null, 'The answer is empty');
    return data;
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

  private async list<T = EmployeeRecord>(
    path: string,
    params?: Record<string, QueryValue>,
  ): Promise<T[]> {
    return (await this.http.get<T[] | null>(this.url(path), { params })).data ?? [];
  }

  private url(path: string): string {
    return this.api.getUrl(`hrm/employees/${path}`);
  }
}
