import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { moneyFault, withPoint } from '../../../../core/format/amounts';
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

/** Null while something is missing, or could be either of two numbers. */
export function enteredTerms({ unitId, caseSize, packSize, cost }: TermsDraft): TermsDraft | null {
  if ([caseSize, packSize, cost].some((text) => moneyFault(text, ''))) return null;
  const terms = {
    unitId,
    caseSize: withPoint(caseSize),
    packSize: withPoint(packSize),
    cost: withPoint(cost),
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
        [fault]="faultOf(draft()[field.name])"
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

  protected faultOf(text: string): string | false {
    if (!text.trim()) return this.showsMissing() && 'Required';
    // Whether a text will do is for the service to say, but it cannot ask which number "1,250" is.
    return moneyFault(text, '');
  }

  protected enter(field: (typeof FIELDS)[number]['name'], text: string): void {
    this.draft.update((draft) => ({ ...draft, [field]: text }));
  }
}
