/*
 * Shows what each till sold, under the name it was set up with. The checks and the till names load
 * as two reports: the first yields the rows, the second only fills the name column. Figures can
 * therefore show while the names are still loading or if they fail.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { OSDManagerService } from '../../../../../common/cash/osd-manager.service';
import { SalesReportingService } from '../../../../../common/sales/sales-reporting.service';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { panelReport } from '../panel-report';
import { figure, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';
import { tillName, type TillRow, tillRows } from './till-rows';

@Component({
  selector: 'till-sales',
  imports: [ReportPanel],
  template: `
    <report-panel
      area="sales"
      [panel]="panel()"
      [reports]="[checks, names]"
      [columns]="columns"
      [rows]="tillSales"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TillSalesController {
  private readonly client = inject(SalesReportingService);
  private readonly tills = inject(OSDManagerService);

  readonly panel = input.required<DashboardPanel>();

  protected readonly checks = panelReport('The sales by till', (companyId, date) =>
    this.client.getChecks(companyId, date, { cache: true }),
  );
  protected readonly names = panelReport('The names of the tills', (companyId) =>
    this.tills.getPosSiteItems(companyId, { cache: true }),
  );
  /**
   * Has no value until the checks are there, so the table does not pass for an empty one.
   */
  protected readonly tillSales = computed(() => {
    const checks = this.checks.record();
    return checks && tillRows(checks);
  });
  protected readonly columns = computed((): ReportColumn<TillRow>[] => {
    // The option holds the name of a `TillRow` field, such as "netSales", and that field fills the
    // Sales column. A name that no field has gives NaN, which shows as blank. Until the names
    // arrive the name cell is blank as well, rather than saying "Not Setup".
    const [salesType, names] = [this.panel().options['salesType'], this.names.record()];
    return [
      text('Till Name', (till) => names && tillName(till, names)),
      text('Till ID', ({ tillNumber }) => String(tillNumber ?? '')),
      figure('Qty', 0, ({ quantityItems }) => quantityItems),
      figure('Sales', 2, (till) => Number(till[salesType as keyof TillRow])),
    ];
  });
}
