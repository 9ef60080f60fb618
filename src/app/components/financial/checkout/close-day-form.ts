import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { CurrencyLoadService } from '../../../core/format/currency-load.service';
import { NgEnter } from '../../../core/widgets/enter-key.directive';
import { AmountField } from '../../../core/widgets/fields/amount-field';
import { Cashout } from './cashout';
import { coinFault } from './day-cash';
import { DayCashLines } from './day-cash-lines';
import { DepositFields, FAULTY_AMOUNTS } from './deposit-fields';

/** The day is closed: where does its cash go? */
@Component({
  selector: 'close-day-form',
  imports: [AmountField, CurrencyPipe, DayCashLines, DepositFields, IonButton, NgEnter],
  template: `
    <day-cash-lines [cash]="cashout.cash()" />
    @let countsSafe = cashout.day()?.doSafeCount;
    @if (countsSafe) {
      <amount-field
        label="Cash In Safe"
        [amount]="cashout.safeCash()"
        [fault]="cashout.isSafeMissing() ? 'Required' : coinFault(cashout.safeCash())"
        (entered)="cashout.safeCash.set($event)"
        (ngEnter)="submit()"
      />
    }
    <deposit-fields [(deposit)]="cashout.deposit" (ngEnter)="submit()" />
    <dl>
      @if (countsSafe) {
        <dt>Total In Safe After Closing</dt>
        <dd>{{ cashout.safeBalance() | currency: undefined : symbol() }}</dd>
      }
      <dt class="result">Cash Over (Short)</dt>
      <dd class="result">{{ cashout.safeVariance() | currency: undefined : symbol() }}</dd>
    </dl>
    <ion-button (click)="submit()">Submit</ion-button>
    <ion-button fill="clear" (click)="cancelled.emit()">Cancel</ion-button>
  `,
  styleUrls: ['./amounts.css', './step.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CloseDayForm {
  private readonly work = inject(ScreenWork);

  protected readonly cashout = inject(Cashout);
  protected readonly symbol = inject(CurrencyLoadService).symbol;
  protected readonly coinFault = coinFault;

  readonly submitted = output();
  readonly cancelled = output();

  protected submit(): void {
    if (this.cashout.hasFaults()) this.work.say(FAULTY_AMOUNTS);
    else this.submitted.emit();
  }
}
