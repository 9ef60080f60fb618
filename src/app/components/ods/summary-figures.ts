import type { DailySummary } from '../../../common/ods/daily-summary-records';
import { exact, totalOf } from '../../core/format/amounts';

type Figure = number | null | undefined;
type SummaryField = {
  [Field in keyof DailySummary]-?: DailySummary[Field] extends Figure ? Field : never;
}[keyof DailySummary];

// What cannot be reckoned is NaN, and shows as nothing.

export function totalSalesBeforeDiscounts(summary: DailySummary): number {
  return exact((summary.salesGrossTotal ?? NaN) + modificationsOf(summary));
}

export function totalSalesUSStyle(summary: DailySummary): number {
  return exact((summary.salesNetTotal ?? NaN) + modificationsOf(summary));
}

export function percentOfNetSales(value: Figure, { salesNetTotal }: DailySummary): number {
  return salesNetTotal == null ? NaN : getPercent(value, salesNetTotal);
}

export function percentOfGrossSales(value: Figure, { salesGrossTotal }: DailySummary): number {
  return salesGrossTotal == null ? NaN : getPercent(value, salesGrossTotal);
}

export function getPercent(part: Figure, whole: Figure): number {
  return part && whole ? (part / whole) * 100 : 0;
}

// Of several days or outlets; an entry without an id is no summary.

export function totalODSField(summaries: readonly DailySummary[], field: SummaryField): number {
  return totalOf(summaries.map((summary) => (summary.id ? summary[field] : 0)));
}

export function totalODSSalesUSStyle(summaries: readonly DailySummary[]): number {
  return totalOf([
    totalODSField(summaries, 'salesNetTotal'),
    ...summaries.map((summary) => (summary.id ? modificationsOf(summary) : 0)),
  ]);
}

/** Net sales for each unit of the field. */
export function overNetSalesODSField(
  summaries: readonly DailySummary[],
  field: SummaryField,
): number {
  const [net, total] = [totalODSField(summaries, 'salesNetTotal'), totalODSField(summaries, field)];
  if (net === 0) return total;
  return total === 0 ? 0 : net / total;
}

function modificationsOf(summary: DailySummary): number {
  const { modificationDiscounts, modificationComps, modificationPromos } = summary;
  return totalOf([modificationDiscounts, modificationComps, modificationPromos]);
}
