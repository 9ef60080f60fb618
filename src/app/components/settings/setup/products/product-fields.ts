/*
 * Edits the four values of a product for the forms that add and change one. Each input reports its
 * own field to change(), which merges it into the draft and passes a new object up through the
 * model. The draft keeps the pack size as text; enteredFields makes the typed values from it when
 * a form wants to save.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { moneyFault, moneyIn } from '../../../../core/format/amounts';
import { Fault } from '../../../../core/widgets/fields/fault';
import { UnitChoice } from '../units';

export interface ProductDraft {
  description: string;
  stockCode: string;
  /** As it is typed. */
  packSize: string;
  /**
   * Null while no unit has been chosen.
   */
  unitId: string | null;
}

export const EMPTY_PRODUCT: ProductDraft = {
  description: '',
  stockCode: '',
  packSize: '',
  unitId: null,
};

/** Null while something is missing, or the pack size is no number. */
export function enteredFields({ description, stockCode, packSize, unitId }: ProductDraft) {
  const inventoryUnitPackSize = moneyIn(packSize);
  // The pack size is compared with null and NaN and not tested for truth, so a parsed 0 would
  // count as entered. Keeping the condition in a const still narrows the types: unitId is no
  // longer nullable in the result.
  const isComplete =
    description &&
    stockCode &&
    unitId &&
    inventoryUnitPackSize !== null &&
    !Number.isNaN(inventoryUnitPackSize);
  // The text packSize leaves under the service's field name as a number: '12' becomes
  // inventoryUnitPackSize 12.
  return isComplete ? { description, stockCode, unitId, inventoryUnitPackSize } : null;
}

/** What somebody sets up of a product. */
@Component({
  selector: 'product-fields',
  imports: [Fault, IonInput, UnitChoice],
  template: `
    <ion-input
      fill="outline"
      labelPlacement="stacked"
      label="Product Name (required)"
      [fault]="showsMissing() && !draft().description && 'Required'"
      [value]="draft().description"
      (ionInput)="change({ description: $event.detail.value ?? '' })"
    />
    <ion-input
      fill="outline"
      labelPlacement="stacked"
      label="Product Code (required)"
      [fault]="showsMissing() && !draft().stockCode && 'Required'"
      [value]="draft().stockCode"
      (ionInput)="change({ stockCode: $event.detail.value ?? '' })"
    />
    <ion-input
      fill="outline"
      labelPlacement="stacked"
      inputmode="decimal"
      label="Unit Pack Size (required)"
      [fault]="
        packSizeFault(draft().packSize) || (showsMissing() && !draft().packSize && 'Required')
      "
      [value]="draft().packSize"
      (ionInput)="change({ packSize: $event.detail.value ?? '' })"
    />
    <unit-choice
      [unitId]="draft().unitId"
      [showsMissing]="showsMissing()"
      (chosen)="change({ unitId: $event })"
    />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductFields {
  readonly draft = model.required<ProductDraft>();
  readonly showsMissing = input(false);
  /**
   * The template can reach class members but not imports. A badly typed size is reported at once,
   * whereas an empty one waits for showsMissing.
   */
  protected readonly packSizeFault = moneyFault;

  protected change(fields: Partial<ProductDraft>): void {
    // Merging into the current draft keeps the other fields: { stockCode: 'T1' } changes the code
    // and leaves name, size and unit alone.
    this.draft.update((draft) => ({ ...draft, ...fields }));
  }
}
