import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { Dialogs } from '../../core/dialogs/dialogs';
import { startScreenFor } from '../../core/navigation/start-screen';
import { matchesCheckValue } from '../../core/session/check-value';
import { PinPad } from '../../core/session/pin-pad';
import { PinTyping } from './pin-typing';

@Component({
  selector: 'enter-pin-screen',
  imports: [PinPad],
  templateUrl: './pincode.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EnterPinCtrl {
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly storage = inject(LocalStorageService);
  private readonly checkValue = this.storage.get('PIN');
  private readonly userRoles = this.storage.getObject<Partial<UserInfo>>('userInfo').userRoles;

  protected readonly title = 'Enter PIN';
  protected readonly typing = new PinTyping((pin) => this.check(pin), 300);

  protected cancel(): void {
    void this.states.go('signin');
  }

  private async check(pin: string): Promise<void> {
    if (matchesCheckValue(pin, this.checkValue)) {
      void this.states.go(startScreenFor(this.userRoles));
      return;
    }
    await this.dialogs.alert({ title: 'Wrong PIN', text: 'Please Try Again' });
    this.typing.clear();
  }
}
