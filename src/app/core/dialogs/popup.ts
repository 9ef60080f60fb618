/*
 * Draws whatever the options of the injected `POPUP` contain, from the title down to a component
 * of the caller, and turns taps on its buttons into closing. The view keeps no state: it asks the
 * popup whether it is over, and the button whether it may close.
 */
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { alertCircleOutline } from 'ionicons/icons';
import { OutsideMarkup } from '../outside-markup';
import type { PopupButton } from './dialogs';
import { POPUP } from './popup-token';

@Component({
  selector: 'popup-view',
  imports: [IonButton, IonIcon, NgComponentOutlet, OutsideMarkup],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'alertdialog', '[attr.aria-label]': 'options.title || options.text' },
  template: `
    <div class="content">
      @if (options.title) {
        <h2>
          @if (options.icon) {
            <ion-icon name="alert-circle-outline" aria-hidden="true" />
          }
          {{ options.title }}
        </h2>
      }
      @if (options.subtitle) {
        <h3>{{ options.subtitle }}</h3>
      }
      @if (options.text) {
        <p class="text">{{ options.text }}</p>
      }
      @if (options.markup) {
        <outside-markup [html]="options.markup" />
      }
      @if (options.component) {
        <ng-container *ngComponentOutlet="options.component" />
      }
    </div>
    @if (buttons.length) {
      <div class="buttons" [class.stacked]="options.stacked">
        @for (button of buttons; track $index) {
          <ion-button
            [fill]="button.main ? 'solid' : 'clear'"
            [color]="button.destructive ? 'danger' : undefined"
            (click)="tap(button)"
          >
            {{ button.text }}
          </ion-button>
        }
      </div>
    }
  `,
})
export class PopupView {
  private readonly popup = inject(POPUP);
  protected readonly options = this.popup.options;
  /**
   * Only missing buttons are replaced by "OK". An empty list stays empty, and the popup then has
   * no button row at all.
   */
  protected readonly buttons = this.options.buttons ?? [{ text: 'OK', main: true }];

  constructor() {
    addIcons({ alertCircleOutline });
  }

  protected tap(button: PopupButton): void {
    // A further tap on a popup that is over must not run the button's action again.
    if (this.popup.isOver) return;
    // Only an exact `false` keeps the popup open, as when `NotePopup` demands a text. A button
    // without `tapped` gives undefined and closes; so would a handler that returns a promise,
    // which is not waited for.
    if (button.tapped?.() !== false) this.popup.close();
  }
}
