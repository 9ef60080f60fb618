/*
 * Compares the sales of each day part with those of seven days before. Two reports load
 * separately, each giving a map from part name to amount. The rows join both maps by name, and the
 * closing row adds up each map on its own. A day that is not there yet leaves its column blank,
 * while the other one already shows.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import dayjs from 'dayjs/esm';
import { SalesReportingService } from '../../../../../common/sales/sales-reporting.service';
import { calendarDay } from '../../../../core/clock';
import { exact, totalOf } from '../../../../core/format/amounts';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { panelReport } from '../panel-report';
import { figure, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';
import { getDayPartSales } from './day-part-sales';

interface ComparedSales {
  name: string;
  /** Missing while they are not known. */
  today?: number;
  /**
   * Stays undefined, not 0, until that report has arrived, so that its cells are blank.
   */
  lastWeek?: number;
}

/** The parts of the day beside those of the same weekday one week earlier. */
@Component({
  selector: 'day-part-sales-summary',
  imports: [ReportPanel],
  template: `
    <report-panel
      area="sales"
      [panel]="panel()"
      [reports]="[today, lastWeek]"
      [columns]="columns"
      [rows]="rows"
      [closing]="closing"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DayPartSalesSummaryController {
  private readonly client = inject(SalesReportingService);

  readonly panel = input.required<DashboardPanel>();

  protected readonly today = panelReport('The sales by day part', (...day) => this.salesOf(...day));
  /**
   * Steps back on the calendar by 7 days and asks in the same way as for today, so both columns
   * follow the same net or gross choice.
   */
  protected readonly lastWeek = panelReport('The sales of last week', (companyId, date) =>
    this.salesOf(companyId, calendarDay(dayjs(date).subtract(7, 'day').toDate())),
  );
  /**
   * The variance falls back to NaN for a day that is not known, so a missing day is not counted as
   * sales of 0.
   */
  protected readonly columns: ReportColumn<ComparedSales>[] = [
    text('Day Part', ({ name }) => name),
    figure('Today', 2, ({ today }) => today),
    figure('Last Week', 2, ({ lastWeek }) => lastWeek),
    figure('Variance', 2, ({ today = NaN, lastWeek = NaN }) => exact(today - lastWeek)),
  ];
  protected readonly rows = computed((): ComparedSales[] | null => {
    const [today, lastWeek] = [this.today.record(), this.lastWeek.record()];
    // Null means that nothing is known yet; an empty list would count as a report without entries.
    if (!today && !lastWeek) return null;
    // Today's parts come first in their order, followed by those that only last week had.
    const names = new Set([...(today?.keys() ?? []), ...(lastWeek?.keys() ?? [])]);
    // Within a loaded day a missing part means 0. With only Lunch 100 today and only Dinner 80
    // last week, the variances are 100 and -80.
    return [...names].map((name) => ({
      name,
      today: today ? (today.get(name) ?? 0) : undefined,
      lastWeek: lastWeek ? (lastWeek.get(name) ?? 0) : undefined,
    }));
  });
  protected readonly closing = computed((): ComparedSales[] => {
    const [today, lastWeek] = [this.today.record(), this.lastWeek.record()];
    if (!today && !lastWeek) return [];
    return [
      {
        name: 'Total',
        today: today ? totalOf([...today.values()]) : undefined,
        lastWeek: lastWeek ? totalOf([...lastWeek.values()]) : undefined,
      },
    ];
  });

  private async salesOf(companyId: string, date: string): Promise<Map<string, number>> {
    const categories = await this.client.getDayPartData(companyId, date, { cache: true });
    // Only the boolean true selects net amounts; any other value of the option gives gross.
    return getDayPartSales(categories, this.panel().options['useNet'] === true);
  }
}
