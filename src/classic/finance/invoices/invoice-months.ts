import { matching } from '../../../app/core/widgets/search-bar/matching';
import type { InvoiceEntry } from '../../../common/transactions/invoices.service';

/** A text that some field must equal, or the status that the invoice must have. */
export type StatusFilter = string | { transactionStatus: string };

export interface InvoiceMonth {
  /** As the service counts them. */
  month: number;
  invoices: InvoiceEntry[];
}

/**
 * The invoices by the month in which they are due. A month stays while any of its invoices passes the filter, also when
 * the search finds none of them.
 */
export function invoiceMonths(
  invoices: readonly InvoiceEntry[],
  filter: StatusFilter,
  searchText: string,
): InvoiceMonth[] {
  const passing = invoices.filter((invoice) => passes(invoice, filter));
  const found = matching(passing, searchText).toSorted((a, b) =>
    (a.dueDate ?? '').localeCompare(b.dueDate ?? ''),
  );
  const months = new Set(passing.map(monthOf));
  return [...months]
    .sort((a, b) => a - b)
    .map((month) => ({ month, invoices: found.filter((its) => monthOf(its) === month) }));
}

function monthOf({ dueMonthYearNumeric }: InvoiceEntry): number {
  return dueMonthYearNumeric ?? 0;
}

function passes(invoice: InvoiceEntry, filter: StatusFilter): boolean {
  if (typeof filter === 'string') return !filter || holds(invoice, filter);
  return invoice.transactionStatus === filter.transactionStatus;
}

function holds(value: unknown, text: string): boolean {
  if (typeof value !== 'object' || value === null) return value === text;
  return Object.values(value).some((inner) => holds(inner, text));
}
