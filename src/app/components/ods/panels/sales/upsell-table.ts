/*
 * Lists the people who made upsells, with their count or value and a percentage, above a total for
 * the outlet. One report supplies both: its list of persons gives the rows, and its own totals
 * give the closing row. An option chooses whether the middle column shows the count or the value.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { SalesReportingService } from '../../../../../common/sales/sales-reporting.service';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { ownWord } from '../own-word';
import { panelReport } from '../panel-report';
import { figure, percentText, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';

interface UpsellRow {
  name: string;
  count?: number | null;
  value?: number | null;
  /**
   * Ready as text, because the rows and the total are formatted differently.
   */
  percent: string;
}

/** Who sold something on top of what was ordered. */
@Component({
  selector: 'upsell-table',
  imports: [ReportPanel],
  template: `
    <report-panel
      area="sales"
      [panel]="panel()"
      [subTitle]="panel().options['subTitle']"
      [reports]="[upsellers]"
      [columns]="columns"
      [rows]="rows"
      [closing]="closing"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UpsellController {
  private readonly client = inject(SalesReportingService);
  private readonly outlet = ownWord('OUTLET');

  readonly panel = input.required<DashboardPanel>();

  protected readonly upsellers = panelReport('The upsells', (companyId, date) =>
    this.client.getTopUpsellers(companyId, date, this.panel().options['maxResults']),
  );
  /**
   * The last column is written out by hand, since the percent helper would format a number and
   * here the text is already finished.
   */
  protected readonly columns = computed((): ReportColumn<UpsellRow>[] => [
    text('Name', ({ name }) => name),
    this.panel().options['showUpsellCount']
      ? figure('Count', 0, ({ count }) => count)
      : figure('Value', 2, ({ value }) => value),
    { heading: '%', isFigure: true, cell: ({ percent }) => percent },
  ]);
  /**
   * No value before the report arrives, but an empty list if the report names nobody.
   */
  protected readonly rows = computed(() => {
    const all = this.upsellers.record();
    return (
      all &&
      (all.personUpsells ?? []).map((person): UpsellRow => ({
        name: person.name,
        count: person.transactionsWithUpsellCount,
        value: person.upsellValue,
        percent: percentText(person.upsellPercent, 2),
      }))
    );
  });
  /**
   * The totals are the service's own and not sums of the rows, so they may differ from what the
   * listed persons add up to.
   */
  protected readonly closing = computed((): UpsellRow[] => {
    const all = this.upsellers.record();
    if (!all) return [];
    // A missing share is blank, while 0 still shows as "0%". A share of 12.5 reads "12.5%" here
    // but "12.50%" in a person's row.
    const share = all.totalUpsellTransactionPercent;
    return [
      {
        name: `${this.outlet()} Total`,
        count: all.totalUpsellTransactions,
        value: all.totalUpsellValue,
        // With as many decimals as the service gives it.
        percent: share == null ? '' : `${share}%`,
      },
    ];
  });
}
