import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import {
  StockReportingService,
  type StockVariance,
} from '../../../../../common/inventory/stock-reporting.service';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { panelReport } from '../panel-report';
import { figure, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';

@Component({
  selector: 'daily-stock-variance',
  imports: [ReportPanel],
  template: `
    <report-panel area="stock" [panel]="panel()" [list]="dailyStockVariance" [columns]="columns" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DailyStockVarianceController {
  private readonly client = inject(StockReportingService);

  readonly panel = input.required<DashboardPanel>();

  protected readonly dailyStockVariance = panelReport('The stock variance', (companyId, date) =>
    this.client.getDailyStockVariance(companyId, date, this.panel().options['maxResults']),
  );
  protected readonly columns: ReportColumn<StockVariance>[] = [
    text('Product', ({ name }) => name),
    figure('Quantity', 3, ({ quantity }) => quantity),
    text('Unit', ({ stockUnit }) => stockUnit),
    figure('Value', 2, ({ value }) => value),
  ];
}
