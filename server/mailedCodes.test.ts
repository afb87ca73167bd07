// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MailedCodes } from './mailedCodes';
import { createWorld } from './state';

const MINUTE_MS = 60_000;
const EMAIL = 'ada@home.example';

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

/**
 * Every code here is for the purpose "reset" and for "ada", so asking with another address
 * replaces the same record.
 */
function mailbox() {
  const mailed: string[] = [];
  const codes = new MailedCodes(createWorld(), {
    send: async (_to, _subject, body) => void mailed.push(/\d{6}/.exec(body)?.[0] ?? ''),
  });
  return {
    newest: () => mailed.at(-1) ?? '',
    ask: (email = EMAIL) => codes.send('reset', 'ada', { email, subject: 'Reset' }),
    use: (code: string) => codes.redeem('reset', 'ada', code),
  };
}
type Mailbox = ReturnType<typeof mailbox>;

/**
 * An "x" can't equal six digits, so each call throws and uses up one attempt.
 */
const guess = ({ use }: Mailbox, times: number) => {
  for (let guessed = 0; guessed < times; guessed += 1) expect(() => use('x')).toThrow('Invalid');
};

test.each<[string, boolean, (box: Mailbox) => unknown]>([
  [
    'stays good when it is asked for again and guessed at',
    true,
    async (box) => {
      guess(box, 10);
      // With the one sent before this step, these make ten, the most in an hour while a code is
      // current. The next is refused.
      for (let asked = 0; asked < 9; asked += 1) await box.ask();
      await expect(box.ask()).rejects.toThrow('Too many codes');
    },
  ],
  ['ends after fifty guesses', false, (box) => guess(box, 50)],
  ['ends after a quarter of an hour', false, () => vi.advanceTimersByTime(15 * MINUTE_MS)],
  ['ends when it goes to another mailbox', false, (box) => box.ask('ben@home.example')],
])('a mailed code %s', async (_, isGood, happen) => {
  const box = mailbox();
  await box.ask();
  const code = box.newest();
  await happen(box);
  if (isGood) expect(box.use(code).email).toBe(EMAIL);
  else expect(() => box.use(code)).toThrow('Invalid');
});

test('the guesses of an hour count for the next codes too, but never shut the owner out', async () => {
  const box = mailbox();
  await box.ask();
  guess(box, 50);
  await box.ask();
  // The new mail raised the attempts from 0 to 5, not back to 50, so these five use them up.
  guess(box, 5);
  expect(() => box.use(box.newest())).toThrow('Invalid');
  await box.ask();
  expect(box.use(box.newest()).email).toBe(EMAIL);

  // As many as one address may make, for three hours.
  for (let quarter = 0; quarter < 12; quarter += 1) {
    // The redeemed record is gone, so counting starts again at 50. Five rounds fall within an hour
    // and leave 25; the sixth, at 70 minutes, gets a fresh 50.
    await box.ask();
    guess(box, 5);
    vi.advanceTimersByTime(14 * MINUTE_MS);
  }
  await box.ask();
  guess(box, 5);
  expect(box.use(box.newest()).email).toBe(EMAIL);
});

test('whoever asks all the time keeps nobody from a code later on', async () => {
  const box = mailbox();
  for (let asked = 0; asked < 10; asked += 1) await box.ask();
  // A code is good only while its expiry lies ahead, so at exactly 15 minutes it has ended. The
  // limit of ten applies only beside a current code, so the next request passes.
  vi.advanceTimersByTime(15 * MINUTE_MS);
  await box.ask();
  expect(box.use(box.newest()).email).toBe(EMAIL);
});
