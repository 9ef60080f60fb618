import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  output,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import type { MissingShift } from '../../../../common/hrm/end-of-night-records';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { NightShifts } from './night-shifts';

/** Who worked without being rostered. What is typed stays until the shift has been added. */
@Component({
  selector: 'missing-shift-card',
  imports: [ChoiceField, IonButton, IonInput],
  template: `
    <h2>Add a missing shift</h2>
    <choice-field
      label="Employee"
      [options]="nights.getAllEmployees()"
      text="name"
      [value]="employeeId()"
      (chosen)="employeeId.set($event)"
    />
    <ion-input
      fill="outline"
      labelPlacement="stacked"
      label="Times"
      placeholder="9:00-17:30"
      [value]="shiftText()"
      (ionInput)="shiftText.set($event.detail.value ?? '')"
    />
    <choice-field
      label="Sections"
      [options]="employee()?.allowedSections"
      text="description"
      [value]="section()?.id"
      (chosen)="sectionId.set($event)"
    />
    <ion-button fill="outline" (click)="add()">Add Shift</ion-button>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-3);
      padding: var(--space-4);
      background: var(--surface);
      border: 1px solid var(--line);
      border-radius: var(--radius);
    }
    h2 {
      margin: 0;
      font-size: var(--text-large);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MissingShiftCard {
  protected readonly nights = inject(NightShifts);

  readonly added = output<MissingShift>();
  /** What is still to be entered. */
  readonly incomplete = output<string>();

  /** Something has been entered and not been added yet. */
  readonly isBegun = computed(() => !!this.employeeId() || !!this.shiftText().trim());

  protected readonly employeeId = signal<string | null>(null);
  protected readonly shiftText = signal('');
  protected readonly sectionId = signal<string | null>(null);
  protected readonly employee = computed(() =>
    this.nights.getAllEmployees().find(({ id }) => id === this.employeeId()),
  );
  // Somebody else may not work in the section of the one before.
  protected readonly section = computed(() =>
    this.employee()?.allowedSections.find(({ id }) => id === this.sectionId()),
  );

  constructor() {
    // It opens above a long list, wherever that has been scrolled to.
    const card = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => card.scrollIntoView({ block: 'center', behavior: 'smooth' }));
  }

  protected add(): void {
    const [employee, shiftText, section] = [this.employee(), this.shiftText(), this.section()];
    if (!employee) this.incomplete.emit('You must select an employee');
    else if (!shiftText.trim()) this.incomplete.emit('You must enter a shift');
    else if (!section) this.incomplete.emit('You must choose a section');
    else this.added.emit({ employee: { id: employee.id }, shiftText, section: { id: section.id } });
  }
}
