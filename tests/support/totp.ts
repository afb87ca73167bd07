/*
 * Hashes the number of time steps since 1970 with the decoded secret and cuts six digits out of
 * the result.
 */
import { createHmac } from 'node:crypto';

const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567';
const STEP_MS = 30_000;

/** What an authenticator app shows for a base32 secret (RFC 6238: SHA-1, 30 s, 6 digits). */
export function totp(secret: string, at = Date.now()): string {
  // Each letter gives five bits, and a tail shorter than a byte is dropped below: 16 letters make
  // 80 bits, thus 10 bytes.
  const bits = [...secret.replace(/[\s=]/g, '').toUpperCase()]
    .map((letter) => ALPHABET.indexOf(letter).toString(2).padStart(5, '0'))
    .join('');
  const key = Buffer.from((bits.match(/.{8}/g) ?? []).map((byte) => Number.parseInt(byte, 2)));
  const counter = Buffer.alloc(8);
  counter.writeBigUInt64BE(BigInt(Math.floor(at / STEP_MS)));
  const hash = createHmac('sha1', key).update(counter).digest();
  // From 0 to 15, so the four bytes read end within the 20 of the hash.
  const offset = (hash.at(-1) ?? 0) & 15;
  // The mask clears the top bit, and the padding keeps leading zeros: 1234 becomes 001234.
  return String((hash.readUInt32BE(offset) & 0x7fffffff) % 1_000_000).padStart(6, '0');
}
