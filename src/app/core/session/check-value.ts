import { pbkdf2 } from '@noble/hashes/pbkdf2.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, hexToBytes, randomBytes } from '@noble/hashes/utils.js';

const ROUNDS = 20_000;

/**
 * What is kept of a PIN or password to compare later entries with: a salted hash, as
 * "rounds:salt:hash". The secret cannot be read back from it.
 */
export function makeCheckValue(secret: string): string {
  const salt = randomBytes(16);
  return [ROUNDS, bytesToHex(salt), hash(secret, salt, ROUNDS)].join(':');
}

export function matchesCheckValue(typed: string, checkValue: string | null | undefined): boolean {
  const [, rounds, salt, expected] = /^(\d+):([0-9a-f]+):([0-9a-f]+)$/.exec(checkValue ?? '') ?? [];
  if (!expected) return false;
  return hash(typed, hexToBytes(salt), Number(rounds)) === expected;
}

function hash(secret: string, salt: Uint8Array, rounds: number): string {
  return bytesToHex(pbkdf2(sha256, secret, salt, { c: rounds, dkLen: 32 }));
}
