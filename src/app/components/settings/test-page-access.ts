import { inject, Injectable } from '@angular/core';
import type { Transition } from '@uirouter/core';
import { ifExists } from '../../core/database/catalogue';
import { SqliteService } from '../../core/database/sqlite.service';
import { ServerService } from '../../core/server/server.service';
import { KioskMode } from '../../core/session/kiosk-mode';
import { KioskModeService } from '../../core/session/kiosk-mode.service';

/** With these options the settings page opens the test page: somebody knows the hidden way. */
export const BY_TAPS = { custom: { byTaps: true } };

/** Who may open the test page, which runs any statement on the device's database. */
@Injectable({ providedIn: 'root' })
export class TestPageAccess {
  private readonly server = inject(ServerService);
  private readonly sqlite = inject(SqliteService);
  private readonly kioskMode = inject(KioskMode);
  private readonly kioskTable = inject(KioskModeService);

  /** Outside developer mode no address leads there. */
  async admits(transition: Transition): Promise<boolean> {
    const { custom } = transition.options() as { custom?: Partial<typeof BY_TAPS.custom> };
    return (custom?.byTaps || this.server.isDeveloperMode()) && !(await this.isClosed());
  }

  /** To everybody, for as long as the device holds what the staff of a shared tablet sign with. */
  async isClosed(): Promise<boolean> {
    if (this.kioskMode.isKioskMode(this.kioskMode.km())) return true;
    try {
      return (await this.isShared()) || (await this.hasStaff());
    } catch {
      return true;
    }
  }

  /** Of a start at the page's own address, the app knows it only later. */
  private async isShared(): Promise<boolean> {
    const [table] = await this.kioskTable.checkIfKisokModeTableExist();
    return !!table && (await this.kioskTable.readFlags()).kioskMode;
  }

  private async hasStaff(): Promise<boolean> {
    const [{ if_exists }] = await ifExists(this.sqlite, 'table', 'clock_in_employee');
    if (!if_exists) return false;
    return (await this.sqlite.getItems('SELECT id FROM clock_in_employee LIMIT 1')).length > 0;
  }
}
