import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import type { PersonRecord } from '../../../../../common/employees/employee-records';
import { Fault, type FaultText } from '../../../../core/widgets/fields/fault';
import { EditedPerson } from './edited-person';

/** The fields of the record that the app knows and that hold text. */
type TextField = keyof {
  [
    Field in keyof PersonRecord as string extends Field
      ? never
      : NonNullable<PersonRecord[Field]> extends string
        ? Field
        : never
  ]: string;
};

/**
 * A text of the record in `EditedPerson`. What breaks a rule is marked once it was typed, and saved all the same; an
 * emptied field that is required leaves the record.
 *
 *     <person-field field="address5" label="Zip Code*" required [rule]="zipCodeFault" />
 */
@Component({
  selector: 'person-field',
  imports: [Fault, IonInput],
  template: `
    <ion-input
      fill="outline"
      labelPlacement="stacked"
      autocomplete="off"
      [type]="type()"
      [label]="label()"
      [disabled]="person.isClosed(field())"
      [fault]="fault()"
      [value]="text()"
      (ionInput)="typed($event.target)"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PersonField {
  protected readonly person = inject(EditedPerson);

  readonly field = input.required<TextField>();
  readonly label = input.required<string>();
  readonly type = input<'text' | 'tel'>('text');
  readonly required = input(false, { transform: booleanAttribute });
  /** Says what is wrong with a text, if anything. */
  readonly rule = input<(text: string) => FaultText>(() => null);
  /** Vanishes as it is typed. */
  readonly without = input('');

  private readonly isEdited = signal(false);
  protected readonly text = computed(() => String(this.person.record()[this.field()] ?? ''));
  protected readonly fault = computed(() => {
    if (!this.isEdited()) return null;
    const text = this.text().trim();
    return text ? this.rule()(text) : this.required() && 'Required';
  });

  protected typed(input: HTMLIonInputElement): void {
    const typed = String(input.value ?? '');
    const text = this.without() ? typed.replaceAll(this.without(), '') : typed;
    if (text !== typed) input.value = text;
    this.isEdited.set(true);
    const isGone = this.required() && !text.trim();
    this.person.change({ [this.field()]: isGone ? undefined : text });
  }
}
