import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { StateService } from '@uirouter/core';
import { AfterEnter } from '../../../../core/navigation/after-enter';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { OutletChooser } from '../../../../domain/outlets/outlet-chooser';

/** Chooses the outlet whose staff are to be seen. */
@Component({
  selector: 'staff-outlets',
  imports: [OutletChooser],
  template: '<outlet-chooser (chosen)="open($event)" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffOutletsCtrl implements ScreenMoments {
  private readonly outlets = inject(OutletChoice);
  private readonly states = inject(StateService);
  private readonly sideMenu = inject(AfterEnter);

  afterEnter(): void {
    this.sideMenu.getSideMenuConfig();
  }

  protected open(outletId: string): void {
    this.outlets.choose(outletId);
    void this.states.go('tab.staffList');
  }
}
