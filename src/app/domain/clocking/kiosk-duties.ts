import { inject, Injectable } from '@angular/core';
import { Dialogs } from '../../core/dialogs/dialogs';
import { EventBus } from '../../core/event-bus';
import { ServerService } from '../../core/server/server.service';
import { ClockEvents } from './clock-events';
import { ClockingStaff } from './clocking-staff';
import { ConnectivityMonitor } from './connectivity-monitor';
import { OfflineClockInService } from './offline-clock-in.service';
import { SQLClockInService } from './sql-clock-in.service';

/** A connection below this score is too weak to work with. */
const WEAK = 20;
/** Milliseconds after which the warning goes by itself: nobody may stand there. */
const WARNING_SHOWS = 10_000;

/** What a shared tablet sees to by itself, whatever screen it shows. */
@Injectable({ providedIn: 'root' })
export class KioskDuties {
  private readonly tables = inject(SQLClockInService);
  private readonly events = inject(ClockEvents);
  private readonly staff = inject(ClockingStaff);
  private readonly clocking = inject(OfflineClockInService);
  private readonly connectivity = inject(ConnectivityMonitor);
  private readonly server = inject(ServerService);
  private readonly bus = inject(EventBus);
  private readonly dialogs = inject(Dialogs);
  private isCatchingUp = false;

  /** Each time the tablet is back in the hands of its own account. */
  start(): void {
    this.tables.createTablesForOfflineClockIn();
    void this.reloadStaff().then(() => this.events.sendWaiting(false));
    this.clocking.loadEverything().catch(() => undefined);
    this.watchNetwork();
  }

  /** For whoever comes to the clock past the lock screen: what it would have done today, without disturbing them. */
  prepare(): void {
    this.tables.createTablesForOfflineClockIn();
    void this.catchUp();
    this.clocking.loadOnceADay().catch(() => undefined);
    this.watchNetwork();
  }

  /** First sends what waits here, then reads where everybody stands. Never rejects. */
  async reloadStaff(covered = true): Promise<void> {
    await this.staff.useStored();
    // People queue at the tablet: they wait once for a service that does not answer, not twice.
    const isThere = await this.events.sendWaiting();
    const uncover = covered ? this.dialogs.showLoading() : undefined;
    const isLoaded = isThere && (await succeeds(this.staff.load()));
    uncover?.();
    if (!isLoaded) void this.warnOfWeakConnection();
  }

  /** Each screen of a visit asks for it: on a slow connection the next one would only add to the load. */
  private async catchUp(): Promise<void> {
    if (this.isCatchingUp || this.staff.isFromToday()) return;
    this.isCatchingUp = true;
    await this.reloadUnnoticed();
    this.isCatchingUp = false;
  }

  /** As `reloadStaff`, but whoever stands there goes on with what they do. */
  private async reloadUnnoticed(): Promise<void> {
    await this.staff.useStored();
    await this.events.sendWaiting(false);
    await this.staff.load().catch(() => undefined);
  }

  private watchNetwork(): void {
    this.connectivity.startWatching(
      () => {
        this.bus.emit('offlineCheck-hideBanner');
        void this.reloadUnnoticed();
      },
      () => this.bus.emit('offlineCheck-showBanner'),
    );
  }

  private async warnOfWeakConnection(): Promise<void> {
    const { connected, connectionScore } = await this.server.checkConnection();
    if (!connected || connectionScore >= WEAK) return;
    const warning = this.dialogs.open({
      title: 'Poor Connection',
      text:
        'Quorvane app detects a weak connection in your current location.\n\n' +
        'Please move to a location with stronger connection and try again.',
      buttons: [{ text: 'OK', main: true }],
    });
    setTimeout(() => warning.close(), WARNING_SHOWS);
  }
}

function succeeds(work: Promise<unknown>): Promise<boolean> {
  return work.then(
    () => true,
    () => false,
  );
}
