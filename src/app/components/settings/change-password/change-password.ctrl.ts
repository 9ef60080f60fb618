import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonInputPasswordToggle } from '@ionic/angular/ion-input-password-toggle';
import { StateService } from '@uirouter/core';
import { type RequestFailure, ServerHttp } from '../../../../common/http/server-http';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { FrameTitle } from '../../../core/frame/title-bar';
import { askAboutChanges } from '../../../core/navigation/form-changes';
import { connectionNeeded } from '../../../core/server/connection-needed';
import { ServerService } from '../../../core/server/server.service';
import { RememberedCredentials } from '../../../core/session/remembered-credentials';
import { NgEnter } from '../../../core/widgets/enter-key.directive';
import { Fault } from '../../../core/widgets/fields/fault';
import { MIN_LENGTH, mistakeIn, refusalMeaning } from './password-rules';

interface PasswordReply {
  success: boolean;
  /** What to show after a success; otherwise a code. */
  message?: string | null;
}

/** The signed-in person takes another password. */
@Component({
  selector: 'change-password',
  imports: [Fault, FrameTitle, IonButton, IonContent, IonInput, IonInputPasswordToggle, NgEnter],
  providers: [ScreenWork],
  templateUrl: './change-password.view.html',
  styleUrl: './change-password.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangePasswordCtrl {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);
  private readonly remembered = inject(RememberedCredentials);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);

  private readonly oldPassword = signal('');
  private readonly newPassword = signal('');
  private readonly confirmNewPassword = signal('');

  protected readonly fields = [
    { label: 'Old Password *', text: this.oldPassword, minLength: 0 },
    { label: 'New Password *', text: this.newPassword, minLength: MIN_LENGTH },
    { label: 'Confirm New Password *', text: this.confirmNewPassword, minLength: MIN_LENGTH },
  ];

  private readonly changes = askAboutChanges(() => this.fields.map(({ text }) => text()));

  protected async submit(): Promise<void> {
    // The second one of two changes would be refused, and hide that the first was made.
    if (this.dialogs.busy()) return;
    const typed = { oldPassword: this.oldPassword(), newPassword: this.newPassword() };
    const mistake = mistakeIn({ ...typed, confirmNewPassword: this.confirmNewPassword() });
    if (mistake) return this.dialogs.alert({ text: mistake });
    const reply = await this.work.cover(() => this.change(typed));
    if (!reply) return;
    if (reply.success) {
      this.remembered.forgetPassword();
      this.changes.settle();
      await this.dialogs.alert({ text: reply.message || 'Your password has been changed.' });
      if (!this.work.isOver) void this.states.go('tab.menu', {}, { location: 'replace' });
    } else {
      for (const { text } of this.fields) text.set('');
      await this.dialogs.alert({ text: refusalMeaning(reply.message) });
    }
  }

  /** Null when nothing was sent, and the person has been told why. */
  private async change(typed: {
    oldPassword: string;
    newPassword: string;
  }): Promise<PasswordReply | null> {
    const problem = connectionNeeded(await this.server.checkConnection());
    if (problem) this.work.say(problem);
    if (problem || this.work.isOver) return null;
    const url = `${this.server.getServerURL()}security/updatePassword`;
    return this.http.put<PasswordReply | null>(url, typed).then(
      ({ data }) => data ?? { success: false },
      ({ data }: RequestFailure) => ({ success: false, message: data?.message }),
    );
  }
}
