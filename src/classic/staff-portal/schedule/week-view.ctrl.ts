import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { SampleMark } from '../../samples/sample-mark';

/** A picture of somebody's week. */
@Component({
  selector: 'week-view',
  imports: [FrameTitle, IonButton, IonContent, NgTemplateOutlet, SampleMark],
  template: `
    <ng-container *frameTitle>Week View</ng-container>
    <ng-template #shift>
      <div class="shift">
        <div class="day">TUE <strong>20</strong> AUG</div>
        <div>
          <h3>10:00AM to 04:00PM</h3>
          <p>Restaurant/Waiter</p>
        </div>
      </div>
    </ng-template>
    <ion-content>
      <div class="column">
        <sample-mark />
        <h2>Your Shifts</h2>
        <section class="card"><ng-container [ngTemplateOutlet]="shift" /></section>
        <section class="card"><ng-container [ngTemplateOutlet]="shift" /></section>
        <ion-button disabled>View Calendar</ion-button>
        <h2>Open Shifts</h2>
        <section class="card">
          <ng-container [ngTemplateOutlet]="shift" />
          <div>
            @for (action of ['Like', 'Comment', 'Share']; track action) {
              <ion-button disabled fill="clear">{{ action }}</ion-button>
            }
          </div>
        </section>
      </div>
    </ion-content>
  `,
  styleUrl: '../portal-page.css',
  styles: `
    .shift {
      display: flex;
      gap: var(--space-4);
      align-items: center;
    }
    .day {
      display: grid;
      justify-items: center;
      font-size: var(--text-small);
      line-height: 1.2;
    }
    .day strong {
      font-size: var(--text-large);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WeekViewCtrl {}
