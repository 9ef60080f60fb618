/*
 * Fills the shared form for moved money with the wording and the sources of received change; the
 * form does the checks and finds its entry through the SafeStep provided here.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SafeStep } from '../safe-step';
import { MovedMoney } from './moved-money';

/** Change that comes into the safe. */
@Component({
  selector: 'safe-receive-change',
  imports: [MovedMoney],
  providers: [SafeStep],
  template: `
    <moved-money
      action="RECEIVE_CHANGE"
      caption="Please select source and enter received change amounts"
      label="Source"
      placeholder="Select source"
      missing="Please select a source for the received amounts before continuing"
      [reasons]="config.changeReceivedSources"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SafeMngmtReceiveChangeCtrl {
  /**
   * Supplies the sources of change, which are the reasons to choose from.
   */
  protected readonly config = inject(SafeStep).config;
}
