import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { StateService } from '@uirouter/core';
import { makeCheckValue } from '../../core/session/check-value';
import { PinPad } from '../../core/session/pin-pad';
import { TemporaryStore } from '../../core/session/temporary-store';
import { PinTyping } from './pin-typing';

@Component({
  selector: 'create-pin-screen',
  imports: [PinPad],
  templateUrl: './pincode.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CreatePinCtrl {
  private readonly states = inject(StateService);
  private readonly temporary = inject(TemporaryStore);

  protected readonly title = 'Create PIN';
  protected readonly typing = new PinTyping((pin) => this.confirm(pin), 300);

  protected cancel(): void {
    void this.states.go('signin');
  }

  private confirm(pin: string): void {
    this.temporary.set('newPIN', makeCheckValue(pin));
    void this.states.go('confirmPIN');
  }
}
