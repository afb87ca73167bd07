/** Passwords, random tokens and the forms in which they may be stored. */
import { createHash, randomBytes, randomInt, scrypt, timingSafeEqual } from 'node:crypto';
import { FairQueue } from './fairQueue';

export const TOO_MANY_SIGN_INS = 'Too many people are signing in. Try again in a moment.';

const KEY_BYTES = 32;
/** Costs about 50 ms and 32 MB per attempt. */
const SCRYPT_COST = { N: 32768, r: 8, p: 1, maxmem: 64 * 1024 * 1024 };

/** Hashing shares its few threads with the database: one at a time leaves it the others. */
const hashing = new FairQueue(TOO_MANY_SIGN_INS);

interface Turn {
  /** The address that asks: each has its turn. */
  from: string;
  /** Runs when the turn has come, and may still refuse. What it counts or uses up is not lost to a full queue. */
  begin?(): void;
}

const derive = (password: string, salt: Buffer, { from, begin }: Turn): Promise<Buffer> =>
  hashing.run(from, async () => {
    begin?.();
    return new Promise((resolve, reject) => {
      scrypt(password, salt, KEY_BYTES, SCRYPT_COST, (error, key) => (error ? reject(error) : resolve(key)));
    });
  });

export async function hashPassword(password: string, turn: Turn): Promise<string> {
  const salt = randomBytes(16);
  return `${salt.toString('base64url')}.${(await derive(password, salt, turn)).toString('base64url')}`;
}

/** Takes as long for an unknown person as for a known one, so that names can't be probed by time. */
export async function checkPassword(
  password: string,
  stored: string | null | undefined,
  turn: Turn,
): Promise<boolean> {
  const [salt = '', key = ''] = (stored ?? '').split('.');
  const expected = Buffer.from(key, 'base64url');
  const given = await derive(password, Buffer.from(salt, 'base64url'), turn);
  return expected.length === given.length && timingSafeEqual(given, expected);
}

/** For random tokens only: they are long enough that a fast hash keeps them safe. */
export const digest = (token: string): string => createHash('sha256').update(token).digest('base64url');

export const newSecret = (): string => randomBytes(32).toString('base64url');

/** Easy to read aloud: no letters that look like digits. */
export function readableCode(groups: number, groupLength = 4): string {
  const letters = 'ABCDEFGHJKMNPQRSTUVWXYZ23456789';
  const group = () => Array.from({ length: groupLength }, () => letters[randomInt(letters.length)]).join('');
  return Array.from({ length: groups }, group).join('-');
}
