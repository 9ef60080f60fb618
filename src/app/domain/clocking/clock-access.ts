import { inject, Injectable } from '@angular/core';
import type { Transition } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { KioskModeService } from '../../core/session/kiosk-mode.service';
import { PersonAtTablet } from './person-at-tablet';

/** With these options the clock screen opens the clock-in's own screen: it knows that the roster allows it. */
export const ROSTER_ALLOWS = { custom: { rosterAllows: true } };

interface OtherScreen {
  state: string;
  params: { id: string };
}

/** Who may open a screen of the clock, by whatever way they come. */
@Injectable({ providedIn: 'root' })
export class ClockAccess {
  private readonly person = inject(PersonAtTablet);
  private readonly storage = inject(LocalStorageService);
  private readonly kioskTable = inject(KioskModeService);

  /** The screen that opens in its place; none where the person may go on. */
  async insteadOf(transition: Transition): Promise<OtherScreen | undefined> {
    const params = { id: transition.params()['id'] as string };
    const isLetIn = this.person.isLetIn(params.id) || (await this.isOwnPhoneOf(params.id));
    if (!isLetIn) return { state: 'pinEntry', params };

    const { custom } = transition.options() as { custom?: Partial<typeof ROSTER_ALLOWS.custom> };
    const mayOpen = transition.to().name !== 'clockInConfirmation' || custom?.rosterAllows;
    return mayOpen ? undefined : { state: 'clockIn', params };
  }

  private async isOwnPhoneOf(personId: string): Promise<boolean> {
    const { userId } = this.storage.getObject<Partial<UserInfo>>('userInfo');
    if (personId !== userId) return false;
    // A device without the table is no shared one.
    const flags = await this.kioskTable.readFlags().catch(() => null);
    return !flags?.kioskMode;
  }
}
