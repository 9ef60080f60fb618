/*
 * Lists the clocking errors of the day's staff by name. The report goes to the report panel
 * directly as its list, so no rows are computed here, and the columns read the loaded exceptions
 * as they come.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import {
  type ClockingException,
  RosterReportingService,
} from '../../../../../common/hrm/roster-reporting.service';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { panelReport } from '../panel-report';
import { type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';

@Component({
  selector: 'clock-exceptions',
  imports: [ReportPanel],
  template: `
    <report-panel area="hrm" [panel]="panel()" [list]="clockExceptions" [columns]="columns" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClockExceptionsController {
  private readonly client = inject(RosterReportingService);

  readonly panel = input.required<DashboardPanel>();

  /**
   * The limit is read from the options at each request, so a reload uses the current one; the
   * panel input has no value yet when this field is created.
   */
  protected readonly clockExceptions = panelReport('The clock exceptions', (companyId, date) =>
    this.client.getClockingExceptions(companyId, date, this.panel().options['maxResults']),
  );
  protected readonly columns: ReportColumn<ClockingException>[] = [
    text('Name', ({ name }) => name),
    text('Error', ({ error }) => error),
  ];
}
