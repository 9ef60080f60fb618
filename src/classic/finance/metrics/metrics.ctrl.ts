/*
 * Draws two charts, sales by category and average sales by weekday, from a sample file fetched
 * with the app. The constructor starts the fetch and does not wait, so the headings are there
 * first. Both signals begin as null, and the template leaves out a chart until its figures are
 * set.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { LocalizationTranslatePipe } from '../../../app/core/vocabulary/localization-translate.pipe';
import type { ChartFigures } from '../../../app/core/widgets/chart/chart-figures';
import { FigureChart } from '../../../app/core/widgets/chart/figure-chart';
import { FETCH } from '../../../common/http/server-http';
import { SampleMark } from '../../samples/sample-mark';
import { readSales, salesByCategory, salesByWeekday } from './sample-sales';

/** Charts of sample sales, which come with the app. */
@Component({
  selector: 'sample-metrics',
  imports: [FigureChart, FrameTitle, IonContent, LocalizationTranslatePipe, SampleMark],
  template: `
    <ng-container *frameTitle>Financial</ng-container>
    <ion-content>
      <div class="column" tabindex="0">
        <h1>Analytics <sample-mark /></h1>
        <section id="sales-by-category-chart" class="card">
          <h2>Sales For {{ 'OUTLET' | localizationTranslate }}</h2>
          @if (byCategory(); as figures) {
            <figure-chart [figures]="figures" />
          }
        </section>
        <section id="sales-by-day-of-week-chart" class="card">
          <h2>Sales By Day (Average)</h2>
          @if (byWeekday(); as figures) {
            <figure-chart [figures]="figures" />
          }
        </section>
      </div>
    </ion-content>
  `,
  styleUrl: '../finance.css',
  styles: `
    h1 {
      display: flex;
      align-items: center;
      justify-content: space-between;
      margin: 0;
      font-size: var(--text-title);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MetricsCtrl {
  /**
   * Injected rather than called as the global function, so a test can provide its own.
   */
  private readonly fetch = inject(FETCH);

  protected readonly byCategory = signal<ChartFigures | null>(null);
  protected readonly byWeekday = signal<ChartFigures | null>(null);

  constructor() {
    void this.drawchart();
  }

  /** Without the file the captions stand alone. */
  async drawchart(): Promise<void> {
    // A request that fails outright becomes null here, while an error status still gives an answer
    // whose ok is false. The check below ends both cases, and the charts stay null.
    const answer = await this.fetch('data-sample/sales.csv').catch(() => null);
    if (!answer?.ok) return;
    // Read once and shared, since the body of an answer can be consumed a single time and both
    // charts need the same rows.
    const rows = readSales(await answer.text());
    this.byCategory.set(salesByCategory(rows));
    this.byWeekday.set(salesByWeekday(rows));
  }
}
