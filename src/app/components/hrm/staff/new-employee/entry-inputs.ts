/*
 * Draws the fields of an `EntryForm` and carries what people type or choose back into it. The
 * options come from the shared `EmployeeOptions` and the values stay in the form; this component
 * keeps neither.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { Fault } from '../../../../core/widgets/fields/fault';
import { EmployeeOptions } from './employee-options';
import type { EntryField, ListedOption } from './entry-field';
import type { EntryForm } from './entry-form';

/** The fields of an `EntryForm`, one below the other. */
@Component({
  selector: 'entry-inputs',
  imports: [ChoiceField, Fault, IonCheckbox, IonInput, IonTextarea],
  templateUrl: './entry-inputs.view.html',
  styles: `
    :host {
      display: contents;
    }
    ion-checkbox {
      min-height: 48px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EntryInputs {
  protected readonly options = inject(EmployeeOptions);

  readonly form = input.required<EntryForm>();
  /** Something was chosen from a list. */
  readonly chosen = output();

  protected labelOf(field: EntryField): string {
    return this.form().isMarked(field) ? `${field.label} (required)` : field.label;
  }

  protected choose(field: EntryField, id: string, sent: keyof ListedOption): void {
    const options = this.options.lists()[field.options!]!;
    // The choice arrives as text while the service may have sent a number: "12" finds the option
    // with id 12. The form gets the option itself, so the number can be sent back.
    this.form().choose(
      field,
      options.find((option) => String(option[sent]) === id)!,
      sent,
    );
    // Comes after the entry is stored, so a listener already finds the new choice in the form.
    this.chosen.emit();
  }

  protected type({ key, without }: EntryField, input: HTMLIonInputElement): void {
    const typed = String(input.value ?? '');
    const text = without ? typed.replaceAll(without, '') : typed;
    // Rewritten only if something was removed: where `without` is a double quote, A"B becomes AB
    // in the field and in the form.
    if (text !== typed) input.value = text;
    this.form().enter(key, text);
  }
}
