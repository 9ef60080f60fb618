import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline, locationOutline } from 'ionicons/icons';
import { FrameTitle } from '../../../core/frame/title-bar';
import { AfterEnter } from '../../../core/navigation/after-enter';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { SchedulingOutlet } from '../scheduling-outlet';

addIcons({ informationCircleOutline, locationOutline });

/** A manager of several outlets chooses whose roster to work on. */
@Component({
  selector: 'scheduling-outlets',
  imports: [FrameTitle, IonContent, IonIcon, IonItem, IonLabel, IonList],
  template: `
    <ng-container *frameTitle>Scheduling</ng-container>
    <ion-content>
      <div class="column">
        <ion-list>
          @for (outlet of companies; track outlet.id) {
            <ion-item button (click)="showManagerOutlets(outlet.id)">
              <ion-icon slot="start" name="location-outline" aria-hidden="true" />
              <ion-label>{{ outlet.companyName }}</ion-label>
            </ion-item>
          }
        </ion-list>
        @if (!companies.length) {
          <p class="empty-note">
            <ion-icon name="information-circle-outline" aria-hidden="true" />
            You have no outlet whose roster you can open
          </p>
        }
      </div>
    </ion-content>
  `,
  styleUrl: '../row-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SchedulingOutletsCtrl implements ScreenMoments {
  private readonly outlet = inject(SchedulingOutlet);
  private readonly states = inject(StateService);
  private readonly sideMenu = inject(AfterEnter);

  protected readonly companies = inject(OutletChoice).allowed();

  afterEnter(): void {
    this.sideMenu.getSideMenuConfig();
  }

  protected showManagerOutlets(outletId: string): void {
    this.outlet.choose(outletId);
    void this.states.go('tab.outletSchedule', {}, { inherit: false });
  }
}
