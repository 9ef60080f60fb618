/*
 * Shows when the first and last clockings and transactions of the day took place, and by whom. It
 * reads the record that the summary shares with its panels and sends no request itself. A computed
 * signal turns the record's flat fields into rows, so a newly loaded record updates the table.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { DashboardPanel } from '../../../../core/widgets/dashboard/dashboard-panels';
import { SummaryContext } from '../../summary-context';
import { type ReportColumn, text } from '../report-columns';
import { ReportPanel } from '../report-panel';

/**
 * Time and name may be missing or null, because the record can lack either one.
 */
interface Timing {
  item: string;
  time?: string | null;
  name?: string | null;
}

/** When the day began and ended, for its staff and for its guests. */
@Component({
  selector: 'key-timings',
  imports: [ReportPanel],
  template: `
    <report-panel
      area="financial"
      [panel]="panel()"
      [reports]="[mainODS]"
      [columns]="columns"
      [rows]="rows"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KeyTimingsController {
  readonly panel = input.required<DashboardPanel>();

  protected readonly mainODS = inject(SummaryContext).mainODS;
  protected readonly columns: ReportColumn<Timing>[] = [
    text('Item', ({ item }) => item),
    text('Time', ({ time }) => time),
    text('Name', ({ name }) => name),
  ];
  /**
   * Null until there is a record, so a day not yet loaded differs from a day without times.
   */
  protected readonly rows = computed((): Timing[] | null => {
    const day = this.mainODS.record();
    // With a record the four rows are there in this order, whatever values are missing, so the
    // table keeps its shape from day to day.
    return (
      day && [
        {
          item: 'First Clock-In',
          time: day.timingFirstClockTime,
          name: day.timingFirstClockName,
        },
        {
          item: 'First Transaction',
          time: day.timingFirstTransactionTime,
          name: day.timingFirstTransactionName,
        },
        {
          item: 'Last Transaction',
          time: day.timingLastTransactionTime,
          name: day.timingLastTransactionName,
        },
        {
          item: 'Last Clock-Out',
          time: day.timingLastClockTime,
          name: day.timingLastClockName,
        },
      ]
    );
  });
}
