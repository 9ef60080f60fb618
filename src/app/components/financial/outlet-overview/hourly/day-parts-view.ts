import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { ChartFigures } from '../../../../core/widgets/chart/chart-figures';
import { FigureChart } from '../../../../core/widgets/chart/figure-chart';
import type { DayFigures } from '../../../../domain/sales/day-figures';
import { dayPartSummaries } from '../../../../domain/sales/labour-summaries';

/** Sales and wages by part of the day. */
@Component({
  selector: 'day-parts-view',
  imports: [DecimalPipe, FigureChart],
  template: `
    <figure-chart text="Wages by part of the day, as in the table below" [figures]="chart()" />
    <table>
      <thead>
        <tr>
          <th></th>
          <th class="figure">Duration</th>
          <th class="figure">Wages</th>
          <th class="figure">Sales</th>
          <th class="figure">% of Total</th>
        </tr>
      </thead>
      <tbody>
        @for (part of parts(); track $index) {
          <tr>
            <th scope="row">{{ part.dayPart?.description }}</th>
            <td class="figure">{{ part.duration | number: '1.2-2' }}</td>
            <td class="figure">{{ part.cost | number: '1.2-2' }}</td>
            <td class="figure">{{ part.sales | number: '1.2-2' }}</td>
            <td class="figure">
              {{ figures().getPercentOfTotalWages(part.cost) | number: '1.2-2' }}%
            </td>
          </tr>
        }
      </tbody>
    </table>
  `,
  styleUrls: ['../../../../core/widgets/figures.css', './hours-view.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DayPartsView {
  readonly figures = input.required<DayFigures>();
  protected readonly parts = computed(() => dayPartSummaries(this.figures()));
  protected readonly chart = computed((): ChartFigures => ({
    type: 'pie',
    labels: this.parts().map(({ dayPart }) => dayPart?.description ?? ''),
    series: [{ name: 'Cost', values: this.parts().map(({ cost }) => cost) }],
  }));
}
