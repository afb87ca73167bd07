/** Six-digit codes that prove someone reads a mailbox. */
import { createHmac } from 'node:crypto';
import type { Mailer } from './mail';
import { badRequest, Refusal } from './refusal';
import { newSecret } from './secrets';
import type { MailedCodeRecord, World } from './state';

const HOUR_MS = 3600_000;
const VALID_MS = 15 * 60_000;
/** With the attempts below, this keeps guessing hopeless. */
const MAX_PER_HOUR = 10;

type CodePurpose = 'registration' | 'reset' | 'verify' | 'email-change';

/** In an hour, whether the code is replaced or not. */
const ATTEMPTS: Record<CodePurpose, number> = {
  registration: 5,
  verify: 5,
  'email-change': 5,
  // Anybody can guess at these. Each address has a few tries of its own, and this is for all of them together.
  reset: 50,
};
/** With every mail there are these again, or strangers who guess could keep the owner out for an hour. */
const ATTEMPTS_AT_LEAST = 5;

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

  /** Mails the same code again while it is good: with a new one, a stranger could spoil what the owner has at hand. */
  async send(purpose: CodePurpose, whom: string, { email, subject, registration }: Letter): Promise<void> {
    const id = `${purpose}:${whom}`;
    const time = Date.now();
    this.forgetOld(time - HOUR_MS);
    const former = this.world.mailedCodes.get(id);
    const sentAt = (former?.sentAt ?? []).filter((at) => time - at < HOUR_MS);
    const isCurrent = former !== undefined && former.expiresAt > time;
    // Only while a code waits in the mailbox: else strangers could ask until the owner gets none for an hour.
    if (isCurrent && sentAt.length >= MAX_PER_HOUR)
      throw new Refusal(429, 'Too many codes were sent. Try again in 15 minutes.');
    const isGood = isCurrent && former.attemptsLeft > 0 && former.email === email;
    const isCounted = former !== undefined && former.countedUntil > time;
    const record: MailedCodeRecord = {
      id,
      seed: isGood ? former.seed : newSecret(),
      expiresAt: time + VALID_MS,
      attemptsLeft: isCounted ? Math.max(ATTEMPTS_AT_LEAST, former.attemptsLeft) : ATTEMPTS[purpose],
      countedUntil: isCounted ? former.countedUntil : time + HOUR_MS,
      sentAt: [...sentAt, time],
      email,
      registration,
    };
    this.world.mailedCodes.set(id, record);
    await this.mail.send(email, subject, `Your code is ${this.codeOf(record)}. It is good for 15 minutes.`);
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
    if (!usable || code !== this.codeOf(record)) {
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

  /** Worked out each time, so that no code is stored. */
  private codeOf({ id, seed }: MailedCodeRecord): string {
    const mac = createHmac('sha256', this.world.keys.tokenSecret).update(`${id}:${seed}`).digest();
    return String(mac.readUInt32BE() % 1_000_000).padStart(6, '0');
  }
}
