import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import type { CashUser } from '../../../../../common/cash/cash-session-records';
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
  protected readonly entry = this.step.entries[this.step.action];
  protected readonly screen = inject(CURRENT_SCREEN).state.name;
  protected readonly moneyText = moneyText;

  protected floatConfirmNext(): void {
    const checks = this.step.config.allFloats.map((float) => this.entry.floatCheck(float));
    if (checks.some(({ isInSafe, balance }) => isInSafe && Number.isNaN(balance))) {
      this.work.say(MISTYPED);
    } else {
      this.step.goOnAfter('floats');
    }
  }

  protected witnessConfirmNext(witness: CashUser): void {
    this.entry.witness = witness;
    this.step.open('ConfirmSummary');
  }
}
