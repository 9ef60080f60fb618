import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ChartFigures } from '../../../../core/widgets/chart/chart-figures';
import { FigureChart } from '../../../../core/widgets/chart/figure-chart';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { ReportPanel } from '../report-panel';

/** Shows whoever lays out a dashboard what a chart looks like. */
@Component({
  selector: 'sample-chart',
  imports: [FigureChart, ReportPanel],
  template: `
    <report-panel subTitle="Sample data" [panel]="panel()">
      <figure-chart [figures]="figures" />
    </report-panel>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SampleChart {
  readonly panel = input.required<DashboardPanel>();

  protected readonly figures: ChartFigures = {
    type: 'columns',
    labels: ['Mon', 'Tue', 'Wed', 'Thu', 'Fri'],
    series: [
      { name: 'Food', values: [420, 380, 510, 560, 740] },
      { name: 'Drinks', values: [210, 190, 260, 330, 520] },
      { name: 'Average', values: [315, 285, 385, 445, 630], line: true },
    ],
  };
}
