import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonLoading } from '@ionic/angular/ion-loading';
import { SsoService } from './components/authorization/sso.service';
import { Dialogs } from './core/dialogs/dialogs';
import { ScreenArea } from './core/navigation/screen-area';
import { StartUp } from './core/startup/start-up';

@Component({
  selector: 'quorvane-app',
  imports: [IonApp, IonLoading, ScreenArea],
  template: `
    <ion-app>
      <screen-area />
      <ion-loading [isOpen]="dialogs.loading()" [animated]="false" message="Please wait" />
    </ion-app>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class App {
  protected readonly dialogs = inject(Dialogs);

  constructor() {
    inject(SsoService).listen();
    inject(StartUp).run();
  }
}
