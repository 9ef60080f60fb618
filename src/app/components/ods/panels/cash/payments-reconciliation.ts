/*
 * Sets the day's sales against its payments in one table. Two reports feed it: the payments, which
 * this panel requests itself without the types its options exclude, and the summary's own day
 * record. The rows are computed from both, so they change as either arrives, and reconciledAmounts
 * does the reckoning.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { PaymentsService } from '../../../../../common/cash/payments.service';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { SummaryContext } from '../../summary-context';
import { panelReport } from '../panel-report';
import { figure, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';
import { listedTypes } from './listed-types';
import { type ReconciledAmount, reconciledAmounts } from './reconciliation';

@Component({
  selector: 'payments-reconciliation',
  imports: [ReportPanel],
  template: `
    <report-panel
      area="cash"
      [panel]="panel()"
      [reports]="[payments, summary.mainODS]"
      [columns]="columns"
      [rows]="rows"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentsReconciliationController {
  private readonly client = inject(PaymentsService);

  readonly panel = input.required<DashboardPanel>();

  protected readonly summary = inject(SummaryContext);
  protected readonly payments = panelReport('The payments', (companyId, date) => {
    // Read when the request runs, because a required input throws if it is read while the fields
    // are being set up.
    const excludeTypes = listedTypes(this.panel(), 'excludeTypes');
    return this.client.getSummary(companyId, date, { excludeTypes });
  });
  protected readonly columns: ReportColumn<ReconciledAmount>[] = [
    text('Type', ({ label }) => label),
    figure('Amount', 2, ({ amount }) => amount),
  ];
  protected readonly rows = computed(() => {
    const [payments, record] = [this.payments.record(), this.summary.mainODS.record()];
    // One of the two is enough for a table with gaps; null is for neither.
    if (!payments && !record) return null;
    // A missing record goes in as invalid, so that its discounts stay unknown instead of counting
    // as 0.
    return reconciledAmounts(record ?? { invalid: true }, payments, this.panel().options);
  });
}
