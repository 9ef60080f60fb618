import { pbkdf2 } from '@noble/hashes/pbkdf2.js';
import { sha1 } from '@noble/hashes/legacy.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { toBytes } from './printer-commands';

/** The pre-shared key that a WPA network derives from its pass phrase and name (IEEE 802.11i). */
export function getWpaPskKeyFromPassphrase(passphrase: string, ssid: string): string {
  const options = { c: 4096, dkLen: 32 };
  return bytesToHex(pbkdf2(sha1, toBytes(passphrase), toBytes(ssid), options));
}
