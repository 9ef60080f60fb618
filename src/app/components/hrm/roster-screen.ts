import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import { Dialogs } from '../../core/dialogs/dialogs';
import { NavigationHistory } from '../../core/navigation/navigation-history';
import { RosterWeek } from './roster-week';

const ROSTER = 'tab.outletSchedule';

/** The way back to the roster when something has been changed, also from the roster itself. */
@Injectable({ providedIn: 'root' })
export class RosterScreen {
  private readonly states = inject(StateService);
  private readonly history = inject(NavigationHistory);
  private readonly week = inject(RosterWeek);
  private readonly dialogs = inject(Dialogs);

  /** Shows the roster anew, on today unless said. No step back returns to the screen that is left, or to the old roster. */
  async open(selectedDate: string | null = null): Promise<void> {
    if (this.history.backView()?.name === ROSTER) this.history.removeBackView();
    const options = { inherit: false, reload: ROSTER, location: 'replace' } as const;
    await this.states.go(ROSTER, { selectedDate }, options).catch(() => undefined);
  }

  /**
   * After a failure, which is said, the roster shows the day as the service has it. Whoever has gone elsewhere
   * meanwhile stays there.
   */
  async openAfter(change: () => Promise<unknown>, failure: string): Promise<void> {
    const { name } = this.states.current;
    const { departures } = this.dialogs;
    const hideLoading = this.dialogs.showLoading();
    const isDone = await change().then(
      () => true,
      () => false,
    );
    hideLoading();
    // The next person has the tablet.
    if (departures !== this.dialogs.departures) return;
    if (!isDone) void this.dialogs.alert({ text: failure });
    // The roster may have been read again before the change was done.
    if (this.states.current.name !== name) return this.week.load();
    await this.open(isDone ? null : this.week.selectedDate());
  }
}
