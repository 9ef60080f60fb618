/*
 * Sends a typed address to the service's resetPassword endpoint and keeps the answer for the view.
 * submit() hands the trimmed address to resetPassword(), which checks the connection before it
 * sends the PUT. An answer, even one that refuses, goes into passwordResetResult; a missing
 * connection or a thrown failure goes into an alert and leaves that signal as it was. goToLogin()
 * leads back to the sign-in screen.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { StateService } from '@uirouter/core';
import { PATIENCE, ServerHttp } from '../../../common/http/server-http';
import { Dialogs } from '../../core/dialogs/dialogs';
import { NavigationHistory } from '../../core/navigation/navigation-history';
import { connectionNeeded } from '../../core/server/connection-needed';
import { ServerService } from '../../core/server/server.service';
import { InterfaceText } from '../../core/vocabulary/interface-text.service';
import { failureText } from './failure-text';

interface PasswordResetResult {
  success?: boolean;
  message?: string | null;
}

/** Asks the service to send a link for a new password. */
@Component({
  selector: 'reset-password-screen',
  imports: [IonButton, IonContent, IonInput],
  templateUrl: './reset-password.view.html',
  styleUrls: ['./sign-in.css', './reset-password.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ResetPasswordController {
  private readonly states = inject(StateService);
  private readonly history = inject(NavigationHistory);
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);
  private readonly dialogs = inject(Dialogs);
  private asking = false;

  protected readonly captions = inject(InterfaceText).texts;
  readonly typedEmail = signal('');
  readonly email = computed(() => this.typedEmail().trim());
  readonly passwordResetResult = signal<PasswordResetResult | null>(null);

  protected submit(event: Event): void {
    event.preventDefault();
    if (this.email()) void this.resetPassword(this.email());
  }

  async resetPassword(email: string): Promise<void> {
    // The flag is set before the first await, so a second submit during a running request ends
    // here.
    if (this.asking) return;
    this.asking = true;
    const uncover = this.dialogs.showLoading();
    try {
      const problem = connectionNeeded(await this.server.checkConnection());
      if (problem) return void this.dialogs.alert(problem);
      const url = `${this.server.getServerURL()}security/resetPassword`;
      const options = { timeout: PATIENCE };
      const { data } = await this.http.put<PasswordResetResult | null>(url, { email }, options);
      // An empty body becomes {} because null stands for "not answered yet"; success and message
      // are then both undefined.
      this.passwordResetResult.set(data ?? {});
    } catch (failure) {
      void this.dialogs.alert({ title: 'Reset Password', text: failureText(failure) });
    } finally {
      uncover();
      this.asking = false;
    }
  }

  protected async goToLogin(): Promise<void> {
    // A rejected transition is swallowed, so the history is cleared in either case.
    await this.states.go('signin').catch(() => undefined);
    this.history.clear();
  }
}
