import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  model,
} from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { AmountField } from '../../../core/widgets/fields/amount-field';
import { selectText } from '../../../core/widgets/fields/select-text';
import { coinFault, type Deposit } from './day-cash';

export const FAULTY_AMOUNTS = { text: 'Please correct the marked amounts.' };

/** What is paid to the safe and to the bank. */
@Component({
  selector: 'deposit-fields',
  imports: [AmountField, IonInput],
  template: `
    <amount-field
      label="Cash Paid To Safe"
      [amount]="deposit().toSafe"
      [fault]="coinFault(deposit().toSafe)"
      (entered)="change({ toSafe: $event })"
    />
    <amount-field
      label="Cash Deposit To Bank"
      [amount]="deposit().toBank"
      [fault]="coinFault(deposit().toBank)"
      (entered)="change({ toBank: $event })"
    />
    @if (showsNumber()) {
      <ion-input
        #number
        fill="outline"
        labelPlacement="stacked"
        label="Deposit Number"
        [value]="deposit().number"
        (ionInput)="change({ number: $event.detail.value ?? '' })"
        (ionFocus)="selectText(number)"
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
export class DepositFields {
  readonly deposit = model.required<Deposit>();
  /** The deposit has a number, also while nothing goes to the bank. */
  readonly isNumbered = input(false, { transform: booleanAttribute });

  protected readonly showsNumber = computed(
    () => this.isNumbered() || (this.deposit().toBank ?? 0) > 0,
  );
  protected readonly coinFault = coinFault;
  protected readonly selectText = selectText;

  protected change(fields: Partial<Deposit>): void {
    this.deposit.update((deposit) => ({ ...deposit, ...fields }));
  }
}
