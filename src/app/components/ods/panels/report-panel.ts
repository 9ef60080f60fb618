import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { DashboardPanel } from '../../../core/widgets/dashboard/dashboard-panels';
import { LoadingImage } from '../../../core/widgets/loading/loading-image';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import type { DayReport } from '../day-report';
import type { ReportColumn } from './report-columns';

/**
 * A panel with a table, in the colour of its area. Whatever is known shows, while the rest of its `reports` loads or has
 * failed.
 */
@Component({
  selector: 'report-panel',
  imports: [LoadingImage, NotLoaded],
  templateUrl: './report-panel.view.html',
  styleUrl: './report-panel.css',
  host: { '[class]': 'area()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReportPanel<Row> {
  readonly area = input<'stock' | 'sales' | 'cash' | 'financial' | 'hrm' | 'kpi' | ''>('');
  readonly panel = input.required<DashboardPanel>();
  readonly subTitle = input<unknown>();
  readonly columns = input<readonly ReportColumn<Row>[]>([]);
  /** The report whose entries are the rows; else there are `rows`, once they are known, and their `reports`. */
  readonly list = input<DayReport<readonly Row[]>>();
  readonly rows = input<readonly Row[] | null>();
  readonly reports = input<readonly DayReport<unknown>[]>([]);
  /** Below the others, such as their total. */
  readonly closing = input<readonly Row[]>([]);
  /** Style classes of a row. */
  readonly look = input<(row: Row) => string>(() => '');

  protected readonly hasHeadings = computed(() => this.columns().some(({ heading }) => heading));
  private readonly allRows = computed(() => this.list()?.record() ?? this.rows());
  private readonly allReports = computed(() => [this.list() ?? [], this.reports()].flat());
  protected readonly lines = computed(() => [
    ...(this.allRows() ?? []).map((row) => ({ row, look: this.look()(row) })),
    ...this.closing().map((row) => ({ row, look: 'closing' })),
  ]);
  protected readonly failed = computed(() => this.allReports().filter((report) => report.failed()));
  protected readonly isLoading = computed(() =>
    this.allReports().some((report) => !report.record() && !report.failed()),
  );
  protected readonly isEmpty = computed(
    () => this.allRows()?.length === 0 && !this.isLoading() && !this.failed().length,
  );
}
