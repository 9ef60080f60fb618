/*
 * Shows a day's payments as a table, one row for each type or, where the panel's options ask for
 * it, one for each subtype. The panel's options also choose the types that are requested. The
 * report holds the answer, and columns and rows are computed from it and the options, so both
 * follow the same `showSubtypes`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { PaymentsService } from '../../../../../common/cash/payments.service';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { panelReport } from '../panel-report';
import { figure, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';
import { listedTypes } from './listed-types';

interface PaymentRow {
  type: string;
  subtype?: string;
  count?: number | null;
  amount?: number | null;
  serviceChargeAmount?: number | null;
  tipsAmount?: number | null;
}

/** What was paid in which way, also in which kind of it. */
@Component({
  selector: 'payments-breakdown',
  imports: [ReportPanel],
  template: `
    <report-panel
      area="cash"
      [panel]="panel()"
      [reports]="[paymentBreakdowns]"
      [columns]="columns"
      [rows]="rows"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentsBreakdownController {
  private readonly client = inject(PaymentsService);

  readonly panel = input.required<DashboardPanel>();

  /**
   * The options are read inside the callback because a required input has no value yet while the
   * fields are being set up.
   */
  protected readonly paymentBreakdowns = panelReport('The payments', (companyId, date) =>
    this.client.getSummary(companyId, date, {
      excludeTypes: listedTypes(this.panel(), 'excludeTypes'),
      types: listedTypes(this.panel(), 'includeTypes'),
    }),
  );
  protected readonly columns = computed((): ReportColumn<PaymentRow>[] => [
    text('Type', ({ type }) => type),
    this.panel().options['showSubtypes']
      ? text('Subtype', ({ subtype }) => subtype)
      : figure('Count', 0, ({ count }) => count),
    figure('Amount', 2, ({ amount }) => amount),
    figure('Service', 2, ({ serviceChargeAmount }) => serviceChargeAmount),
    figure('Tips', 2, ({ tipsAmount }) => tipsAmount),
  ]);
  /**
   * Null stands for payments that are not there, an empty list for a day without any.
   */
  protected readonly rows = computed((): PaymentRow[] | null => {
    const payments = this.paymentBreakdowns.record();
    if (!payments) return null;
    if (!this.panel().options['showSubtypes']) {
      return payments.map((payment) => ({ ...payment, type: payment.display }));
    }
    // A type with two subtypes gives two rows, each with the subtype's own amounts under the
    // type's name. One without subtypes gives no row.
    return payments.flatMap(({ display: type, subtypes }) =>
      (subtypes ?? []).map((subtype) => ({ ...subtype, type, subtype: subtype.display })),
    );
  });
}
