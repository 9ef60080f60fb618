import { inject, Injectable, signal } from '@angular/core';
import type { DescribedRecord } from '../../../../../common/described-record';
import { JobService } from '../../../../../common/employees/job.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { CompanySettings } from '../../../../core/server/company-settings.service';

const PRIMARY_DUTY = 'Primary Duty';

/** What people did in their shifts, for the outlets that tell. */
@Injectable()
export class ShiftDuties {
  private readonly settings = inject(CompanySettings);
  private readonly client = inject(JobService);
  private readonly storage = inject(LocalStorageService);

  readonly jobs = new LoadedList<DescribedRecord>();
  readonly isShown = signal(false);

  async load(companyId: string): Promise<void> {
    const setting = await this.settings
      .getSettingPromise(companyId, 'ENABLE_SHIFT_DUTY', 'SIMPLE')
      .catch(() => null);
    this.isShown.set(setting?.value === 'true');
    if (this.isShown()) await this.loadJobs();
  }

  async loadJobs(): Promise<void> {
    const corporateId = this.storage.get('currentCorporateId') ?? '';
    await this.jobs.load(corporateId, () => this.client.getJobsFull(corporateId));
  }

  /** Empty while the jobs are not known. */
  getShiftDutyDisplay(jobId: string | null | undefined): string {
    if (!jobId) return PRIMARY_DUTY;
    const jobs = this.jobs.entries();
    if (!jobs) return '';
    return jobs.find(({ id }) => id === jobId)?.description ?? PRIMARY_DUTY;
  }
}
