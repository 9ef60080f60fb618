import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { SalesReportingService } from '../../../../../common/sales/sales-reporting.service';
import { totalOf } from '../../../../core/format/amounts';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { SummaryContext } from '../../summary-context';
import { panelReport } from '../panel-report';
import { figure, percent, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';

interface GroupCost {
  name?: string | null;
  cost?: number | null;
  ofSales?: number;
  ofTotal?: number;
}

/** The costs of a day by posting group. */
@Component({
  selector: 'cost-breakdown',
  imports: [ReportPanel],
  template: `
    <report-panel
      [area]="kind() === 'COGS' ? 'stock' : 'sales'"
      [panel]="panel()"
      [reports]="[costs, summary.mainODS]"
      [columns]="columns"
      [rows]="rows"
      [closing]="closing"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CostBreakdown {
  private readonly client = inject(SalesReportingService);

  readonly panel = input.required<DashboardPanel>();
  readonly kind = input.required<'COGS' | 'SALES'>();

  protected readonly summary = inject(SummaryContext);
  protected readonly costs = panelReport('The costs', (companyId, date) =>
    this.client.getCostByPostingGroup(companyId, this.kind(), date),
  );
  protected readonly columns: ReportColumn<GroupCost>[] = [
    text('Posting Group', ({ name }) => name),
    figure('Cost', 2, ({ cost }) => cost),
    percent('Cost %', 1, ({ ofSales }) => ofSales),
    percent('Total %', 1, ({ ofTotal }) => ofTotal),
  ];
  private readonly total = computed(() =>
    totalOf((this.costs.record() ?? []).map(({ cost }) => cost)),
  );
  protected readonly rows = computed(() => {
    const net = this.summary.mainODS.record()?.salesNetTotal ?? NaN;
    const costs = this.costs.record()?.toSorted((a, b) => (a.cost ?? 0) - (b.cost ?? 0));
    return costs?.map(({ postingGroup, cost }): GroupCost => {
      const percentOf = (whole: number) => ((cost ?? NaN) / whole) * 100;
      const [ofSales, ofTotal] = [percentOf(net), percentOf(this.total())];
      return { name: postingGroup?.name, cost, ofSales, ofTotal };
    });
  });
  protected readonly closing = computed((): GroupCost[] =>
    this.costs.record() ? [{ name: 'Total', cost: this.total() }] : [],
  );
}

/** What was bought, or wasted, for the day. */
@Component({
  selector: 'cost-of-goods',
  imports: [CostBreakdown],
  template: `<cost-breakdown kind="COGS" [panel]="panel()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CostOfGoodsController {
  readonly panel = input.required<DashboardPanel>();
}

/** What the day's sales have cost. */
@Component({
  selector: 'cost-of-sale',
  imports: [CostBreakdown],
  template: `<cost-breakdown kind="SALES" [panel]="panel()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CostOfSaleController {
  readonly panel = input.required<DashboardPanel>();
}
