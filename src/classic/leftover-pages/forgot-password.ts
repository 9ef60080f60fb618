import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';

/** What the app said before it could reset passwords. */
@Component({
  selector: 'forgot-password',
  imports: [IonContent, IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar><ion-title>Forgot Password</ion-title></ion-toolbar>
    </ion-header>
    <ion-content>
      <div class="column">
        <p>
          You forgot your password? Sorry, but we don't have any functionality to help you yet. Keep
          trying!
        </p>
        <p>There's no username/password, just click the Sign-In button back a the sign-in view.</p>
        <p>Return to <a href="#/login">Sign-In</a>.</p>
      </div>
    </ion-content>
  `,
  styles: `
    p {
      margin: 0;
    }
    a {
      display: inline-block;
      line-height: 48px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ForgotPassword {}
