import { inject, Injectable, signal } from '@angular/core';
import type { PersonRecord } from '../../../../../common/employees/employee-records';
import { fullName } from '../../../../core/format/full-name';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { NavigationHistory } from '../../../../core/navigation/navigation-history';
import { PersonHandOver } from './person-hand-over';
import { PersonSaving } from './person-saving';
import { StaffSync } from '../staff-sync';

/** The PIN and the emergency contact: another system that keeps the staff leaves them to this one. */
const ALWAYS_OPEN = /^(pin$|kin)/;

/**
 * The record of the person handed over, as a section's screen has it by now. `<person-field>` edits it. Provide it in the
 * screen with `PersonSaving` and `ScreenWork`, and give the state `redirectTo: onlyWithPerson`.
 *
 *     protected readonly person = inject(EditedPerson);
 *     this.person.change({ pin: '0007' });
 *     this.person.saveAndGoBack();
 */
@Injectable()
export class EditedPerson {
  private readonly saving = inject(PersonSaving);
  private readonly history = inject(NavigationHistory);
  private readonly sync = inject(StaffSync);

  private readonly handOver = inject(PersonHandOver);

  readonly record = signal<PersonRecord>(this.handOver.take() ?? NOBODY);
  private readonly stored = this.handOver.stored ?? NOBODY;
  readonly fullName = fullName(this.stored);

  constructor() {
    askAboutChanges(() => this.record(), { goesAlong: (to) => to === ADD_PAY_RATE }).settle(
      this.stored,
    );
  }

  isClosed(field: string): boolean {
    return this.sync.readOnlyEmployeeInfo() && !ALWAYS_OPEN.test(field);
  }

  /** A field that becomes undefined is left out of the record that is saved. */
  change(fields: Partial<PersonRecord>): void {
    this.record.update((record) => ({ ...record, ...fields }));
  }

  /** What was typed so far goes along, and comes back. */
  giveAlong(): void {
    this.handOver.give(this.record(), this.stored);
  }

  /** Back to the detail, which reads the record anew. After a failure the screen stays as it is. */
  async saveAndGoBack(): Promise<void> {
    const record = this.record();
    if (record.id) await this.saving.save(record, () => this.history.goBack());
  }
}

const ADD_PAY_RATE = 'tab.addPayRate';
const NOBODY: PersonRecord = { id: '', firstName: '', lastName: '', companyId: '' };
