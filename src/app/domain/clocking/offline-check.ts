import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { listen } from '../../core/event-bus';
import { ConnectivityMonitor } from './connectivity-monitor';
import { SQLClockInService } from './sql-clock-in.service';

/**
 * Says across the top of a screen that there is no network, and how many clock events wait on the device:
 * Stands first in the screen, which moves down for it.
 */
@Component({
  selector: 'offline-check',
  templateUrl: './offline-check.template.html',
  styleUrl: './offline-check.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OfflineCheck {
  private readonly queue = inject(SQLClockInService);

  readonly showOfflineBanner = signal(inject(ConnectivityMonitor).isOffline());
  protected readonly recordsCount = signal(0);

  constructor() {
    listen('offlineCheck-showBanner', () => this.showOfflineBanner.set(true));
    listen('offlineCheck-hideBanner', () => this.showOfflineBanner.set(false));
    listen('offlineCheck-refreshRecordsCount', () => void this.count());
    void this.count();
  }

  private async count(): Promise<void> {
    try {
      const [row] = await this.queue.getClockInEventsCount();
      this.recordsCount.set(row?.recordsCount ?? 0);
    } catch {
      // The last count stands.
    }
  }
}
