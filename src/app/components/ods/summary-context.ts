import { inject, Injectable, signal } from '@angular/core';
import { CompanyDatesService } from '../../../common/company-dates/company-dates.service';
import type { DailySummary } from '../../../common/ods/daily-summary-records';
import { DailySummaryService } from '../../../common/ods/daily-summary.service';
import { LoadedList } from '../../core/async/loaded-list';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { CompanySettings } from '../../core/server/company-settings.service';
import { OutletChoice } from '../../domain/outlets/outlet-choice';
import { DayReport } from './day-report';
import { ODSService } from './ods.service';

export interface MainODS extends DailySummary {
  /** There is no summary, or nothing was sold: the record holds nothing else. */
  invalid?: true;
}

const COGS_SETTING = 'OUTLET_DAILY_SUMMARY_USE_COGS_FOR_COST_OF_SALE';

/** The outlet and day of an open summary, and what its panels share. The screen provides it. */
@Injectable()
export class SummaryContext {
  private readonly summaries = inject(ODSService);
  private readonly client = inject(DailySummaryService);
  private readonly weeks = inject(CompanyDatesService);
  private readonly settings = inject(CompanySettings);
  private readonly params = inject(CURRENT_SCREEN).params as { companyId: string; date: string };

  readonly companyList = inject(OutletChoice).allowed();
  /** None for somebody who may work in no outlet. */
  readonly company =
    this.companyList.find(({ id }) => id === this.params.companyId) ?? this.companyList.at(0);
  /** "yyyy-MM-dd" */
  readonly date = this.params.date;

  readonly mainODS = new DayReport('The summary', () => this.loadMainODS());
  readonly postingGroupNames = signal<readonly string[]>(['PG1', 'PG2', 'PG3']);
  /** Costs are called those of goods. */
  readonly showCogs = signal(false);
  /** The days of the week. */
  readonly dates = new LoadedList<string>();

  /** Counts the loads of the summary: with each, the panels read their reports anew. */
  readonly loads = signal(0);

  get companyId(): string {
    return this.company?.id ?? '';
  }

  loadReport(): void {
    this.loads.update((count) => count + 1);
    void this.loadPostingGroups();
    void this.dates.load('', () => this.weeks.getWeekDates(this.companyId, this.date));
    this.mainODS.reload();
    void this.getSettings();
  }

  private async loadMainODS(): Promise<MainODS> {
    const { companyId, date } = this;
    await this.summaries.loadAllODS([{ id: companyId }], date, date);
    const record = this.summaries.getODS(companyId, date);
    return record?.salesGrossTotal ? record : { invalid: true };
  }

  private async loadPostingGroups(): Promise<void> {
    const names = await this.client.getPostingGroupNames(this.companyId).catch(() => null);
    if (names) this.postingGroupNames.set(names);
  }

  private async getSettings(): Promise<void> {
    const setting = await this.settings
      .getSettingPromise(this.companyId, COGS_SETTING, null, true)
      .catch(() => null);
    if (setting) this.showCogs.set(String(setting.value) === 'true');
  }
}
