import { inject, Injectable, signal } from '@angular/core';
import { StateService } from '@uirouter/core';
import { Dialogs } from '../../app/core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../app/core/navigation/current-screen';
import { PassData } from '../../app/core/navigation/hand-over';
import { NavigationHistory } from '../../app/core/navigation/navigation-history';
import { Schedule } from './schedule';

/** The shift that the calendar has opened, for the screen that shows it. */
@Injectable()
export class CalendarShift {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly dialogs = inject(Dialogs);
  private readonly history = inject(NavigationHistory);
  private readonly states = inject(StateService);

  readonly id = this.here.params['id'] as string;
  /** None after a reload, or when another screen has handed something over since. */
  readonly schedule = scheduleIn(inject(PassData).getData()[0]);
  readonly sending = signal(false);

  /** Back to the calendar once it is done. */
  async change(request: () => Promise<void>, failure: string): Promise<void> {
    if (this.sending()) return;
    this.sending.set(true);
    if (this.schedule) this.schedule.isOutdated = true;
    try {
      await request();
      if (this.here.shown()) await this.history.goBack();
    } catch {
      void this.dialogs.alert({ text: failure });
    } finally {
      this.sending.set(false);
    }
  }

  openCalendar(): void {
    void this.states.go('tab.calendar', {}, { location: 'replace' });
  }
}

function scheduleIn(handedOver: unknown): Schedule | null {
  return handedOver instanceof Schedule ? handedOver : null;
}
