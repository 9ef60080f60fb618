import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { arrowBackOutline } from 'ionicons/icons';
import { BackButton } from '../../core/frame/back-button';
import { FrameStart, FrameTitle } from '../../core/frame/title-bar';
import { LocalizationTranslatePipe } from '../../core/vocabulary/localization-translate.pipe';
import { OutletList } from './outlet-list';

addIcons({ arrowBackOutline });

/** All that a screen shows that only chooses an outlet: `<outlet-chooser (chosen)="open($event)" />`. */
@Component({
  selector: 'outlet-chooser',
  imports: [
    FrameStart,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    LocalizationTranslatePipe,
    OutletList,
  ],
  template: `
    <ng-container *frameTitle>Select {{ 'OUTLET' | localizationTranslate }}</ng-container>
    <ion-button *frameStart (click)="back.goBack()">
      <ion-icon slot="start" name="arrow-back-outline" aria-hidden="true" />
      Back
    </ion-button>
    <ion-content>
      <div class="column">
        <outlet-list (chosen)="chosen.emit($event)" />
      </div>
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletChooser {
  readonly chosen = output<string>();
  protected readonly back = inject(BackButton);
}
