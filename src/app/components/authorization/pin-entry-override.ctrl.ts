import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { Dialogs } from '../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { NavigationHistory } from '../../core/navigation/navigation-history';
import { matchesCheckValue } from '../../core/session/check-value';
import { PinPad } from '../../core/session/pin-pad';
import { PersonAtTablet } from '../../domain/clocking/person-at-tablet';
import { PinTyping } from './pin-typing';
import { PinVerification } from './pin-verification';
import { TabletEntry } from './tablet-entry';

/** The manager to whom the shared tablet belongs frees somebody from the roster. */
@Component({
  selector: 'pin-entry-override-screen',
  imports: [PinPad],
  template: `
    <pin-pad
      heading="PIN Entry"
      submits
      submitsNothing
      takesText
      [passcode]="typing.passcode()"
      (digit)="typing.add($event)"
      (typed)="typing.replace($event)"
      (erase)="typing.delete()"
      (enter)="typing.submit()"
      (back)="history.goBack()"
    >
      <h1>Please Enter Manager's PIN</h1>
    </pin-pad>
  `,
  styles: `
    h1 {
      margin: 0;
      font-size: var(--text-title);
      font-weight: 650;
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PinEntryOverrideCtrl {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly person = inject(PersonAtTablet);
  private readonly pins = inject(PinVerification);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly entry = new TabletEntry();

  protected readonly history = inject(NavigationHistory);
  protected readonly typing = new PinTyping((pin) => this.goToOverride(pin), 'until submit');

  private async goToOverride(pin: string): Promise<void> {
    const manager = this.storage.getObject<Partial<UserInfo>>('userInfo').userId ?? '';
    const uncover = this.dialogs.showLoading();
    const { result, problem, sessionEnded } = await this.pins.verify(manager, pin, (typed) =>
      matchesCheckValue(typed, this.storage.get('PIN')),
    );
    if (result === 'SUCCESS' && this.here.shown()) await this.override();
    uncover();
    if (result !== 'ERROR' || !this.here.shown()) return;
    this.typing.clear();
    await this.entry.refuse(problem, sessionEnded);
  }

  private async override(): Promise<void> {
    const personId = this.person.id()!;
    this.storage.set('currentPersonId', personId);
    this.person.letIn();
    this.person.overrideBreak.set(true);
    if (await this.entry.showClockScreen) await this.entry.openClock(personId);
    else await this.entry.openHome(personId);
  }
}
