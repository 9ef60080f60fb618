import { inject, Injectable, Injector } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { guardFromDoubleTap } from './double-tap-guard';
import { PopupView } from './popup';

/** Puts popups on screen. Not part of the first load. */
@Injectable({ providedIn: 'root' })
export class PopupModal {
  private readonly modals = Injector.create({
    parent: inject(Injector),
    providers: [{ provide: ModalController }],
  }).get(ModalController);

  async create(injector: Injector): Promise<HTMLIonModalElement> {
    const modal = await this.modals.create({
      component: PopupView,
      cssClass: 'popup',
      backdropDismiss: false,
      canDismiss: true,
      animated: false,
      injector,
    });
    modal.addEventListener('willPresent', guardFromDoubleTap);
    void modal.onWillDismiss().then(guardFromDoubleTap);
    return modal;
  }
}
