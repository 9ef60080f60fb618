import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { exact, moneyFault, moneyIn, withOtherSign } from '../../format/amounts';
import { CurrencyLoadService } from '../../format/currency-load.service';
import { Fault, type FaultText } from './fault';
import { selectText } from './select-text';

/**
 * A field for money in the outlet's currency. Gives null when it is empty, and NaN for what is no amount, which it marks.
 *
 *     <amount-field label="Total" [amount]="total()" (entered)="total.set($event)" />
 */
@Component({
  selector: 'amount-field',
  imports: [Fault, IonButton, IonInput],
  template: `
    <ion-input
      #field
      fill="outline"
      labelPlacement="stacked"
      inputmode="decimal"
      [label]="label()"
      [placeholder]="placeholder()"
      [disabled]="disabled()"
      [fault]="fault() || ownFault()"
      [value]="text()"
      (ionInput)="type($event.detail.value ?? '')"
      (ionFocus)="enter(field)"
      (ionBlur)="leave()"
    >
      @if (allowNegative()) {
        <!-- A tap leaves the keyboard open. -->
        <ion-button
          slot="start"
          fill="clear"
          [attr.aria-label]="'Change the sign of ' + label()"
          [disabled]="disabled()"
          (mousedown)="$event.preventDefault()"
          (click)="changeSign(field)"
        >
          +/−
        </ion-button>
      }
      @if (!plain()) {
        <span slot="start" aria-hidden="true">{{ currency() }}</span>
      }
    </ion-input>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    ion-button {
      --padding-start: 0;
      --padding-end: 0;

      /* Ionic may have placed the currency by the time the button comes. */
      order: -1;
      width: 48px;
      height: 48px;
      margin: 0 var(--space-1) 0 calc(-1 * var(--space-3));
    }
    span {
      color: var(--ink-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AmountField {
  readonly label = input.required<string>();
  /** What the field has given, NaN too. */
  readonly amount = input.required<number | null | undefined>();
  /** Amounts below 0 count, and get a button for their sign. */
  readonly allowNegative = input(false, { transform: booleanAttribute });
  /** A number that is no money: without the currency. */
  readonly plain = input(false, { transform: booleanAttribute });
  readonly placeholder = input('');
  readonly disabled = input(false);
  readonly fault = input<FaultText>();
  /** Of the currency, where the screen has been told it. */
  readonly symbol = input<string>();
  readonly entered = output<number | null>();
  /** The field was left with a sign or a point alone, and is empty now. */
  readonly unfinished = output();

  private readonly outletCurrency = inject(CurrencyLoadService).symbol;
  protected readonly currency = computed(() => this.symbol() ?? this.outletCurrency());
  /** What is typed stays for as long as it means the amount. */
  protected readonly text = linkedSignal<number | null, string>({
    source: () => this.amount() ?? null,
    computation: (amount, before) => {
      if (!before) return textOf(amount);
      const typed = this.meaningOf(before.value);
      // Some screens hold nothing for what is no amount.
      const isHeldAsNothing =
        amount === null && Number.isNaN(typed) && !Number.isNaN(before.source);
      return Object.is(typed, amount) || isHeldAsNothing ? before.value : textOf(amount);
    },
  });
  protected readonly ownFault = computed(() => {
    const amount = this.meaningOf(this.text());
    const notOne = this.plain() ? 'Not a number' : 'Not an amount';
    // The screen knows of a text that went with an earlier field.
    if (amount === null) return Number.isNaN(this.amount()) && notOne;
    return moneyFault(this.text(), notOne) || (Number.isNaN(amount) && 'Must not be below 0');
  });

  protected type(text: string): void {
    this.text.set(text);
    this.entered.emit(this.meaningOf(text));
  }

  protected enter(field: IonInput): void {
    if (!isBegun(this.text())) void selectText(field);
  }

  protected leave(): void {
    if (!isBegun(this.text()) || !this.text().trim()) return;
    this.text.set('');
    this.unfinished.emit();
  }

  protected changeSign(field: IonInput): void {
    this.type(withOtherSign(this.text().trim()));
    if (isBegun(this.text())) void field.setFocus();
  }

  private meaningOf(text: string): number | null {
    if (isBegun(text)) return null;
    const amount = moneyIn(text);
    return amount !== null && amount < 0 && !this.allowNegative() ? NaN : amount;
  }
}

/** Nothing yet, or a sign or point that waits for its digits. */
function isBegun(text: string): boolean {
  return /^[-\u2212\u2013]?[.,]?$/.test(text.trim());
}

function textOf(amount: number | null): string {
  return amount === null || Number.isNaN(amount) ? '' : String(exact(amount));
}
