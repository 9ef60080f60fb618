/*
 * Shows a few key figures of the day, with quantity and value side by side. They come straight
 * from the summary's shared record, without a request or any calculation here, and the rows are
 * computed anew when that record changes.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { SummaryContext } from '../../summary-context';
import { figure, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';

/**
 * Both figures are optional: the cash line has no quantity, and the record may lack the others.
 */
interface Indicator {
  item: string;
  quantity?: number | null;
  value?: number | null;
}

@Component({
  selector: 'key-indicators',
  imports: [ReportPanel],
  template: `
    <report-panel
      area="kpi"
      [panel]="panel()"
      [reports]="[mainODS]"
      [columns]="columns"
      [rows]="rows"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KPIController {
  readonly panel = input.required<DashboardPanel>();

  protected readonly mainODS = inject(SummaryContext).mainODS;
  /**
   * Quantities are shown without decimals and values with two, so -2.4 reads -2.40.
   */
  protected readonly columns: ReportColumn<Indicator>[] = [
    text('Item', ({ item }) => item),
    figure('Quantity', 0, ({ quantity }) => quantity),
    figure('Value', 2, ({ value }) => value),
  ];
  protected readonly rows = computed((): Indicator[] | null => {
    const day = this.mainODS.record();
    // A missing record gives no rows, while a missing figure just leaves its cell empty: refunds
    // without data still have their line.
    return (
      day && [
        {
          item: 'Voids',
          quantity: day.modificationVoidsQuantity,
          value: day.modificationVoids,
        },
        {
          item: 'Refunds',
          quantity: day.modificationRefundsQuantity,
          value: day.modificationRefunds,
        },
        { item: 'Staff Meals', quantity: day.staffMealsQuantity, value: day.staffMealsValue },
        { item: 'Cash O/S +/-', value: day.cashVariance },
      ]
    );
  });
}
