/** Six-digit codes that prove someone reads a mailbox. */
import { createHmac } from 'node:crypto';
import type { Mailer } from './mail';
import { badRequest, Refusal } from './refusal';
import { sixDigits } from './secrets';
import type { MailedCodeRecord, World } from './state';

const HOUR_MS = 3600_000;
const VALID_MS = 15 * 60_000;
const ATTEMPTS = 5;
/** With the attempts above, this keeps guessing hopeless. */
const MAX_PER_HOUR = 10;

type CodePurpose = 'registration' | 'reset' | 'verify' | 'email-change';

interface Letter {
  email: string;
  subject: string;
  registration?: MailedCodeRecord['registration'];
}

export class MailedCodes {
  constructor(
    private readonly world: World,
    private readonly mail: Mailer,
  ) {}

  /** Replaces the earlier code for the same purpose and subject. */
  async send(purpose: CodePurpose, whom: string, { email, subject, registration }: Letter): Promise<void> {
    const id = `${purpose}:${whom}`;
    const time = Date.now();
    this.forgetOld(time - HOUR_MS);
    const sentAt = (this.world.mailedCodes.get(id)?.sentAt ?? []).filter((at) => time - at < HOUR_MS);
    if (sentAt.length >= MAX_PER_HOUR)
      throw new Refusal(429, 'Too many codes were sent. Try again in an hour.');
    const code = sixDigits();
    this.world.mailedCodes.set(id, {
      id,
      hash: this.hash(id, code),
      expiresAt: time + VALID_MS,
      attemptsLeft: ATTEMPTS,
      sentAt: [...sentAt, time],
      email,
      registration,
    });
    await this.mail.send(email, subject, `Your code is ${code}. It is good for 15 minutes.`);
  }

  /** What a code was sent for, as long as it can still be typed in or sent again. */
  pending(purpose: CodePurpose, whom: string): MailedCodeRecord | undefined {
    return this.world.mailedCodes.get(`${purpose}:${whom}`);
  }

  /** Accepts a code once; wrong ones use up its attempts. */
  redeem(purpose: CodePurpose, whom: string, code: string): MailedCodeRecord {
    const id = `${purpose}:${whom}`;
    const record = this.world.mailedCodes.get(id);
    const usable = record && record.attemptsLeft > 0 && record.expiresAt > Date.now();
    if (!usable || this.hash(id, code) !== record.hash) {
      if (record) record.attemptsLeft -= 1;
      throw badRequest('Invalid or expired code.');
    }
    this.world.mailedCodes.delete(id);
    return record;
  }

  /** Registrations that were never finished hold an address and a password. */
  private forgetOld(before: number): void {
    for (const { id, expiresAt } of this.world.mailedCodes.values()) {
      if (expiresAt < before) this.world.mailedCodes.delete(id);
    }
  }

  private hash(id: string, code: string): string {
    return createHmac('sha256', this.world.keys.tokenSecret).update(`${id}:${code}`).digest('base64url');
  }
}
