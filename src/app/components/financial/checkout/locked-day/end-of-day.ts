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
import { inTime } from '../../../../core/async/in-time';
import type { PopupOptions } from '../../../../core/dialogs/dialogs';
import { guardFromDoubleTap } from '../../../../core/dialogs/double-tap-guard';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { CurrencyLoadService } from '../../../../core/format/currency-load.service';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { stayWhile } from '../../../../core/navigation/leave-question';
import { ChosenDay } from '../chosen-day';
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
  private readonly day = inject(ChosenDay);

  readonly cashout = input.required<SavedCashout>();
  /** Of the whole day. */
  readonly sessions = input.required<readonly CheckoutSession[]>();
  readonly saved = output();
  readonly failed = output();
  readonly closed = output();
  /** The day's cash-outs, after somebody else has corrected this one. */
  readonly overtaken = output<readonly SavedCashout[]>();

  protected readonly symbol = inject(CurrencyLoadService).symbol;
  protected readonly cash = computed(() =>
    dayCash(this.sessions(), this.cashout().eodSafeTransaction?.tillTopup ?? 0),
  );
  protected readonly deposit = computed(() => savedDeposit(this.cashout()));
  /** The deposit as it should have been, while it is corrected. */
  protected readonly edit = signal<Deposit | null>(null);
  protected readonly reason = signal<string | undefined>(undefined);
  protected readonly isSaving = signal(false);
  /** A correction was sent, perhaps without an answer. */
  private isSent = false;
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
    const others = this.isSent ? null : await this.readOthers();
    if (this.work.isOver) return;
    if (others) {
      this.isSaving.set(false);
      this.overtaken.emit(others);
      return this.work.say(CORRECTED_MEANWHILE);
    }
    this.isSent = true;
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

  /** Null also when the service does not tell in time. */
  private async readOthers(): Promise<readonly SavedCashout[] | null> {
    const request = this.client.getCashouts(this.day.companyId, this.day.businessDate()!);
    const cashouts = await inTime(request).catch(() => null);
    const now = cashouts?.find(({ id }) => id === this.cashout().id);
    if (!now) return null;
    const [before, after] = [this.deposit(), savedDeposit(now)];
    return sameAmounts(before, after) && before.number === after.number ? null : cashouts;
  }
}

const CORRECTED_MEANWHILE: PopupOptions = {
  icon: 'alert',
  title: 'Already Corrected',
  text: 'This day has been corrected meanwhile. Nothing was saved, and what you entered is still here. "Cancel" shows the new figures, "Save Changes" replaces them.',
};

function sameAmounts(a: Deposit, b: Deposit): boolean {
  return a.toSafe === b.toSafe && a.toBank === b.toBank;
}
