/*
 * Takes amount, deposit number and bag number of a deposit, and lets the step go on once they hold
 * up. The input lives in the entry of the step, whereas the fields that were left are remembered
 * by this screen alone. The checks run from mistyped to missing to unusually large, and each of
 * them can end the attempt with the input kept.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { Fault } from '../../../../core/widgets/fields/fault';
import { MISTYPED } from '../messages';
import { NextButton } from '../next-button';
import { SafeStep } from '../safe-step';

/** Above it an amount is confirmed, whatever the currency. */
const UNUSUALLY_LARGE = 10_000;

/** A deposit that is to wait in the safe for the bank. */
@Component({
  selector: 'safe-prepare-deposit',
  imports: [
    AmountField,
    Fault,
    FrameEnd,
    FrameTitle,
    IonContent,
    IonInput,
    IonTextarea,
    NextButton,
  ],
  providers: [SafeStep, ScreenWork],
  templateUrl: './safe-mngmt-prep-deposit.view.html',
  styles: `
    p {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SafeMngmtPrepDepositCtrl {
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  protected readonly step = inject(SafeStep);
  protected readonly entry = this.step.entries.SAFE_LODGEMENT;

  /** The fields that somebody has left, perhaps empty. */
  protected readonly touched = signal<readonly string[]>([]);

  protected leave(field: string): void {
    // A new array each time, since a signal tells nobody when the same one is set again. A field
    // left twice is listed twice, which does no harm to a lookup.
    this.touched.update((touched) => [...touched, field]);
  }

  protected async goToSubmission(): Promise<void> {
    const amount = this.entry.amount();
    // NaN stands for a mistyped amount and has to be caught first: it is falsy too, and would
    // otherwise be reported as a missing field.
    if (Number.isNaN(amount)) return this.work.say(MISTYPED);
    // An amount of 0 counts as missing, and so does a number made of nothing but spaces.
    if (!amount || !this.entry.depositNumber().trim() || !this.entry.bagNumber().trim()) {
      return this.work.say(REQUIRED_FIELDS);
    }
    // Exactly 10,000 passes without a question, 10,000.01 does not. Declining leaves the amount in
    // place to be corrected.
    if (amount > UNUSUALLY_LARGE && !(await this.isConfirmed(amount))) return;
    this.step.goOnAfter('action', 'SAFE_LODGEMENT');
  }

  private isConfirmed(amount: number): Promise<boolean> {
    return this.dialogs.confirm(
      {
        title: 'Confirm Amount',
        text: `The entered deposit amount (${this.step.symbol}${amount}) is unusually large.\n\nPlease confirm that your entered amount is correct.`,
        closesWithScreen: true,
      },
      { no: 'Re-enter', yes: 'Confirm' },
    );
  }
}

const REQUIRED_FIELDS = {
  icon: 'alert',
  title: 'Required Fields',
  text: 'Please complete all required fields.',
} as const;
