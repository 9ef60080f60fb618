import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { StateService } from '@uirouter/core';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { OutletChooser } from '../../../../domain/outlets/outlet-chooser';

/** Chooses the outlet whose staff are to be seen. */
@Component({
  selector: 'staff-outlets',
  imports: [OutletChooser],
  template: '<outlet-chooser (chosen)="open($event)" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffOutletsCtrl {
  private readonly outlets = inject(OutletChoice);
  private readonly states = inject(StateService);

  protected open(outletId: string): void {
    this.outlets.choose(outletId);
    void this.states.go('tab.staffList');
  }
}
