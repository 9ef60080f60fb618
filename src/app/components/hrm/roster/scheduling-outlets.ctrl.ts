/*
 * Shows the outlets as a list and opens the roster of the one that is tapped. The choice is handed
 * over through the shared SchedulingOutlet, not through the address.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import { FrameTitle } from '../../../core/frame/title-bar';
import { OutletList } from '../../../domain/outlets/outlet-list';
import { SchedulingOutlet } from '../scheduling-outlet';

/** A manager of several outlets chooses whose roster to work on. */
@Component({
  selector: 'scheduling-outlets',
  imports: [FrameTitle, IonContent, OutletList],
  template: `
    <ng-container *frameTitle>Scheduling</ng-container>
    <ion-content>
      <div class="column">
        <outlet-list (chosen)="showManagerOutlets($event)" />
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SchedulingOutletsCtrl {
  private readonly outlet = inject(SchedulingOutlet);
  private readonly states = inject(StateService);

  protected showManagerOutlets(outletId: string): void {
    // Has to come before the navigation, because the roster's state is guarded by onlyWithOutlet
    // and works on the chosen outlet.
    this.outlet.choose(outletId);
    // No parameters are passed, and inherit: false keeps those of the present state from being
    // carried over. Going by name also avoids the redirect that shares the roster's address.
    void this.states.go('tab.outletSchedule', {}, { inherit: false });
  }
}
