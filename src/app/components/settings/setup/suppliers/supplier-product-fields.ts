import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { Fault } from '../../../../core/widgets/fields/fault';
import { UnitChoice } from '../units';

const FIELDS = [
  { name: 'caseSize', label: 'Case Size (required)' },
  { name: 'packSize', label: 'Pack Size (required)' },
  { name: 'cost', label: 'Cost (required)' },
] as const;

/** Sizes and cost as they are typed: the service decides about them. */
export interface TermsDraft {
  unitId: string;
  caseSize: string;
  packSize: string;
  cost: string;
}

export const EMPTY_TERMS: TermsDraft = { unitId: '', caseSize: '', packSize: '', cost: '' };

/** Without blanks at the ends; null while something is missing. */
export function enteredTerms({ unitId, caseSize, packSize, cost }: TermsDraft): TermsDraft | null {
  const terms = {
    unitId,
    caseSize: caseSize.trim(),
    packSize: packSize.trim(),
    cost: cost.trim(),
  };
  return Object.values(terms).every(Boolean) ? terms : null;
}

/** How a supplier sells a product. */
@Component({
  selector: 'supplier-product-fields',
  imports: [Fault, IonInput, UnitChoice],
  template: `
    <unit-choice
      [unitId]="draft().unitId"
      [showsMissing]="showsMissing()"
      (chosen)="draft.set({ ...draft(), unitId: $event })"
    />
    @for (field of fields; track field.name) {
      <ion-input
        fill="outline"
        labelPlacement="stacked"
        inputmode="decimal"
        [label]="field.label"
        [fault]="showsMissing() && !draft()[field.name].trim() && 'Required'"
        [value]="draft()[field.name]"
        (ionInput)="enter(field.name, $event.detail.value ?? '')"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupplierProductFields {
  readonly draft = model.required<TermsDraft>();
  readonly showsMissing = input(false);
  protected readonly fields = FIELDS;

  protected enter(field: (typeof FIELDS)[number]['name'], text: string): void {
    this.draft.update((draft) => ({ ...draft, [field]: text }));
  }
}
