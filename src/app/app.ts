import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonLoading } from '@ionic/angular/ion-loading';
import { Dialogs } from './core/dialogs/dialogs';
import { guardFromDoubleTap } from './core/dialogs/double-tap-guard';
import { ScreenArea } from './core/navigation/screen-area';
import { StartUp } from './core/startup/start-up';

@Component({
  selector: 'quorvane-app',
  imports: [IonApp, IonLoading, ScreenArea],
  template: `
    <ion-app
      [style.pointer-events]="dialogs.opening() ? 'none' : null"
      (ionModalWillPresent)="guard()"
      (ionModalWillDismiss)="guard()"
      (ionPopoverWillPresent)="guard()"
      (ionPopoverWillDismiss)="guard()"
    >
      <screen-area />
      @defer (when dialogs.loading(); prefetch on idle) {
        <ion-loading
          [isOpen]="dialogs.loading()"
          [animated]="false"
          [message]="dialogs.loadingText()"
          (didPresent)="presented($event)"
        />
      }
    </ion-app>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class App {
  protected readonly dialogs = inject(Dialogs);
  protected readonly guard = guardFromDoubleTap;

  constructor() {
    inject(StartUp).run();
  }

  /** An overlay whose work ended while it was coming up would stay for good. */
  protected presented(event: Event): void {
    if (!this.dialogs.loading()) void (event.target as HTMLIonLoadingElement).dismiss();
  }
}
