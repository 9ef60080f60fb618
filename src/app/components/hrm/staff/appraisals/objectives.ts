import { computed, signal } from '@angular/core';
import type { AppraisalObjective } from '../../../../../common/employees/appraisal-records';
import { guardFromDoubleTap } from '../../../../core/dialogs/double-tap-guard';
import { SQLDateParser } from '../../../../core/format/sql-date-parser';

type ObjectiveForm = Pick<AppraisalObjective, 'dueDate' | 'details' | 'results'>;

const EMPTY: ObjectiveForm = { dueDate: '', details: '', results: '' };

/** The objectives of an appraisal, and the form in which one is added or edited. */
export class Objectives {
  readonly list = signal<readonly AppraisalObjective[]>([]);
  readonly form = signal<ObjectiveForm>(EMPTY);
  readonly isOpen = signal(false);
  private readonly edited = signal<AppraisalObjective | null>(null);
  readonly caption = computed(() => (this.edited() ? 'Save Objective' : 'Add objective'));

  constructor(today: string) {
    this.form.set({ ...EMPTY, dueDate: today });
  }

  edit(objective: AppraisalObjective): void {
    const { dueDate, details, results } = objective;
    this.edited.set(objective);
    this.form.set({ dueDate: SQLDateParser.formatDate(dueDate), details, results });
    this.isOpen.set(true);
  }

  change(fields: Partial<ObjectiveForm>): void {
    this.form.update((form) => ({ ...form, ...fields }));
  }

  /** Opens the form, or takes what it holds: also when it was closed with entries. */
  addEditObjective(): void {
    const form = this.form();
    if (!form.details?.trim()) return this.isOpen.set(true);
    const edited = this.edited();
    this.list.update((list) =>
      edited
        ? list.map((objective) => (objective === edited ? { ...edited, ...form } : objective))
        : [...list, form],
    );
    this.empty();
    this.close();
    // Where it was closed already, a second tap would open it.
    guardFromDoubleTap();
  }

  /** The form keeps what it holds. */
  close(): void {
    this.isOpen.set(false);
  }

  deleteObjective(objective: AppraisalObjective): void {
    this.list.update((list) => list.filter((other) => other !== objective));
    if (this.edited() === objective) this.empty();
  }

  private empty(): void {
    this.edited.set(null);
    this.form.set(EMPTY);
  }
}
