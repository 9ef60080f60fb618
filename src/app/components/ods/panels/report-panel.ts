import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ErrorHandler,
  inject,
  input,
} from '@angular/core';
import type { DashboardPanel } from '../../../core/widgets/dashboard/dashboard-panels';
import { LoadingImage } from '../../../core/widgets/loading/loading-image';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import type { DayReport } from '../day-report';
import type { ReportColumn } from './report-columns';

/** Reckoned by the panel itself: if that fails, only this one panel has no figures. */
type Reckoned<T> = T | (() => T);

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
  readonly columns = input<Reckoned<readonly ReportColumn<Row>[]>>([]);
  /** The report whose entries are the rows; else there are `rows`, once they are known, and their `reports`. */
  readonly list = input<DayReport<readonly Row[]>>();
  readonly rows = input<Reckoned<readonly Row[] | null | undefined>>();
  readonly reports = input<readonly DayReport<unknown>[]>([]);
  /** Below the others, such as their total. */
  readonly closing = input<Reckoned<readonly Row[]>>([]);
  /** Style classes of a row. */
  readonly look = input<(row: Row) => string>(() => '');

  protected readonly table = computed(() => {
    try {
      return this.reckon();
    } catch (fault) {
      return { fault, columns: [], lines: [], isEmpty: false };
    }
  });
  protected readonly hasHeadings = computed(() =>
    this.table().columns.some(({ heading }) => heading),
  );
  private readonly allReports = computed(() => [this.list() ?? [], this.reports()].flat());
  protected readonly failed = computed(() => this.allReports().filter((report) => report.failed()));
  protected readonly isLoading = computed(() =>
    this.allReports().some((report) => !report.record() && !report.failed()),
  );
  protected readonly isEmpty = computed(
    () => this.table().isEmpty && !this.isLoading() && !this.failed().length,
  );

  constructor() {
    const errors = inject(ErrorHandler);
    effect(() => {
      const { fault } = this.table();
      if (fault) errors.handleError(fault);
    });
  }

  private reckon() {
    const columns = reckoned(this.columns());
    const rows = this.list()?.record() ?? reckoned(this.rows());
    const line = (row: Row, look: string) => ({
      look,
      cells: columns.map(({ cell }) => cell(row)),
    });
    const lines = [
      ...(rows ?? []).map((row) => line(row, this.look()(row))),
      ...reckoned(this.closing()).map((row) => line(row, 'closing')),
    ];
    return { fault: null, columns, lines, isEmpty: rows?.length === 0 };
  }
}

function reckoned<T>(value: Reckoned<T>): T {
  return typeof value === 'function' ? (value as () => T)() : value;
}
