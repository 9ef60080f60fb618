/*
 * Builds the addresses under `hrm/` for employees and absence requests and hands the calls to the
 * HTTP client. Loading a single employee differs from the rest: it returns a record at once that
 * fills in later, while the other methods return the reply's promise as it is, failures included.
 */
import { inject, Injectable } from '@angular/core';
import { type Reply, RequestFailure, ServerHttp } from '../../../common/http/server-http';
import { type PendingRecord, pendingRecord } from '../../core/async/pending-record';
import { ServerService } from '../../core/server/server.service';

export interface Employee {
  id?: string;
  firstName?: string | null;
  lastName?: string | null;
  avatarURL?: string | null;
  /**
   * Other fields of a reply stay readable by name, but as `unknown`, so a caller must check their
   * type first.
   */
  [field: string]: unknown;
}

/** Milliseconds: another system hands over all that it knows. */
const SYNC_PATIENCE = 300_000;

/** Employees and their absence requests, for screens that need little more than a name. */
@Injectable({ providedIn: 'root' })
export class EmployeeService {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);

  /** `$promise` resolves with the employee; after a failure the record stays empty. */
  getEmployee(personId: string): PendingRecord<Employee> {
    // A reply without data counts as an employee without fields, so readers of the record need not
    // expect null.
    const employee = this.http
      .get<Employee | null>(this.url('employees', personId))
      .then(({ data }) => data ?? {});
    // This branch only logs. `employee` itself still rejects, which is how the failure reaches
    // `$promise`.
    employee.catch((failure: RequestFailure) =>
      console.warn(`An employee could not be loaded: status ${failure.status}`),
    );
    return pendingRecord<Employee, Employee>(employee, {}, (answer) => answer);
  }

  /** The managers of an outlet. */
  getManagerEmployees(outletId: string): Promise<Reply<Employee[]>> {
    return this.http.get(this.url('employees', outletId, 'managementUsers'));
  }

  hasExternalEmployeeDataSync(outletId: string): Promise<Reply<unknown>> {
    return this.http.get(this.url('employees', 'externalSync', outletId, 'exists'));
  }

  requestExternalEmployeeDataSync(outletId: string): Promise<Reply<unknown>> {
    const url = this.url('employees', 'externalSync', outletId, 'run');
    return this.http.post(url, {}, { timeout: SYNC_PATIENCE });
  }

  getUpcomingEmployeeAbsenceRequests(personId: string): Promise<Reply<unknown[]>> {
    return this.http.get(this.url('absences', 'personRequests', personId, 'upcoming'));
  }

  getPastEmployeeAbsenceRequests(personId: string): Promise<Reply<unknown[]>> {
    return this.http.get(this.url('absences', 'personRequests', personId, 'past'));
  }

  private url(...segments: string[]): string {
    // Each segment is encoded by itself, so an id such as `a/b` becomes `a%2Fb` and stays one
    // segment. Nothing is put before `hrm/`, so the server URL has to end with a slash.
    return `${this.server.getServerURL()}hrm/${segments.map(encodeURIComponent).join('/')}`;
  }
}
