import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { SalesHour } from '../../../../../common/sales/sales-day-records';
import type { ChartFigures } from '../../../../core/widgets/chart/chart-figures';
import { FigureChart } from '../../../../core/widgets/chart/figure-chart';
import type { DayFigures } from '../../../../domain/sales/day-figures';
import { ChangeMark } from '../change-mark';

/** A day hour by hour. */
@Component({
  selector: 'hours-view',
  imports: [ChangeMark, DecimalPipe, FigureChart],
  templateUrl: './hours-view.html',
  styleUrls: ['../../../../core/widgets/figures.css', './hours-view.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HoursView {
  readonly figures = input.required<DayFigures>();
  protected readonly chart = computed(() => hourlyChart(this.figures()));

  /** How far the hour is from its forecast; a fraction of a penny is no difference. */
  protected trend(hour: SalesHour) {
    const trend = this.figures().forecastDifference(hour);
    const isShown = !hour.futureHour && (trend.difference < 0 || trend.difference > 0.009);
    return isShown ? trend : null;
  }
}

/** The line stops at 100 %: one quiet hour would flatten all others. */
export function hourlyChart(figures: DayFigures): ChartFigures {
  const { hours } = figures;
  const percents = hours.map((hour) => Math.min(figures.getWagePercent(hour), 100));
  const sales = hours.map((hour) => figures.getSales(hour.sales));
  const forecast = hours.map((hour) => figures.getSales(hour.forecastSales));
  return {
    type: 'columns',
    title: 'Hourly',
    labels: hours.map(({ hour }) => `${hour % 12 || 12}${hour < 12 ? 'a' : 'p'}`),
    series: [
      { name: 'Wage %', values: percents, line: true },
      { name: 'Sales', values: sales, right: true },
      { name: 'Trend Sales', values: forecast, right: true },
    ],
    axisTitles: { labels: 'Hour', left: 'Sales Vs Wages', right: 'Value' },
  };
}
