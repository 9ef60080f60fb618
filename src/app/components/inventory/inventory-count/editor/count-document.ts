import type {
  CountDocument,
  SentCount,
  SentCountLine,
} from '../../../../../common/inventory/count-records';
import { codeToSend, isTrue, numberIn } from '../../../../core/database/rows';
import { momentFormat } from '../../../../core/format/locale-dates';
import { SQLDateParser } from '../../../../core/format/sql-date-parser';
import type { StockTake, StockTakeLine } from '../../../../domain/inventory/stock-take-tables';
import { periodOf } from '../count-period';
import { isCounted } from './count-fields';

/** A local count with everything that its document is made of. */
export interface CountToSend {
  count: StockTake;
  lines: readonly StockTakeLine[];
  /** The name of its count type. */
  typeName: string;
  /** The service still has the submitted count that this is a copy of. */
  isListed: boolean;
}

export function countDocument({ count, lines, typeName, isListed }: CountToSend): SentCount {
  const { day, beforeTrading } = periodOf(count);
  const isNew = isTrue(count.isNewCount);
  const hasLostItsCount = !isNew && !isListed;
  return {
    ...(!isNew && isListed && { id: count.id }),
    corporateId: count.corporateId,
    companyId: count.companyId,
    typeId: count.typeId,
    description: `${typeName} ${momentFormat(SQLDateParser.getDate(day), 'MMM D, YYYY')}`.trim(),
    status: hasLostItsCount ? null : count.status,
    userId: count.userId,
    counterName: hasLostItsCount ? null : count.counterName,
    countDate: day,
    beforeTrading,
    forceFullCount: count.forceFullCount,
    note: hasLostItsCount ? null : count.note,
    wasteEntry: count.wasteEntry,
    countedDateTime: numberIn(count.countedDateTime),
    countedDateTimeString: count.countedDateTimeString,
    countLines: isTrue(count.wasteEntry)
      ? lines.filter(isCounted).map(sentLine)
      : lines.map(hasLostItsCount ? withNewIds(count) : sentLine).filter(isComplete),
  };
}

/** The document as an update of a submitted count, which has the same products in the same places. */
export function asUpdateOf({ id, countLines }: CountDocument, document: SentCount): SentCount {
  const lineIds = new Map(countLines.map((line) => [placeOf(line), line.id]));
  return {
    ...document,
    id,
    countLines: document.countLines.map((line) => ({
      ...line,
      id: lineIds.get(placeOf(line)) ?? line.id,
      stockTakeId: id,
    })),
  };
}

/**
 * The document of a submitted count with what others have counted since its copy was made: the lines that were not
 * `changed` on this device, and those in places that are new.
 */
export function withCountsOfOthers(
  document: SentCount,
  stored: CountDocument,
  changed: readonly string[],
): SentCount {
  const own = new Set(changed);
  const theirs = new Map(stored.countLines.map((line) => [line.id, line]));
  const places = new Set(document.countLines.map(placeOf));
  const countLines = document.countLines.map((line) => {
    const its = own.has(line.id ?? '') ? undefined : theirs.get(line.id);
    if (!its) return line;
    return {
      ...line,
      caseCountQuantity: numberIn(its.caseCountQuantity),
      packCountQuantity: numberIn(its.packCountQuantity),
      unitCountQuantity: numberIn(its.unitCountQuantity),
    };
  });
  const added = stored.countLines
    .filter((line) => isComplete(line) && !places.has(placeOf(line)))
    .map(({ newProduct: _, ...line }) => line);
  return { ...document, countLines: [...countLines, ...added] };
}

/** Counted lines that the document has to leave out. */
export function linesLeftOut({ count, lines }: Pick<CountToSend, 'count' | 'lines'>) {
  if (isTrue(count.wasteEntry)) return [];
  return lines.filter((line) => isCounted(line) && !isComplete(line));
}

function sentLine({ newProduct: _, ...line }: StockTakeLine): SentCountLine {
  return {
    ...line,
    productCode: codeToSend(line.productCode),
    caseCountSize: numberIn(line.caseCountSize),
    caseCountQuantity: numberIn(line.caseCountQuantity),
    packCountQuantity: numberIn(line.packCountQuantity),
    unitCountQuantity: numberIn(line.unitCountQuantity),
  };
}

function placeOf({ locationId, productId }: SentCountLine): string {
  return `${locationId} ${productId}`;
}

/** The old ids belong to a count that is gone. */
function withNewIds({ companyId, typeId }: StockTake) {
  return (line: StockTakeLine, index: number): SentCountLine => ({
    ...sentLine(line),
    id: `${companyId}${index + 1}`,
    stockTakeId: `${companyId}${typeId}`,
  });
}

function isComplete({ stockTakeId, locationId, productId, stockUnitId }: SentCountLine): boolean {
  return [stockTakeId, locationId, productId, stockUnitId].every((id) => (id ?? '') !== '');
}
