/*
 * Lists sales by product with the amount, quantity and share of each. The options of the panel
 * limit the request and choose net or gross, and the entries are adjusted once on arrival, before
 * the table reads them.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { ProductSales } from '../../../../../common/sales/sales-report-records';
import { SalesReportingService } from '../../../../../common/sales/sales-reporting.service';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { panelReport } from '../panel-report';
import { figure, percent, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';

@Component({
  selector: 'top-product-sales',
  imports: [ReportPanel],
  template: `
    <report-panel area="sales" [panel]="panel()" [list]="products" [columns]="columns" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TopProductSalesController {
  private readonly client = inject(SalesReportingService);

  readonly panel = input.required<DashboardPanel>();

  /**
   * An unnamed product becomes an empty object, so its row stays in the list with all cells blank.
   */
  protected readonly products = panelReport('The sales by product', async (companyId, date) => {
    // The panel's option has another name than the service's parameter, hence the renaming.
    const { maxItems: maxResults, postingGroupId } = this.panel().options;
    const report = { maxResults, postingGroupId };
    const products = await this.client.getTopProductSales(companyId, date, report);
    // What the service cannot name keeps its place among the others.
    return products.map((product) => (product.productName === 'UNKNOWN_PRODUCT' ? {} : product));
  });
  /**
   * Each field may be absent because of those empty rows. A share of 0.125 shows as "12.5%". The
   * NaN matters for a null share, which would otherwise multiply to 0 and read "0.0%".
   */
  protected readonly columns = computed((): ReportColumn<Partial<ProductSales>>[] => {
    const useNet = this.panel().options['useNet'];
    return [
      text('Product', ({ productName }) => productName),
      useNet
        ? figure('Net Sales', 2, ({ netSales }) => netSales)
        : figure('Gross Sales', 2, ({ grossSales }) => grossSales),
      figure('Qty', 0, ({ quantity }) => quantity),
      // They come as fractions.
      percent(
        '%',
        1,
        ({ netPercent, grossPercent }) => 100 * ((useNet ? netPercent : grossPercent) ?? NaN),
      ),
    ];
  });
}
