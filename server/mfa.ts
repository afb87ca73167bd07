/** The second factor: time-based codes of an authenticator app, and one-time recovery codes. */
import { createHmac, randomBytes } from 'node:crypto';
import { digest, readableCode } from './secrets';
import type { MfaRecord } from './state';

const STEP_SECONDS = 30;
const RECOVERY_CODES = 10;
const BASE32 = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567';

export function newMfaSecret(): string {
  // Each byte gives one letter through its low five bits. As 256 is a multiple of 32, all letters
  // are equally likely, and 32 letters carry 160 bits.
  return Array.from(randomBytes(32), (byte) => BASE32[byte & 31]).join('');
}

export function authenticatorUri(userName: string, secret: string): string {
  return `otpauth://totp/Velmora:${encodeURIComponent(userName)}?secret=${secret}&issuer=Velmora`;
}

/** The six digits that an authenticator shows during a time step. */
export function authenticatorCode(secret: string, step = currentStep()): string {
  // Five bits per letter, so B, at index 1, becomes 00001. The 32 letters of a new secret make 20
  // bytes; leftover bits that fill no byte are dropped.
  const bits = [...secret].map((letter) => BASE32.indexOf(letter).toString(2).padStart(5, '0')).join('');
  const key = Buffer.from((bits.match(/.{8}/g) ?? []).map((byte) => Number.parseInt(byte, 2)));
  const counter = Buffer.alloc(8);
  counter.writeBigUInt64BE(BigInt(step));
  const mac = createHmac('sha1', key).update(counter).digest();
  // The last four bits choose where to read. Even at 15 the four bytes end within the 20 of a
  // SHA-1 digest.
  const offset = (mac.at(-1) ?? 0) & 15;
  return String((mac.readUInt32BE(offset) & 0x7fffffff) % 1_000_000).padStart(6, '0');
}

/** Accepts a code once, allowing for a clock that is a step off. */
export function acceptAuthenticatorCode(mfa: MfaRecord, given: string): boolean {
  const now = currentStep();
  const code = given.replaceAll(' ', '');
  // Steps up to the last accepted one are out. If that was 100 and it is still 100 now, only the
  // code of 101 passes.
  const step = [now - 1, now, now + 1].find(
    (one) => one > mfa.lastStep && authenticatorCode(mfa.secret, one) === code,
  );
  if (step === undefined) return false;
  mfa.lastStep = step;
  return true;
}

export function acceptRecoveryCode(mfa: MfaRecord, given: string): boolean {
  const at = mfa.recoveryHashes.indexOf(digest(normalise(given)));
  if (at < 0) return false;
  // A code works once, as its digest leaves the record here.
  mfa.recoveryHashes.splice(at, 1);
  return true;
}

export function replaceRecoveryCodes(mfa: MfaRecord): string[] {
  const codes = Array.from({ length: RECOVERY_CODES }, () => readableCode(3));
  // Only digests are kept, so the returned codes cannot be read from the record later. All earlier
  // codes stop working.
  mfa.recoveryHashes = codes.map((code) => digest(normalise(code)));
  return codes;
}

const currentStep = () => Math.floor(Date.now() / 1000 / STEP_SECONDS);
const normalise = (code: string) => code.toUpperCase().replace(/[^A-Z0-9]/g, '');
