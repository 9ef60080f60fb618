/*
 * Hashes passwords with scrypt into "salt:hash", both in hex, and checks a password by hashing it
 * again with the stored salt.
 */
import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

/** Cheap on purpose: sample passwords are hashed at every start. */
const COST = { N: 1024 };

export function hashPassword(password: string): string {
  const salt = randomBytes(16);
  return `${salt.toString('hex')}:${scryptSync(password, salt, 32, COST).toString('hex')}`;
}

export function passwordMatches(password: string, stored: string): boolean {
  const [salt, hash] = stored.split(':').map((part) => Buffer.from(part, 'hex'));
  // The 32 must equal the length in `hashPassword`, as `timingSafeEqual` throws when lengths
  // differ.
  return timingSafeEqual(scryptSync(password, salt, 32, COST), hash);
}
