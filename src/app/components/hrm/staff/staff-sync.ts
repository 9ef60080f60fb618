import { inject, Injectable, signal } from '@angular/core';
import { forgetWithPerson } from '../../../../common/http/default-headers';
import { LatestRun } from '../../../core/async/latest-run';
import { EmployeeService } from '../../../domain/employees/employee.service';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';

/**
 * Whether the staff come from another system, such as a payroll, as the last check has told. The staff list checks it at
 * every load, and a detail that was opened without the list; the record's sections read `readOnlyEmployeeInfo`.
 */
@Injectable({ providedIn: 'root' })
export class StaffSync {
  private readonly employees = inject(EmployeeService);
  private readonly outlets = inject(OutletChoice);
  private readonly checks = new LatestRun();

  readonly externalSyncSuccessData = signal(false);
  /** What the other system knows about its people can't be changed here. */
  readonly readOnlyEmployeeInfo = this.externalSyncSuccessData.asReadonly();

  constructor() {
    forgetWithPerson(() => this.forget());
  }

  /** The outlet that is asked: the first of the person's own, whichever is current. */
  outletId(): string | undefined {
    return this.outlets.allowed()[0]?.id;
  }

  /** A check that fails leaves things as they are. */
  async check(): Promise<void> {
    const isLatest = this.checks.start();
    const outletId = this.outletId();
    if (!outletId) return this.forget();
    const reply = await this.employees.hasExternalEmployeeDataSync(outletId).catch(() => null);
    if (!reply || !isLatest()) return;
    const answer = reply.data as { success?: unknown } | null;
    this.externalSyncSuccessData.set(answer?.success === true);
  }

  forget(): void {
    this.checks.cancel();
    this.externalSyncSuccessData.set(false);
  }
}
