/*
 * Lists the sales of the day by posting group, with the share that each has in the sales of the
 * whole day. The entries come from a report of their own, but the shares are worked out against
 * the day's summary, which the panel gets from a shared context. Both are passed to the table as
 * reports, so it counts as loading until each has arrived or failed.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { PostingGroupSales } from '../../../../../common/sales/sales-report-records';
import { SalesReportingService } from '../../../../../common/sales/sales-reporting.service';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { SummaryContext } from '../../summary-context';
import { percentOfGrossSales, percentOfNetSales } from '../../summary-figures';
import { panelReport } from '../panel-report';
import { figure, percent, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';

@Component({
  selector: 'sales-by-posting-group',
  imports: [ReportPanel],
  template: `
    <report-panel
      area="sales"
      [panel]="panel()"
      [list]="salesByGroup"
      [reports]="[summary.mainODS]"
      [columns]="columns"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalesByPostingGroupController {
  private readonly client = inject(SalesReportingService);

  readonly panel = input.required<DashboardPanel>();

  protected readonly summary = inject(SummaryContext);
  protected readonly salesByGroup = panelReport('The sales by posting group', (companyId, date) =>
    this.client.getSalesByPostingGroup(companyId, date, this.panel().options['maxResults']),
  );
  protected readonly columns = computed((): ReportColumn<PostingGroupSales>[] => {
    const { showNet } = this.panel().options;
    // The empty day lets the columns be built before the summary is there, so names and amounts
    // need not wait for it.
    const day = this.summary.mainODS.record() ?? {};
    // One option switches both the amount and the base of its share, so net is measured against
    // net and gross against gross.
    return [
      text('Posting Group', ({ desc }) => desc),
      figure('Qty', 0, ({ quantity }) => quantity),
      showNet
        ? figure('Net Sales', 2, ({ net }) => net)
        : figure('Gross Sales', 2, ({ gross }) => gross),
      percent('%', 2, ({ net, gross }) =>
        showNet ? percentOfNetSales(net, day) : percentOfGrossSales(gross, day),
      ),
    ];
  });
}
