import { effect, inject, untracked } from '@angular/core';
import { DayReport } from '../day-report';
import { SummaryContext } from '../summary-context';

/** The report of a panel: it loads with the panel, and anew with the summary. Call it where `inject` works. */
export function panelReport<T>(
  what: string,
  request: (companyId: string, date: string) => Promise<T | null>,
): DayReport<T> {
  const summary = inject(SummaryContext);
  const report = new DayReport(what, () => request(summary.companyId, summary.date));
  effect(() => {
    summary.loads();
    untracked(() => report.reload());
  });
  return report;
}
