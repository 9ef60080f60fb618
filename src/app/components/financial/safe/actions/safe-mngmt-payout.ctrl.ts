/*
 * Fills the shared form for moved money with the wording and the categories of a payout; the form
 * does the checks and finds its entry through the SafeStep provided here.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SafeStep } from '../safe-step';
import { MovedMoney } from './moved-money';

/** Money that is paid out of the safe. */
@Component({
  selector: 'safe-payout',
  imports: [MovedMoney],
  providers: [SafeStep],
  template: `
    <moved-money
      action="SAFE_PAYOUT"
      caption="Please select type and enter payout amounts"
      label="Type"
      placeholder="Select Type"
      missing="Please select a payout type before continuing"
      [reasons]="config.payoutCategories"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SafeMngmtPayoutCtrl {
  /**
   * Supplies the payout categories, which are the reasons to choose from.
   */
  protected readonly config = inject(SafeStep).config;
}
