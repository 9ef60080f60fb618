import { ChangeDetectionStrategy, Component, provideZonelessChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { IonApp, IonContent, provideIonicAngular } from '@ionic/angular';

/** What any app of this framework has to load before it shows a word. */
@Component({
  selector: 'empty-app',
  imports: [IonApp, IonContent],
  template: '<ion-app><ion-content>Empty</ion-content></ion-app>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class EmptyApp {}

void bootstrapApplication(EmptyApp, {
  providers: [
    provideZonelessChangeDetection(),
    provideIonicAngular({ animated: false, mode: 'md' }),
  ],
});
