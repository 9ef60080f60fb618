import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

/** Alike for records with the same entries, in whatever order they were typed. It tells nothing of them. */
export function digestOf(record: object): string {
  return bytesToHex(sha256(utf8ToBytes(JSON.stringify(record, (_, value) => ordered(value)))));
}

/** Without what is empty: a field that was typed in and cleared is as one that nobody has touched. */
function ordered(value: unknown): unknown {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return value;
  const filled = Object.entries(value).filter(([, its]) => its !== '' && its != null);
  return Object.fromEntries(filled.sort(([one], [other]) => (one < other ? -1 : 1)));
}
