import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../app/core/frame/title-bar';

/** Where people without a role begin: the tabs below lead on. */
@Component({
  selector: 'launch-pad',
  imports: [FrameTitle, IonContent],
  template: `
    <ng-container *frameTitle>Home</ng-container>
    <ion-content />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LaunchPadCtrl {}
