/*
 * Shows a photo in a full-screen modal that is open exactly while `modalItem` holds a value. The
 * parent opens it by setting the item, and closing sets the item back to null, which a two-way
 * binding carries to the parent. There is no separate open flag that could disagree with the item.
 */
import { ChangeDetectionStrategy, Component, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { closeOutline } from 'ionicons/icons';

/** One photo over the whole screen, for as long as `modalItem` holds it. */
@Component({
  selector: 'photo-view',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonModal, IonTitle, IonToolbar],
  template: `
    <ion-modal aria-label="Photo view" [isOpen]="!!modalItem()" (willDismiss)="closePhotoModal()">
      <ng-template>
        <ion-header>
          <ion-toolbar>
            <ion-title>Photo view</ion-title>
            <ion-buttons slot="end">
              <ion-button aria-label="Close" (click)="closePhotoModal()">
                <ion-icon slot="icon-only" name="close-outline" aria-hidden="true" />
              </ion-button>
            </ion-buttons>
          </ion-toolbar>
        </ion-header>
        <ion-content>
          <img [src]="modalItem()?.imgUrl" alt="Photo" />
        </ion-content>
      </ng-template>
    </ion-modal>
  `,
  styles: `
    ion-modal {
      --width: 100%;
      --height: 100%;
      --border-radius: 0;
    }
    ion-modal::part(content) {
      animation: from-below 0.25s ease-out;
    }
    img {
      display: block;
      width: 100%;
    }
    @keyframes from-below {
      from {
        transform: translateY(100%);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhotoView {
  readonly modalItem = model.required<{ imgUrl: string } | null>();

  constructor() {
    // The close button names its icon as text, so the drawing has to be registered under that name
    // before the template needs it.
    addIcons({ closeOutline });
  }

  /**
   * Reached from the button and from `willDismiss`. The second covers a modal that closes by
   * itself, which would otherwise leave the item set and the parent believing that it is open.
   * After a tap on the button both may run; setting null again changes nothing.
   */
  protected closePhotoModal(): void {
    this.modalItem.set(null);
  }
}
