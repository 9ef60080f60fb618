import { inject, Injectable } from '@angular/core';
import type { PersonRecord } from '../../../../common/employees/employee-records';
import { employeeService } from '../../../../common/resources';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';

/**
 * Saves somebody's record behind the loading overlay, one save at a time; a failure is said. Provide it in the screen,
 * with `ScreenWork`:
 *
 *     if (await this.saving.save({ ...person, securityLevelId })) …
 */
@Injectable()
export class PersonSaving {
  private readonly records = inject(employeeService);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private isSaving = false;

  /** The record goes whole: what it lacks is deleted. True when it is saved and the screen is still there. */
  async save(person: PersonRecord): Promise<boolean> {
    if (this.isSaving) return false;
    this.isSaving = true;
    try {
      await this.work.cover(() => this.records.save(person));
      return !this.work.isOver;
    } catch {
      // Also to those who did not wait for it.
      void this.dialogs.alert(NOT_SAVED);
      return false;
    } finally {
      this.isSaving = false;
    }
  }
}

const NOT_SAVED = errorPopup('The changes could not be saved. Please try again.');
