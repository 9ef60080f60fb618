import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import type {
  Transaction,
  TransactionLine,
} from '../../../common/transactions/transaction-records';

/** Alike for transactions with the same quantities of the same products, which the service may have rounded. */
export function figuresOf(
  lines: readonly TransactionLine[],
  quantityOf: (line: TransactionLine) => number,
): string {
  const figures = lines
    .filter((line) => quantityOf(line) > 0)
    .map((line) => `${line.productId} ${quantityOf(line).toFixed(2)}`);
  return bytesToHex(sha256(utf8ToBytes(figures.sort().join('\n'))));
}

/** Lines of the service that the device does not know. */
export function newLinesOf(stored: Transaction, sent: Transaction): TransactionLine[] {
  const known = [...sent.transactionLines, ...(sent.deletedTransactionLines ?? [])];
  const ids = new Set(known.map(({ id }) => id));
  return stored.transactionLines.filter(({ id }) => !ids.has(id));
}

/** Takes out of such lines what the service has stored of a line that has no id yet. */
export function claimLine(
  unclaimed: TransactionLine[],
  { productId }: TransactionLine,
): TransactionLine | undefined {
  const at = unclaimed.findIndex((line) => line.productId === productId);
  return at < 0 ? undefined : unclaimed.splice(at, 1)[0];
}
