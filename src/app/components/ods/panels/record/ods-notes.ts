/*
 * Shows the system note of the day's shared record as a table with at most one row and no heading.
 * The note itself is the row, so the column returns it unchanged.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { SummaryContext } from '../../summary-context';
import { text } from '../report-columns';
import { ReportPanel } from '../report-panel';

@Component({
  selector: 'ods-notes',
  imports: [ReportPanel],
  template: `
    <report-panel [panel]="panel()" [reports]="[mainODS]" [columns]="columns" [rows]="notes" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OdsNotesController {
  readonly panel = input.required<DashboardPanel>();

  protected readonly mainODS = inject(SummaryContext).mainODS;
  protected readonly columns = [text('', (note: string) => note)];
  protected readonly notes = computed(() => {
    const day = this.mainODS.record();
    // A record without a note gives an empty list, which reads 'No Data', while a missing record
    // is passed on as it is.
    return day && (day.systemNote ? [day.systemNote] : []);
  });
}
