import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AfterEnter } from '../../../../core/navigation/after-enter';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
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
export class SafeMngmtReceiveChangeCtrl implements ScreenMoments {
  private readonly sideMenu = inject(AfterEnter);
  protected readonly config = inject(SafeStep).config;

  afterEnter(): void {
    this.sideMenu.getSideMenuConfig();
  }
}
