/** An id as settings, screens and the server hand it over. A missing one matches no row. */
export type Id = string | number | null | undefined;

/** The attempts of `StoredTable.freeId` for an id drawn from the clock, which can repeat: the id, then others. */
export function orAnother(id: string): (attempt: number) => string {
  return (attempt) => (attempt ? `${id}${attempt}` : id);
}

/** Keys the copy of a supplier transaction: the server's id, for a new one an id of supplier and time. */
export function transactionLocalId(
  transaction: { id?: Id; partnerCompanyId?: Id },
  now: number,
): string {
  const supplier = String(transaction.partnerCompanyId ?? '').slice(-4);
  return String(transaction.id || `${supplier}${now % 100000000}`);
}

/** Keys a line of such a copy: the server's id, for a new line a random number. */
export function lineLocalId(line: { id?: Id }, now: number): string {
  return String(line.id || randomLocalId(now));
}

/** Keys a delivery temperature check. */
export function randomLocalId(now: number): string {
  return String(Math.floor(Math.random() * 1000000000000) + 1 + (now % 100000000));
}
