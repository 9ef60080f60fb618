/*
 * Takes the password and creates the account from the entries of all the steps. sendSignupInfo()
 * hands the whole SignUpForm to NewAccount and then opens the home tab or the creation of a PIN,
 * depending on the storage. A failure to create the account opens an alert and leaves the entries
 * in place.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { Dialogs } from '../../core/dialogs/dialogs';
import { failureText } from './failure-text';
import { NewAccount } from './new-account';
import { SignUpForm } from './sign-up-form';

@Component({
  selector: 'sign-up-login',
  imports: [IonButton, IonInput, ReactiveFormsModule],
  templateUrl: './sign-up-login.view.html',
  styleUrls: ['./sign-in.css', './sign-up-step.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignUpLogin {
  private readonly states = inject(StateService);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly account = inject(NewAccount);
  private readonly entries = inject(SignUpForm);
  private sending = false;

  protected readonly form = this.entries.login;

  async sendSignupInfo(): Promise<void> {
    // Sending ends here while an account is already being created, which keeps a double tap from
    // creating two.
    if (this.sending || this.form.invalid) return;
    this.sending = true;
    const uncover = this.dialogs.showLoading();
    try {
      await this.account.create(this.entries);
      // The account exists by now, so a rejected transition must not reach the alert that says
      // otherwise.
      await this.states
        .go(this.storage.get('PIN') ? 'tab.home' : 'createPIN')
        .catch(() => undefined);
    } catch (failure) {
      void this.dialogs.alert({ title: 'Account Not Created', text: failureText(failure) });
    } finally {
      uncover();
      this.sending = false;
    }
  }
}
