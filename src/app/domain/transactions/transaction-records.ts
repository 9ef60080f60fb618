import { numberIn, toJson } from '../../core/database/rows';
import type { BindValue } from '../../core/database/sql-runner';
import {
  lineColumnNames,
  type TransactionHeader,
  type TransactionHeaderRecord,
  type TransactionLineRecord,
} from './transaction-tables';

/** A header as it is stored. */
export function storedHeader(header: TransactionHeaderRecord) {
  return {
    ...header,
    altRef: header.altRef || '',
    ourRef: header.ourRef || '',
    yourRef: header.yourRef || '',
    transactionNote: header.transactionNote || '',
    // Empty text is a tax of 0: a document without one stays without.
    taxTotal: header.taxTotal === null ? null : header.taxTotal || '',
    ediHeaderId: header.ediHeaderId || '',
    refundReason: heldJson(header.refundReason),
  };
}

/** The tax total of a stored header, as it came. */
export function taxTotalIn({ taxTotal }: Pick<TransactionHeader, 'taxTotal'>): number | null {
  return taxTotal === '' ? 0 : numberIn(taxTotal);
}

/** A record as JSON text. One that was read from the store is JSON already. */
export function heldJson(record: unknown): string {
  return typeof record === 'string' ? record : toJson(record);
}

/** A line as a copied list holds it: what the line lacks is empty text. */
export function importedLine(line: TransactionLineRecord) {
  const held: TransactionLineRecord = {
    preferred: false,
    ...line,
    haccpTemperatureCheck: heldJson(line.haccpTemperatureCheck),
  };
  return fieldsOf(held as Record<string, BindValue>, lineColumnNames, '');
}

/** The named fields of a record; other fields stay out. */
export function fieldsOf<Name extends string>(
  record: { readonly [field in Name]?: BindValue },
  names: readonly Name[],
  missing: BindValue = null,
): Record<Name, BindValue> {
  const fields = names.map((name) => [name, record[name] ?? missing]);
  return Object.fromEntries(fields) as Record<Name, BindValue>;
}
