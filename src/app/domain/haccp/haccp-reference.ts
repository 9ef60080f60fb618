import { inject, Injectable } from '@angular/core';
import type { TemperatureLimit } from '../../../common/haccp/haccp-records';
import { HaccpV2Service } from '../../../common/haccp/haccp-v2.service';
import type { ComplianceAction } from './haccp-tables';
import { HACCPService } from './haccp.service';

/**
 * Renews what the device knows of the corporate's temperature limits and of what to do outside them: the checks of
 * food, equipment, people and deliveries judge by it, offline too. An empty list replaces the known one; an answer
 * without a list and a failure, which rejects, leave it as it was.
 */
@Injectable({ providedIn: 'root' })
export class HaccpReference {
  private readonly client = inject(HaccpV2Service);
  private readonly store = inject(HACCPService);

  /** Gives the corporate's limits; null when the answer had no list. An empty one can leave the known limits, too. */
  async downloadTempLimits({ keepWhenEmpty = false } = {}): Promise<TemperatureLimit[] | null> {
    const limits = await this.client.getTempLimits();
    // "Clear Local Data" removes the tables while the app runs.
    await this.store.createTempLimitsTable();
    if (limits && (limits.length || !keepWhenEmpty)) await this.store.replaceTempLimits(limits);
    return limits;
  }

  /** The same for corrective actions, and those for readings within the limits. */
  async downloadComplianceActions({ keepWhenEmpty = false } = {}): Promise<
    ComplianceAction[] | null
  > {
    const actions = await this.client.getComplianceActions();
    await this.store.createComplianceActionTable();
    if (!actions) return null;
    if (actions.length || !keepWhenEmpty) await this.store.replaceComplianceActions(actions);
    return this.store.getAllComplianceActions();
  }
}
