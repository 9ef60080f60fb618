import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { ChartFigures } from '../../../../core/widgets/chart/chart-figures';
import { FigureChart } from '../../../../core/widgets/chart/figure-chart';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import type { DayFigures } from '../../../../domain/sales/day-figures';
import type { LabourSummary } from '../../../../domain/sales/labour-summaries';
import { getPercent } from '../../../../domain/sales/ratios';
import { OutletDay } from '../../outlet-day';
import { inOrderOf } from '../../../../core/format/in-order-of';

/** What the departments cost, and each of their sections. Those whose only shifts are hidden are left out. */
@Component({
  selector: 'sections-view',
  imports: [DecimalPipe, FigureChart, LoadState],
  templateUrl: './sections-view.html',
  styleUrls: [
    '../../../../core/widgets/figures.css',
    '../../../../core/widgets/folding-groups.css',
    './sections-view.css',
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SectionsView {
  protected readonly day = inject(OutletDay);
  readonly figures = input.required<DayFigures>();

  /** In the order of the outlet; undefined while they are not known. */
  private readonly departments = computed(() => this.day.departmentSummaries()?.flatMap(worked));
  protected readonly groups = computed(() =>
    this.departments()
      ?.toSorted(inOrderOf(({ description }) => description))
      .map(({ id, description, summary, rosterSections }) => ({
        id,
        name: description,
        rows: [
          { name: 'TOTAL', summary },
          ...rosterSections
            .flatMap(worked)
            .sort(inOrderOf(({ description }) => description))
            .map((section) => ({ name: section.description, summary: section.summary })),
        ],
      })),
  );
  protected readonly chart = computed((): ChartFigures => {
    const departments = this.departments() ?? [];
    return {
      type: 'pie',
      title: 'Department Costs',
      labels: departments.map(({ description }) => description ?? ''),
      series: [{ name: 'Cost', values: departments.map(({ summary }) => summary.cost) }],
    };
  });
  protected readonly digits = computed(
    () => `1.${this.day.decimalPlaces()}-${this.day.decimalPlaces()}`,
  );

  protected wagePercent({ cost }: LabourSummary): number {
    return getPercent(cost, this.figures().getSales(this.figures().day));
  }
}

function worked<T extends { summary?: LabourSummary }>(
  group: T,
): (T & { summary: LabourSummary })[] {
  const { summary } = group;
  return summary?.shiftCount ? [{ ...group, summary }] : [];
}
