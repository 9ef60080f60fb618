import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';

export interface PortalLink {
  title: string;
  /** Such as "#/staffportal/calendar"; without one the link is disabled. */
  to?: string;
}

/** Where a page of the staff portal leads. */
@Component({
  selector: 'portal-links',
  imports: [IonItem, IonLabel, IonList],
  template: `
    <ion-list>
      @for (link of links(); track link.title) {
        <ion-item button [detail]="!!link.to" [disabled]="!link.to" [href]="link.to">
          <ion-label>{{ link.title }}</ion-label>
        </ion-item>
      }
    </ion-list>
  `,
  styleUrl: './portal-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PortalLinks {
  readonly links = input.required<readonly PortalLink[]>();
}
