/*
 * Lists sales by category as the service returns them, one row per entry, with amount, quantity
 * and share. The panel's options limit the request and choose between net and gross.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { CategorySales } from '../../../../../common/sales/sales-report-records';
import { SalesReportingService } from '../../../../../common/sales/sales-reporting.service';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { panelReport } from '../panel-report';
import { figure, percent, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';

@Component({
  selector: 'top-category-sales',
  imports: [ReportPanel],
  template: `
    <report-panel area="sales" [panel]="panel()" [list]="categorySales" [columns]="columns" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TopCategorySalesController {
  private readonly client = inject(SalesReportingService);

  readonly panel = input.required<DashboardPanel>();

  /**
   * Limit and tree go to the service with the request; nothing is cut or sorted here.
   */
  protected readonly categorySales = panelReport('The sales by category', (companyId, date) => {
    const { maxResults, treeId } = this.panel().options;
    return this.client.getSalesByCategory(companyId, date, { maxResults, treeId }, { cache: true });
  });
  /**
   * Net or gross decides the heading, the amount and the share together, so that they agree. The
   * share is shown without scaling: a value of 12.5 reads "12.50%", so it must not come as a
   * fraction.
   */
  protected readonly columns = computed((): ReportColumn<CategorySales>[] => {
    const useNet = this.panel().options['useNet'];
    return [
      text('Category', ({ categoryName }) => categoryName),
      useNet
        ? figure('Net Sales', 2, ({ netSales }) => netSales)
        : figure('Gross Sales', 2, ({ grossSales }) => grossSales),
      figure('Quantity', 0, ({ quantitySold }) => quantitySold),
      percent('%', 2, ({ netSalesPercent, grossSalesPercent }) =>
        useNet ? netSalesPercent : grossSalesPercent,
      ),
    ];
  });
}
