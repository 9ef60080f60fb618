import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { OutsideMarkup } from '../markup/outside-markup';
import type { PopupButton } from './dialogs';
import { POPUP } from './popup-token';

@Component({
  selector: 'popup-view',
  imports: [IonButton, NgComponentOutlet, OutsideMarkup],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'alertdialog', '[attr.aria-label]': 'options.title || options.text' },
  template: `
    @if (options.title) {
      <h2>{{ options.title }}</h2>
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
    @if (buttons.length) {
      <div class="buttons">
        @for (button of buttons; track $index) {
          <ion-button [fill]="button.main ? 'solid' : 'clear'" (click)="tap(button)">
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
  protected readonly buttons = this.options.buttons ?? [{ text: 'OK', main: true }];

  protected tap(button: PopupButton): void {
    if (button.tapped?.() !== false) this.popup.close();
  }
}
