/*
 * Fills the Training page of the portal with a fixed list of links, which PortalLinks draws.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { PortalLinks } from './portal-links';

@Component({
  selector: 'portal-training',
  imports: [FrameTitle, IonContent, PortalLinks],
  template: `
    <ng-container *frameTitle>Training</ng-container>
    <ion-content>
      <div class="column"><portal-links [links]="links" /></div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Training {
  /**
   * The address in `to` belongs to the state `courses` of the portal; the first entry has no
   * target.
   */
  protected readonly links = [
    { title: 'Resources' },
    { title: 'My Courses', to: '#/staffportal/courses' },
  ];
}
