/*
 * Shows a day's sales against its wages, with a row for each hour and closing rows for the whole
 * day and the overhead wages. The service provided with the component loads the day and then hands
 * out a figures object, which the report keeps as its record. Both row signals read that record,
 * and rowOf turns an hour or the day into the same cells.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { SalesDay, SalesHour } from '../../../../../common/sales/sales-day-records';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import type { DayFigures } from '../../../../domain/sales/day-figures';
import { SalesAndWagesForDate } from '../../../../domain/sales/sales-and-wages-for-date';
import { ownWord } from '../own-word';
import { panelReport } from '../panel-report';
import { figure, figureText, percent, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';

/**
 * The overhead row has just a label and wages, so the other cells are optional.
 */
interface HourRow {
  hour: string;
  ticketAverage?: number;
  transactionCount?: number;
  wages: number;
  splh?: number;
  sales?: number;
  wagePercent?: number;
  duration?: number;
}

/** The day from hour to hour. */
@Component({
  selector: 'hourly-sales-and-wages',
  imports: [ReportPanel],
  providers: [SalesAndWagesForDate],
  template: `
    <report-panel
      area="hrm"
      [panel]="panel()"
      [reports]="[figures]"
      [columns]="columns"
      [rows]="rows"
      [closing]="closing"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HourlySalesAndWagesV2Controller {
  /**
   * Comes from the component's own providers, so two such panels do not share a loaded day.
   */
  private readonly sales = inject(SalesAndWagesForDate);
  private readonly wage = ownWord('WAGE');
  private readonly wages = ownWord('WAGES');

  readonly panel = input.required<DashboardPanel>();

  protected readonly figures = panelReport('The sales and wages', async (companyId, date) => {
    const result = await this.sales.loadDataForODS(companyId, date);
    // The figures are read after the load has finished; a result other than 'loaded' leaves the
    // report without a record.
    return result === 'loaded' ? this.sales.figures() : null;
  });
  /**
   * Computed because two headings contain the corporate's own words, which follow the vocabulary.
   */
  protected readonly columns = computed((): ReportColumn<HourRow>[] => [
    text('Hour', ({ hour }) => hour),
    {
      heading: 'Tkt Avg',
      isFigure: true,
      // Sales of 100 in 8 transactions read '12.50 (8)'. The overhead row has no count and stays
      // blank.
      cell: ({ ticketAverage, transactionCount }) =>
        transactionCount === undefined
          ? ''
          : `${figureText(ticketAverage, 2)} (${figureText(transactionCount, 0)})`,
    },
    figure(this.wages(), 2, ({ wages }) => wages),
    figure('SPLH', 2, ({ splh }) => splh),
    figure('Sales', 2, ({ sales }) => sales),
    percent(`${this.wage()} %`, 0, ({ wagePercent }) => wagePercent),
    figure('Man Hours', 1, ({ duration }) => duration),
  ]);
  protected readonly rows = computed(() => {
    const figures = this.figures.record();
    // A missing record is passed on as it is, which keeps it apart from a day with an empty list
    // of hours.
    return figures && figures.hours.map((hour) => rowOf(figures, String(hour.hour), hour));
  });
  protected readonly closing = computed((): HourRow[] => {
    const figures = this.figures.record();
    if (!figures) return [];
    const wages = figures.getOverheadWages();
    // The option hides the overhead at exactly 0; an overhead of 8 is shown in spite of it.
    const hidesOverhead = wages === 0 && this.panel().options['hideOverheadLabourWhenZero'];
    const overhead = { hour: `Overhead ${this.wages()}`, wages };
    return [rowOf(figures, 'ALL', figures.day), ...(hidesOverhead ? [] : [overhead])];
  });
}

/**
 * An hour and the day go through the same getters, so the closing row is worked out from the day's
 * own data and not by adding up the hours.
 */
function rowOf(figures: DayFigures, hour: string, source: SalesDay | SalesHour): HourRow {
  return {
    hour,
    ticketAverage: figures.getTicketAverage(source),
    transactionCount: figures.getTransactionCount(source),
    wages: figures.getWages(source),
    splh: figures.getSPLH(source),
    sales: figures.getSales(source),
    wagePercent: figures.getWagePercent(source),
    duration: figures.getDuration(source),
  };
}
