/*
 * Shows a table with one line per hour and one column for each of up to four categories. The
 * options of the panel choose the categories to ask for and whether the cells hold quantities, net
 * sales or gross sales. One report feeds everything: the category list taken from it sets the
 * order of the columns, of the values in each row and of the totals.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { SoldHour } from '../../../../../common/sales/sales-report-records';
import { SalesReportingService } from '../../../../../common/sales/sales-reporting.service';
import { totalOf } from '../../../../core/format/amounts';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { panelReport } from '../panel-report';
import { figure, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';

interface CategoryRow {
  /**
   * Text for display, such as "14:00", or "Total" in the closing row.
   */
  hour: string;
  /** In the order of the categories. */
  values: number[];
}

/** What was sold of some categories from hour to hour, in money or in pieces. */
@Component({
  selector: 'hourly-category-sales-breakdown',
  imports: [ReportPanel],
  template: `
    <report-panel
      area="sales"
      [panel]="panel()"
      [reports]="[hourlyCategorySales]"
      [columns]="columns"
      [rows]="rows"
      [closing]="closing"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HourlyCategorySalesBreakdownController {
  private readonly client = inject(SalesReportingService);

  readonly panel = input.required<DashboardPanel>();

  protected readonly hourlyCategorySales = panelReport('The sales by hour', (companyId, date) => {
    const { categoryIds } = this.panel().options;
    // The option holds ids parted by commas: "3,7" asks for 3 and 7. Without it the list sent is
    // empty.
    const ids = categoryIds ? String(categoryIds).split(',') : [];
    return this.client.getHourlyCategorySales(companyId, date, ids);
  });
  /**
   * Headings, values and totals all go by position in this list, so they must all use it with the
   * same limit.
   */
  private readonly categories = computed(
    () => this.hourlyCategorySales.record()?.categories?.slice(0, 4) ?? [],
  );
  protected readonly columns = computed((): ReportColumn<CategoryRow>[] => {
    // Pieces show as whole numbers, money with two decimals.
    const decimals = this.panel().options['useQuantity'] ? 0 : 2;
    return [
      text('Hour', ({ hour }) => hour),
      ...this.categories().map(({ description }, place) =>
        figure<CategoryRow>(description ?? '', decimals, ({ values }) => values[place]),
      ),
    ];
  });
  /**
   * Stays without a value until the report is there; a report without hours gives an empty list,
   * which the panel can tell apart.
   */
  protected readonly rows = computed(() => {
    const sales = this.hourlyCategorySales.record();
    // Only a missing hour is blank: the loose comparison with null lets hour 0 through as "0:00".
    return (
      sales &&
      (sales.hours ?? []).map((hour): CategoryRow => ({
        hour: hour.hour == null ? '' : `${hour.hour}:00`,
        values: this.categories().map(({ id }) => this.valueOf(hour, id)),
      }))
    );
  });
  protected readonly closing = computed((): CategoryRow[] => {
    const rows = this.rows();
    if (!rows) return [];
    // Adds up the values in the rows, so the totals cover just the hours and categories on show.
    const totals = this.categories().map((_, place) =>
      totalOf(rows.map((row) => row.values[place])),
    );
    return [{ hour: 'Total', values: totals }];
  });

  private valueOf({ hourlySales }: SoldHour, id: string): number {
    const { useQuantity, useNet } = this.panel().options;
    // A category without an entry in this hour counts as 0, which keeps the later values in their
    // columns.
    const sales = hourlySales?.find(({ categoryId }) => categoryId === id);
    // Quantity takes precedence: when it is chosen, the net option has no effect.
    if (useQuantity) return sales?.quantitySold ?? 0;
    return (useNet ? sales?.netSales : sales?.grossSales) ?? 0;
  }
}
