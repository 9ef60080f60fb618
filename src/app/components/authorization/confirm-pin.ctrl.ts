import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { StateService } from '@uirouter/core';
import { PATIENCE, type RequestFailure } from '../../../common/http/server-http';
import { pinService } from '../../../common/resources';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { Dialogs } from '../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { startScreenFor } from '../../core/navigation/start-screen';
import { matchesCheckValue } from '../../core/session/check-value';
import { PinPad } from '../../core/session/pin-pad';
import { TemporaryStore } from '../../core/session/temporary-store';
import { PinTyping } from './pin-typing';

/** The server answers a command in either of two forms. */
interface CommandAnswer {
  success?: boolean;
  result?: string;
  message?: string;
}

interface SaveProblem {
  text: string;
  /** Only a new sign-in helps. */
  sessionEnded?: boolean;
}

const NO_ANSWER = 'The server could not save your PIN. Please check your connection and try again.';
const COUNTS_HERE = 'Your new PIN already works on this device.';
const GOES_ON = '"Cancel" goes on without saving it on the server.';

@Component({
  selector: 'confirm-pin-screen',
  imports: [PinPad],
  templateUrl: './pincode.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmPinCtrl {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly states = inject(StateService);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly pins = inject(pinService);
  private readonly newPin = inject(TemporaryStore).get('newPIN');
  private readonly personId = this.storage.get('currentPersonId') ?? '';
  private readonly userRoles = this.storage.getObject<Partial<UserInfo>>('userInfo').userRoles;

  protected readonly title = 'Confirm PIN';
  protected readonly typing = new PinTyping((pin) => this.confirm(pin), 0);

  protected cancel(): void {
    void this.states.go('createPIN');
  }

  private async confirm(pin: string): Promise<void> {
    if (!this.newPin || !matchesCheckValue(pin, this.newPin)) {
      await this.dialogs.alert({ title: 'Error', text: 'PIN does not match' });
      if (this.here.shown()) this.cancel();
      return;
    }
    // It counts on this device whatever the server says.
    this.storage.set('PIN', this.newPin);
    const sessionEnded = await this.saveOnServer(pin);
    if (!this.here.shown()) return;
    void this.states.go(sessionEnded ? 'signin' : startScreenFor(this.userRoles));
  }

  /** Until the server has it or the user goes on without; true when only a new sign-in helps. */
  private async saveOnServer(pin: string): Promise<boolean> {
    for (;;) {
      const problem = await this.send(pin);
      if (problem === null) return false;
      const message = { title: 'PIN Not Saved', text: `${problem.text}\n\n${COUNTS_HERE}` };
      if (problem.sessionEnded) {
        await this.dialogs.alert(message);
        return true;
      }
      const question = { ...message, text: `${message.text} ${GOES_ON}` };
      const tryAgain = await this.dialogs.confirm(question, { no: 'Cancel', yes: 'Try Again' });
      if (!tryAgain) return false;
    }
  }

  /** Why the server did not take the PIN, in its own words where it has some; null when it did. */
  private async send(pin: string): Promise<SaveProblem | null> {
    const uncover = this.dialogs.showLoading();
    try {
      const answer = await this.pins.save<CommandAnswer>(
        { personId: this.personId, pin },
        {},
        { timeout: PATIENCE },
      );
      return refuses(answer) ? { text: answer?.message || NO_ANSWER } : null;
    } catch (failure) {
      const { status, data } = failure as RequestFailure;
      return { text: data?.message || NO_ANSWER, sessionEnded: status === 401 };
    } finally {
      uncover();
    }
  }
}

function refuses(answer: CommandAnswer | null): boolean {
  return answer?.success === false || ['FAIL', 'FAILED', 'ERROR'].includes(answer?.result ?? '');
}
