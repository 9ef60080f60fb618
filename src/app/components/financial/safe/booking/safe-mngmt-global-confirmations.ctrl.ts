/*
 * Checks the drawer floats and takes the witness for the action that is about to be booked. Both
 * are kept in the entry of that action, so that the later steps find them there. Confirmed floats
 * let the step go on by its own rules, while a confirmed witness leads straight to the summary.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import type { CashUser } from '../../../../../common/cash/cash-session-records';
import type { DrawerFloat } from '../../../../../common/cash/safe-records';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { PersonConfirmation } from '../../person-confirmation';
import { LodgementChecks } from '../lodgement-checks';
import { MISTYPED } from '../messages';
import { NextButton } from '../next-button';
import { SafeStep } from '../safe-step';
import { moneyText } from '../texts';

/** Before an action is booked: which drawer floats and deposits are in the safe, and who has seen it. */
@Component({
  selector: 'safe-confirmations',
  imports: [
    AmountField,
    FrameEnd,
    FrameTitle,
    IonCheckbox,
    IonContent,
    LodgementChecks,
    PersonConfirmation,
    NextButton,
  ],
  providers: [SafeStep, ScreenWork],
  templateUrl: './safe-mngmt-global-confirmations.view.html',
  styleUrls: ['../checks.css', './safe-mngmt-global-confirmations.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SafeMngmtGlobalConfirmations {
  private readonly work = inject(ScreenWork);
  protected readonly step = inject(SafeStep);
  /**
   * Chosen once, by the action that the step has when the screen is created.
   */
  protected readonly entry = this.step.entries[this.step.action];
  protected readonly screen = inject(CURRENT_SCREEN).state.name;
  protected readonly moneyText = moneyText;

  /** One that came without a balance may stay so. */
  protected isEmptied(float: DrawerFloat): boolean {
    // A float that came with a balance of 100 and whose field was cleared is emptied: its balance
    // is null now. One without a last balance is not, and neither is one that is not in the safe.
    const { isInSafe, balance } = this.entry.floatCheck(float);
    return isInSafe && balance === null && typeof float.lastBalance === 'number';
  }

  protected floatConfirmNext(): void {
    // Floats that are not in the safe are passed over, whatever stands in their field. For the
    // others a mistyped balance, which is NaN, weighs as much as an emptied one.
    const isWrong = (float: DrawerFloat) => {
      const { isInSafe, balance } = this.entry.floatCheck(float);
      return isInSafe && (Number.isNaN(balance) || this.isEmptied(float));
    };
    // One wrong float is enough to hold back all of them.
    if (this.step.config.allFloats.some(isWrong)) {
      this.work.say(MISTYPED);
    } else {
      this.step.goOnAfter('floats');
    }
  }

  protected witnessConfirmNext(witness: CashUser): void {
    // Stored before the summary opens, so that it is there when the next screen reads the entry.
    this.entry.witness = witness;
    this.step.open('ConfirmSummary');
  }
}
