import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { LatestRun } from '../../core/async/latest-run';
import { TableVersion } from '../../core/database/table-version.service';
import { LocalLogService } from '../../core/log/local-log.service';
import { CompanySettings } from '../../core/server/company-settings.service';
import { BodyCheckPosts } from '../../domain/haccp/body-check-posts';
import { TemperatureMeasureUnitService } from '../../domain/probes/temperature-measure-unit.service';
import { SessionSampling } from './session-sampling';

const USUAL_LOG_LEVEL = '4';

/**
 * The app-wide chores that every opening of home starts, since every signed-in road passes it.
 * None waits for another, and none disturbs the person when it fails.
 */
@Injectable({ providedIn: 'root' })
export class HomeDuties {
  private readonly storage = inject(LocalStorageService);
  private readonly settings = inject(CompanySettings);
  private readonly temperatureUnit = inject(TemperatureMeasureUnitService);
  private readonly bodyChecks = inject(BodyCheckPosts);
  private readonly sampling = inject(SessionSampling);
  private readonly tables = inject(TableVersion);
  private readonly logs = inject(LocalLogService);
  private readonly levelReads = new LatestRun();

  start(): void {
    const outletId = this.storage.get('currentCompanyId');
    if (outletId) {
      // Reading the unit mirrors it on the device.
      void this.temperatureUnit.getMeasureUnit(outletId);
      void this.mirrorLogLevel(outletId);
      this.sampling.run(outletId).catch(() => undefined);
      // Taken without a network, perhaps by somebody who does not see the list that sends them.
      void this.bodyChecks.sendOwn();
    }
    // The start has done so already; since then somebody may have cleared the device.
    this.tables.upgrade().catch((error: unknown) => console.error(error));
    const corporateId = this.storage.get('currentCorporateId');
    if (corporateId) this.logs.deleteAllOldLogs(corporateId).catch(() => undefined);
  }

  private async mirrorLogLevel(outletId: string): Promise<void> {
    const isLatest = this.levelReads.start();
    const setting = await this.settings
      .getSettingPromise(outletId, 'MANAGER_AWS_REMOTE_LOGGING_LEVEL')
      .catch(() => null);
    if (isLatest()) {
      this.storage.set('aws_logger_level', String(setting?.value ?? USUAL_LOG_LEVEL));
    }
  }
}
