/*
 * Builds fixed figures once, when the module is loaded, and hands them to the chart component: a
 * series of bars for each country and their average as a line.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import type { ChartFigures } from '../../../app/core/widgets/chart/chart-figures';
import { FigureChart } from '../../../app/core/widgets/chart/figure-chart';

/** Five seasons of each country. */
const CUPS = {
  Brazil: [410, 455, 430, 480, 505],
  Colombia: [230, 215, 240, 255, 235],
  Ethiopia: [120, 135, 150, 145, 165],
  Kenya: [80, 95, 85, 90, 105],
  Vietnam: [310, 330, 365, 350, 390],
};
/**
 * One label for each value of a country; the average pairs them by position, so the lists have to
 * stay equally long.
 */
const seasons = ['2021/22', '2022/23', '2023/24', '2024/25', '2025/26'];
const countries = Object.entries(CUPS).map(([name, values]) => ({ name, values }));
/**
 * Averages across the countries for each season. The first is (410 + 230 + 120 + 80 + 310) / 5 =
 * 230.
 */
const average = seasons.map(
  (_, season) => countries.reduce((sum, { values }) => sum + values[season], 0) / countries.length,
);

/** Shows what a chart of bars and a line looks like, with invented figures. No screen has it. */
@Component({
  selector: 'coffee-production',
  imports: [FigureChart],
  template: '<figure-chart id="chart_div" [figures]="figures" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SampleChart {
  protected readonly figures: ChartFigures = {
    type: 'columns',
    title: 'Monthly Coffee Production by Country',
    labels: seasons,
    series: [...countries, { name: 'Average', values: average, line: true }],
    axisTitles: { labels: 'Month', left: 'Cups' },
  };
}
