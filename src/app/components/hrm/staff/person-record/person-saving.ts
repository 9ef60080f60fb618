import { inject, Injectable } from '@angular/core';
import type { PersonRecord } from '../../../../../common/employees/employee-records';
import { employeeService } from '../../../../../common/resources';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { reasonOf } from '../../../../core/server/refusal';
import { PersonHandOver } from './person-hand-over';

/**
 * Saves somebody's record behind the loading overlay, one save at a time; a failure is said. Provide it in the screen,
 * with `ScreenWork`:
 *
 *     if (await this.saving.save({ ...person, securityLevelId })) …
 */
@Injectable()
export class PersonSaving {
  private readonly records = inject(employeeService);
  private readonly handOver = inject(PersonHandOver);
  private readonly work = inject(ScreenWork);

  /**
   * The record goes whole: what it lacks is deleted. True when it is saved and the screen is still there. `leave` opens
   * the next screen: a second tap saves nothing until that is there.
   */
  save(person: PersonRecord, leave?: () => Promise<void>): Promise<boolean> {
    return this.work.change(
      () => this.records.save(person),
      (failure) => errorPopup(reasonOf(failure, NOT_SAVED)),
      async () => {
        // A section that the browser's buttons open again would bring back what has been changed here.
        this.handOver.give(person);
        await leave?.();
      },
    );
  }
}

const NOT_SAVED = 'The changes could not be saved. Please try again.';
