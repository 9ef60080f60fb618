/*
 * Holds the entries of a new employee in a list of steps and decides which of them can be opened.
 * Going on validates the open step and marks it as completed, which makes the next tab visible.
 * Before a save, all steps are tested again, and then their records are merged into one employee.
 * The state is in signals, so the tabs and the forms on show follow by themselves.
 */
import { computed, signal } from '@angular/core';
import type { NewEmployee } from '../../../../../common/employees/employee-records';
import {
  bankingFields,
  emergencyFields,
  payRateFields,
  payrollFields,
  personalFields,
  type RequiredSetting,
  visaFields,
} from './entry-field';
import { EntryForm } from './entry-form';

/**
 * The position is the step's id. PAY_RATES, VISA and the order of the forms in the constructor
 * have to match it.
 */
const TABS = [
  { title: 'Personal', icon: 'information-circle-outline' },
  { title: 'Emergency', icon: 'medkit-outline' },
  { title: 'Banking', icon: 'business-outline' },
  { title: 'Payroll', icon: 'cash-outline' },
  { title: 'Pay Rates', icon: 'cash-outline' },
  { title: 'Visa', icon: 'id-card-outline' },
];
export const PAY_RATES = 4;
export const VISA = 5;

/** Somebody new in six steps. Each opens once the one before it is right; completed ones can be opened again. */
export class Wizard {
  private readonly steps: readonly EntryForm[];
  private readonly visa: EntryForm;
  private readonly completed = signal<ReadonlySet<number>>(new Set());

  readonly currentTab = signal(0);
  readonly payRates = signal<readonly EntryForm[]>([]);
  readonly isRequiredVisa = signal(true);

  /**
   * With steps 0 and 1 completed, tabs 0 to 2 are visible.
   */
  readonly tabs = computed(() =>
    TABS.map((tab, id) => ({
      ...tab,
      id,
      visible: id === 0 || this.completed().has(id - 1),
      completed: this.completed().has(id),
    })),
  );
  /** What has been entered in each form. */
  readonly entries = computed(() =>
    [...this.steps, ...this.payRates(), this.visa].map((form) => form.entries()),
  );
  readonly currentForms = computed(() => this.formsOf(this.currentTab()));

  constructor(
    today: string,
    private readonly isOn: (setting: RequiredSetting) => boolean,
  ) {
    const steps = [personalFields(today), emergencyFields, bankingFields, payrollFields];
    this.steps = steps.map((fields) => new EntryForm(fields, isOn));
    this.visa = new EntryForm(visaFields, isOn);
    // Starts with one row, so that the step has something to fill in.
    this.onPayRateSectionChange();
  }

  /** Adds an empty row. */
  onPayRateSectionChange(): void {
    this.payRates.update((rows) => [...rows, new EntryForm(payRateFields, this.isOn)]);
  }

  /** False when the open step is not right. */
  nextTab(): boolean {
    const id = this.currentTab();
    if (!this.isRight(id)) return false;
    // Makes a new set, since a signal does not notice a change inside the old one.
    this.completed.update((completed) => new Set([...completed, id]));
    this.currentTab.set(id + 1);
    return true;
  }

  /** Opens the first step that is not right: one that was completed may have been changed and left since. */
  validate(): boolean {
    const wrong = TABS.findIndex((_, id) => !this.isRight(id));
    if (wrong >= 0) this.currentTab.set(wrong);
    return wrong < 0;
  }

  employee(companyId: string): NewEmployee {
    const rates = this.payRates().map((row) => row.record());
    const visa = this.visa.record();
    // Where two steps share a key, the later one wins. The company comes after them and can't be
    // overwritten. Rows without a section are dropped.
    const entered = {
      ...Object.assign({}, ...this.steps.map((step) => step.record())),
      companyId,
      payRates: rates.filter(({ rosterSectionId }) => rosterSectionId),
    } as NewEmployee;
    // Goes by what was entered, not by isRequiredVisa.
    return Object.keys(visa).length ? { ...entered, visa } : entered;
  }

  private isRight(id: number): boolean {
    return this.formsOf(id).every((form) => form.validate());
  }

  private formsOf(id: number): readonly EntryForm[] {
    if (id === PAY_RATES) return this.payRates();
    // A visa that is not required leaves no forms to test, so the step counts as right.
    if (id === VISA) return this.isRequiredVisa() ? [this.visa] : [];
    return [this.steps[id]];
  }
}
