import { CurrencyPipe } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import type { CheckoutSession, SavedCashout } from '../../../../../common/cash/checkout-records';
import { CashoutService } from '../../../../../common/cash/cashout.service';
import { guardFromDoubleTap } from '../../../../core/dialogs/double-tap-guard';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { CurrencyLoadService } from '../../../../core/format/currency-load.service';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { stayWhile } from '../../../../core/navigation/leave-question';
import { dayCash, type Deposit, isPayable, overOrShort, savedDeposit } from '../day-cash';
import { DayCashLines } from '../day-cash-lines';
import { DepositFields, FAULTY_AMOUNTS } from '../deposit-fields';

addIcons({ checkmarkOutline });

/** How a day was closed, and what can still be corrected of it. */
@Component({
  selector: 'end-of-day',
  imports: [CurrencyPipe, DayCashLines, DepositFields, IonButton, IonIcon, IonSpinner, IonTextarea],
  templateUrl: './end-of-day.view.html',
  styleUrls: ['../amounts.css', './end-of-day.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EndOfDay {
  private readonly client = inject(CashoutService);
  private readonly work = inject(ScreenWork);

  readonly cashout = input.required<SavedCashout>();
  /** Of the whole day. */
  readonly sessions = input.required<readonly CheckoutSession[]>();
  readonly saved = output();
  readonly failed = output();
  readonly closed = output();

  protected readonly symbol = inject(CurrencyLoadService).symbol;
  protected readonly cash = computed(() =>
    dayCash(this.sessions(), this.cashout().eodSafeTransaction?.tillTopup ?? 0),
  );
  protected readonly deposit = computed(() => savedDeposit(this.cashout()));
  /** The deposit as it should have been, while it is corrected. */
  protected readonly edit = signal<Deposit | null>(null);
  protected readonly reason = signal<string | undefined>(undefined);
  protected readonly isSaving = signal(false);
  protected readonly variance = computed(() => {
    const edit = this.edit();
    // As it was stored, until an amount changes.
    const isUntouched = !edit || sameAmounts(edit, this.deposit());
    if (isUntouched) return this.cashout().eodSafeTransaction?.variance;
    return overOrShort(edit, this.cash());
  });

  constructor() {
    askAboutChanges(() => this.edit() && { ...this.edit(), reason: this.reason() }, {
      endsWithOutlet: true,
    });
    // A correction that is refused would be gone, and nobody told.
    stayWhile(this.isSaving);
  }

  protected editCashout(): void {
    this.reason.set(undefined);
    this.edit.set(this.deposit());
    guardFromDoubleTap();
  }

  protected cancelEditCashout(): void {
    this.edit.set(null);
    // "Close" comes to lie there.
    guardFromDoubleTap();
  }

  protected async saveCashoutEdit({ toSafe, toBank, number }: Deposit): Promise<void> {
    if (this.isSaving()) return;
    if (![toSafe, toBank].every(isPayable)) return this.work.say(FAULTY_AMOUNTS);
    const { id, flagged, note } = this.cashout();
    this.isSaving.set(true);
    const isTaken = await this.client
      .editCashout(id, {
        flagged,
        note,
        editReason: this.reason(),
        safeDepositCash: toSafe ?? 0,
        safeCashCount: null,
        bankDepositCash: toBank ?? 0,
        bankDepositNumber: number,
      })
      .catch(() => false);
    if (this.work.isOver) return;
    this.isSaving.set(false);
    if (isTaken) this.saved.emit();
    else this.failed.emit();
  }
}

function sameAmounts(a: Deposit, b: Deposit): boolean {
  return a.toSafe === b.toSafe && a.toBank === b.toBank;
}
