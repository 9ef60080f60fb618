import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { RemoteDeviceService } from '../../core/device/remote-device.service';
import { Dialogs } from '../../core/dialogs/dialogs';
import { NavigationService } from '../../core/menu/navigation.service';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { NavigationHistory } from '../../core/navigation/navigation-history';
import { PinPad } from '../../core/session/pin-pad';
import { PersonAtTablet } from '../../domain/clocking/person-at-tablet';
import { PinTyping } from './pin-typing';
import { type PinResult, PinVerification } from './pin-verification';
import { TabletEntry } from './tablet-entry';

/** One of the staff shows with a PIN who they are, and works with the shared tablet from then on. */
@Component({
  selector: 'pin-entry-screen',
  imports: [PinPad],
  template: `
    <pin-pad
      heading="PIN Entry"
      submits
      [passcode]="typing.passcode()"
      (digit)="typing.add($event)"
      (erase)="typing.delete()"
      (enter)="typing.submit()"
      (back)="goBack()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PinEntryCtrl {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly personId = this.here.params['id'] as string;
  private readonly person = inject(PersonAtTablet);
  private readonly pins = inject(PinVerification);
  private readonly storage = inject(LocalStorageService);
  private readonly device = inject(RemoteDeviceService);
  private readonly navigation = inject(NavigationService);
  private readonly dialogs = inject(Dialogs);
  private readonly history = inject(NavigationHistory);
  private readonly states = inject(StateService);
  private readonly entry = new TabletEntry();

  protected readonly typing = new PinTyping((pin) => this.getPasscode(pin), 'until submit');

  constructor() {
    this.person.comes(this.personId);
  }

  /** After a reload there is no screen to go back to. */
  protected goBack(): void {
    if (this.history.backView()) void this.history.goBack();
    else void this.states.go('lockScreen', {}, { location: 'replace' });
  }

  private async getPasscode(pin: string): Promise<void> {
    const uncover = this.dialogs.showLoading();
    const answer = await this.pins.verify(this.personId, pin, (typed) => this.person.hasPin(typed));
    const { result, payload, problem, sessionEnded } = answer;
    if (result === 'SUCCESS' && this.here.shown()) await this.enter(answer);
    uncover();
    if (result !== 'ERROR' || !this.here.shown()) return;
    this.typing.clear();
    await this.entry.refuse(problem || payload, sessionEnded);
  }

  private async enter({ isFromDevice }: PinResult): Promise<void> {
    this.person.letIn();
    this.storage.set('currentPersonId', this.personId);
    this.device.verifyRegisterRemoteDevice().catch(() => undefined);
    this.navigation.clearIfNotMine();
    if (!(await this.entry.showClockScreen)) return this.entry.openHome(this.personId);
    // People clock without a token too, and wait once for a service that does not answer, not twice.
    const token = this.entry.requestToken(this.personId);
    if (!isFromDevice) await token;
    await this.entry.openClock(this.personId);
  }
}
