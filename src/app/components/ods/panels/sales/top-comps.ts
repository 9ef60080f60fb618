/*
 * Lists the comps of a day with their items, transactions and discount, one row for each entry of
 * the report. The service gets the maximum number of results from the panel's options, and the
 * table shows its list unchanged.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import type { TopComp } from '../../../../../common/sales/sales-report-records';
import { SalesReportingService } from '../../../../../common/sales/sales-reporting.service';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { panelReport } from '../panel-report';
import { figure, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';

@Component({
  selector: 'top-comps',
  imports: [ReportPanel],
  template: ` <report-panel area="sales" [panel]="panel()" [list]="comps" [columns]="columns" /> `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TopCompsController {
  private readonly client = inject(SalesReportingService);

  readonly panel = input.required<DashboardPanel>();

  protected readonly comps = panelReport('The comps', (companyId, date) =>
    this.client.getTopComps(companyId, date, this.panel().options['maxResults']),
  );
  /**
   * No option changes these columns, so they are a plain list and need not be computed. A missing
   * number leaves its cell blank.
   */
  protected readonly columns: ReportColumn<TopComp>[] = [
    text('Promo', ({ compName }) => compName),
    figure('Items', 0, ({ quantity }) => quantity),
    figure('Trans', 0, ({ checkQuantity }) => checkQuantity),
    figure('Discount', 2, ({ discount }) => discount),
  ];
}
