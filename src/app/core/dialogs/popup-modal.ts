/*
 * Builds the modal around a `PopupView` and hands the element to the caller, who passes an
 * injector that has to provide `POPUP`, because the view injects it.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopupView } from './popup';

/** Puts popups on screen. Not part of the first load. */
@Injectable({ providedIn: 'root' })
export class PopupModal {
  /**
   * The child injector makes a `ModalController` for this class alone.
   */
  private readonly modals = Injector.create({
    parent: inject(Injector),
    providers: [{ provide: ModalController }],
  }).get(ModalController);

  create(injector: Injector): Promise<HTMLIonModalElement> {
    return this.modals.create({
      component: PopupView,
      cssClass: 'popup',
      backdropDismiss: false,
      canDismiss: true,
      animated: false,
      injector,
    });
  }
}
