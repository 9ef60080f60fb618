import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { text } from '../report-columns';
import { ReportPanel } from '../report-panel';

const LATIN =
  'Lorem ipsum dolor sit amet, consectetur adipiscing elit, sed do eiusmod tempor incididunt ut labore et dolore magna aliqua.';

/** Shows whoever lays out a dashboard what a panel looks like. */
@Component({
  selector: 'sample-panel',
  imports: [ReportPanel],
  template: `
    <report-panel
      subTitle="Sample data"
      [panel]="panel()"
      [columns]="columns"
      [rows]="paragraphs"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SamplePanel {
  readonly panel = input.required<DashboardPanel>();

  protected readonly columns = [text('Column Name', (paragraph: string) => paragraph)];
  protected readonly paragraphs = [LATIN];
}
