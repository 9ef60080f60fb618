import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import {
  StockReportingService,
  type WastedItem,
} from '../../../../../common/inventory/stock-reporting.service';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { panelReport } from '../panel-report';
import { figure, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';

@Component({
  selector: 'top-wastage',
  imports: [ReportPanel],
  template: `
    <report-panel area="stock" [panel]="panel()" [list]="wastageItems" [columns]="columns" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TopWastageController {
  private readonly client = inject(StockReportingService);

  readonly panel = input.required<DashboardPanel>();

  protected readonly wastageItems = panelReport('The wastage', (companyId, date) =>
    this.client.getTopWastage(companyId, date),
  );
  protected readonly columns: ReportColumn<WastedItem>[] = [
    text('Product', ({ productName }) => productName),
    figure('Quantity', 3, ({ quantity }) => quantity),
    text('Unit', ({ stockUnitName }) => stockUnitName),
    figure('Value', 2, ({ cost }) => cost),
  ];
}
