import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { EditedPerson } from '../person-record/edited-person';
import { AMERICAN_STATES } from './american-states';

/** The state of an address. One that is none of the American ones stays in the record until another is chosen. */
@Component({
  selector: 'state-field',
  imports: [ChoiceField],
  template: `
    <choice-field
      text="name"
      [label]="label()"
      [options]="options()"
      [value]="person.record()[field()]"
      [fault]="isEmptied() && 'Required'"
      [disabled]="person.isClosed(field())"
      (chosen)="chosen($event)"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StateField {
  protected readonly person = inject(EditedPerson);

  readonly field = input.required<'address4' | 'kinAddress4'>();
  readonly label = input.required<string>();
  /** What the list says for none. */
  readonly none = input.required<string>();

  protected readonly options = computed(() => [{ id: '', name: this.none() }, ...AMERICAN_STATES]);
  protected readonly isEmptied = signal(false);

  protected chosen(id: string): void {
    this.isEmptied.set(!id);
    this.person.change({ [this.field()]: id || undefined });
  }
}
