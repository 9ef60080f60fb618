import { inject, Injectable } from '@angular/core';
import type { Transition } from '@uirouter/core';
import { KioskMode } from '../../core/session/kiosk-mode';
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
  private readonly kioskMode = inject(KioskMode);

  /** The screen that opens in its place; none where the person may go on. */
  async insteadOf(transition: Transition): Promise<OtherScreen | undefined> {
    const params = { id: transition.params()['id'] as string };
    const isLetIn =
      this.person.isLetIn(params.id) || (await this.kioskMode.isOwnPhoneOf(params.id));
    if (!isLetIn) return { state: 'pinEntry', params };

    const { custom } = transition.options() as { custom?: Partial<typeof ROSTER_ALLOWS.custom> };
    const mayOpen = transition.to().name !== 'clockInConfirmation' || custom?.rosterAllows;
    return mayOpen ? undefined : { state: 'clockIn', params };
  }
}
