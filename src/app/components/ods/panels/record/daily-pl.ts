/*
 * Lays out the day's record as a profit and loss statement. The record comes from the shared
 * summary, so the panel sends no request of its own. profitAndLoss builds the rows from it, given
 * the panel's options and the words to use, and each row brings its own look, which the report
 * panel gets through a function.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { SummaryContext } from '../../summary-context';
import { ownWord } from '../own-word';
import { figure, type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';
import { type PLRow, profitAndLoss } from './profit-and-loss';

/** The day as a statement of profit and loss. */
@Component({
  selector: 'daily-pl',
  imports: [ReportPanel],
  template: `
    <report-panel
      area="financial"
      [panel]="panel()"
      [reports]="[summary.mainODS]"
      [columns]="columns"
      [rows]="rows"
      [look]="look"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DailyPLController {
  private readonly wages = ownWord('WAGES');

  readonly panel = input.required<DashboardPanel>();

  protected readonly summary = inject(SummaryContext);
  /**
   * The statement has no headings. The percentage is shown as the row gives it, without further
   * formatting.
   */
  protected readonly columns: ReportColumn<PLRow>[] = [
    text('', ({ label }) => label),
    figure('', 2, ({ amount }) => amount),
    { heading: '', isFigure: true, cell: ({ percent }) => percent ?? '' },
  ];
  protected readonly rows = computed(() => {
    const day = this.summary.mainODS.record();
    // Without a record there are no rows. The cost label, group names and wages word are read in
    // here, so the statement is rebuilt when one of them changes.
    return (
      day &&
      profitAndLoss(day, this.panel().options, {
        cost: this.summary.showCogs() ? 'COG:' : 'COS:',
        postingGroups: this.summary.postingGroupNames(),
        wages: this.wages(),
      })
    );
  });

  protected look({ look, begins }: PLRow): string {
    // Leaves out whichever part is missing, so a row with neither gets an empty string.
    return [look, begins && 'begins'].filter(Boolean).join(' ');
  }
}
