import { pbkdf2 } from '@noble/hashes/pbkdf2.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, hexToBytes, randomBytes, utf8ToBytes } from '@noble/hashes/utils.js';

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

/** The same value made beside the screen, which a whole staff list of them would stop. */
export async function makeCheckValueAside(secret: string): Promise<string> {
  if (!crypto.subtle) return makeCheckValue(secret); // a page without https
  const salt = randomBytes(16);
  const key = await crypto.subtle.importKey('raw', utf8ToBytes(secret), 'PBKDF2', false, [
    'deriveBits',
  ]);
  const derivation = { name: 'PBKDF2', hash: 'SHA-256', salt, iterations: ROUNDS };
  const bits = await crypto.subtle.deriveBits(derivation, key, 256);
  return [ROUNDS, bytesToHex(salt), bytesToHex(new Uint8Array(bits))].join(':');
}
