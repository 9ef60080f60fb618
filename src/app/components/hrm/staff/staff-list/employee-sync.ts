import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { RequestFailure } from '../../../../../common/http/server-http';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { isRefusal } from '../../../../core/server/refusal';
import { EmployeeService } from '../../../../domain/employees/employee.service';

/** Milliseconds in which no other sync can be started. */
const LOCKED = 300_000;
const TITLE = 'Employee Sync';

/** Has the service fetch an outlet's staff from the system that keeps them. */
@Injectable()
export class EmployeeSync {
  private readonly employees = inject(EmployeeService);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private unlocking?: ReturnType<typeof setTimeout>;

  readonly isLocked = signal(false);

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.unlocking));
  }

  /** Settles when the sync has ended, whichever way, or is not wanted. True when the staff may have changed. */
  async offer(outlet: SyncedOutlet, question: string): Promise<boolean> {
    const asked = {
      title: TITLE,
      subtitle: outlet.companyName,
      text: question,
      closesWithScreen: true,
    };
    if (!(await this.dialogs.confirm(asked, { no: 'Cancel', yes: 'Yes' }))) return false;
    const text = await this.run(outlet.id);
    this.work.say({ title: TITLE, subtitle: outlet.companyName, text });
    return true;
  }

  /** What there is to say about its end. */
  private async run(outletId: string): Promise<string> {
    this.lock();
    try {
      const { status } = await this.work.cover(
        () => this.employees.requestExternalEmployeeDataSync(outletId),
        'Syncing Employees Please wait...',
      );
      console.info(`Employee sync: status ${status}`);
      return 'The employees are up to date.';
    } catch (failure) {
      const status = failure instanceof RequestFailure ? failure.status : 0;
      console.warn(`Employee sync: status ${status}`);
      return isRefusal(failure) ? NOT_SYNCED : NOT_ANSWERED;
    }
  }

  private lock(): void {
    this.isLocked.set(true);
    clearTimeout(this.unlocking);
    this.unlocking = setTimeout(() => this.isLocked.set(false), LOCKED);
  }
}

export interface SyncedOutlet {
  id: string;
  companyName?: string;
}

const NOT_SYNCED = 'The employees could not be synced. Please try again later.';
const NOT_ANSWERED = 'The server has not said how the sync ended. It may still be running.';
