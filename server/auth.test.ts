// @vitest-environment node
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { AuthSession, MfaChallenge, PendingRegistration } from '@/core/wire/account';
import { authenticatorCode } from './mfa';
import { PASSWORD, type Person, startServer } from './testServer';

/**
 * Plays through signing in against one running server: sessions that renew, limits on guessing,
 * the second factor, replaced passwords and mailed codes. The tests share that server, so its
 * users, mails and counted attempts carry over from one to the next. `request` hands back the
 * status of a refusal, while a person's `call` throws, which decides how each step is checked.
 * Where an answer alone would not show or reach a state, a test reads or changes `app.world`
 * directly.
 */
const { app, base, mails, request, signIn } = await startServer(afterAll, { trustedProxy: '127.0.0.1' });

// A code of the second factor must not expire between two lines of a test.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: Date.now() }));
afterEach(() => void vi.useRealTimers());

/**
 * The cast fits only an answer of 200. After a refusal the body is an error, so look at the status
 * before using `session`.
 */
const refresh = async (refreshToken: string) => {
  const { status, body } = await request('POST', '/api/auth/refresh', { refreshToken });
  return { status, session: body as AuthSession };
};
const requestFrom = async (address: string, path: string, form: object) => {
  const headers = { 'Content-Type': 'application/json', 'X-Forwarded-For': `made.up, ${address}` };
  return (await fetch(base + path, { method: 'POST', headers, body: JSON.stringify(form) })).status;
};
/**
 * Reads the newest mail only, so call it after the request that sends the code has been answered
 * and before anything else sends a mail.
 */
const lastCode = () => /code is (\d{6})/.exec(mails.at(-1) ?? '')?.[1] ?? '';

test('refresh tokens rotate, survive a lost answer, and betray a copy', async () => {
  const { refreshToken: first } = await signIn('ada');
  const lost = await refresh(first);
  // Uses the first token again, as a client would whose answer got lost on the way.
  const second = await refresh(first);
  expect([lost.status, second.status]).toEqual([200, 200]);
  expect(second.session.refreshToken).not.toBe(first);

  const third = await refresh(second.session.refreshToken);
  expect(third.status).toBe(200);
  // Moves Date and nothing else: performance.now(), by which attempts are counted, is not faked
  // and does not jump along.
  vi.advanceTimersByTime(2 * 60_000);
  // The first token is two generations old by now: whoever holds it copied it.
  expect((await refresh(first)).status).toBe(401);
  // The newest token falls too. The server can't tell which holder is the real one, so a reused
  // old token ends the session for both.
  expect((await refresh(third.session.refreshToken)).status).toBe(401);
  expect(JSON.stringify([...app.world.sessions.values()])).not.toContain(
    third.session.refreshToken.split('.')[1],
  );
});

test('guesses made all at once are counted too, for each address behind the proxy', async () => {
  const guessFrom = (address: string) =>
    requestFrom(address, '/api/auth/login', { userName: 'nobody', password: 'a guess' });
  // All twelve are sent before any answer is awaited. Ten may be tried, so two are refused; if
  // only finished failures counted, more than ten would slip through.
  const answers = await Promise.all(Array.from({ length: 12 }, () => guessFrom('10.0.0.1')));
  expect(answers.filter((status) => status === 429)).toHaveLength(2);
  expect(await guessFrom('10.0.0.2')).toBe(401);
});

test('signing out ends the session at once', async () => {
  const ada = await signIn('ada');
  await request('POST', '/api/auth/logout', { refreshToken: ada.refreshToken });
  expect((await refresh(ada.refreshToken)).status).toBe(401);
  await expect(ada.call('GET', '/api/me')).rejects.toThrow('Please sign in');
});

test('the second factor, a trusted device and a recovery code', async () => {
  const ben = await signIn('ben');
  const { secret } = await ben.call<{ secret: string }>('POST', '/api/me/mfa/setup');
  const { recoveryCodes } = await ben.call<{ recoveryCodes: string[] }>('POST', '/api/me/mfa/setup/verify', {
    code: authenticatorCode(secret),
  });

  // The answer is either a challenge or a session, depending on whether the device token is
  // accepted, hence the cast to both.
  const again = async (trustedDeviceToken: string | null = null) =>
    (
      await request('POST', '/api/auth/login', {
        userName: 'ben',
        password: PASSWORD,
        trustedDeviceToken,
      })
    ).body as MfaChallenge & AuthSession;
  const { challengeToken } = await again();
  // Both tries below answer the same challenge, so a wrong code must not use it up.
  const verify = (code: string) =>
    request('POST', '/api/auth/mfa/verify', { challengeToken, code, trustDevice: true });
  expect((await verify(authenticatorCode(secret))).status).toBe(400); // used up by the set-up
  const { status, body } = await verify(recoveryCodes[0] ?? '');
  expect(status).toBe(200);
  expect((await again((body as AuthSession).trustedDeviceToken)).accessToken).toBeTruthy();
  expect(await ben.call('GET', '/api/me/mfa')).toEqual({ enabled: true, recoveryCodesRemaining: 9 });
});

const NEW_PASSWORD = 'another long one';

// Each row replaces the password in its own way and under its own user name, so that neither run
// meets the other's second factor or sessions.
test.each<[string, string, (owner: Person, knower: Person) => Promise<unknown>]>([
  [
    'change',
    'cleo',
    (owner) =>
      owner.call('POST', '/api/me/password', { currentPassword: PASSWORD, newPassword: NEW_PASSWORD }),
  ],
  [
    'reset',
    'dan',
    async (_, knower) => {
      await request('POST', '/api/auth/forgot', { userName: 'dan' });
      const form = { userName: 'dan', code: lastCode(), newPassword: NEW_PASSWORD };
      // Not awaited: the change below, proven with the old password, must arrive while the reset
      // is under way. If it still won, the login with the new password at the end would fail.
      const reset = request('POST', '/api/auth/reset-otp', form);
      const passwords = { currentPassword: PASSWORD, newPassword: PASSWORD };
      await knower.call('POST', '/api/me/password', passwords).catch(() => undefined);
      return reset;
    },
  ],
])('nobody outlives the %s of a password by what the old one still opened', async (_, userName, replace) => {
  const owner = await signIn(userName);
  const user = app.world.users.get(owner.user.id);
  Object.assign(user ?? {}, { email: `${userName}@home.example`, emailVerified: true });
  await owner.call('POST', '/api/me/push-tokens', { platform: 'android', token: `phone of ${userName}` });
  // Signs in before the second factor is set up, so the password alone is enough here.
  const knower = await signIn(userName);
  const { secret } = await owner.call<{ secret: string }>('POST', '/api/me/mfa/setup');
  const proof = { code: authenticatorCode(secret) };
  const verified = await owner.call<{ recoveryCodes: string[] }>('POST', '/api/me/mfa/setup/verify', proof);
  const logIn = (password: string) => request('POST', '/api/auth/login', { userName, password });

  const before = await logIn(PASSWORD);
  const replaced = replace(owner, knower);
  // Passwords are checked one at a time, so one of these is still waiting when the new one is stored.
  const meanwhile = await Promise.all([logIn(PASSWORD), logIn(PASSWORD)]);
  await replaced;
  // Each round takes a fresh recovery code, so a 400 can't come from a used one. It must come from
  // the challenge, whether it was opened before the change, during it or not at all.
  for (const { body } of [before, ...meanwhile]) {
    const { challengeToken = '' } = body as MfaChallenge;
    const answer = { challengeToken, code: verified.recoveryCodes.pop(), trustDevice: true };
    expect((await request('POST', '/api/auth/mfa/verify', answer)).status).toBe(400);
  }
  expect((await logIn(NEW_PASSWORD)).status).toBe(200);
  expect(user?.pushTokens).toEqual([]);
});

test('registration and reset with mailed codes', async () => {
  const form = {
    inviteCode: app.demo.inviteCode,
    userName: 'nia',
    password: 'long enough',
    email: 'nia@home.example',
  };
  const { pendingToken } = (await request('POST', '/api/auth/register', form)).body as PendingRegistration;
  const verify = (code: string) =>
    request('POST', '/api/auth/verify-registration', { token: pendingToken, code });
  expect(await verify('nope')).toEqual({ status: 400, body: { error: 'Invalid or expired code.' } });
  expect(await verify(lastCode())).toMatchObject({
    status: 200,
    body: { user: { emailVerified: true } },
  });

  await request('POST', '/api/auth/forgot', { userName: 'nia' });
  const newPassword = 'another long one';
  const code = lastCode();
  expect((await request('POST', '/api/auth/reset-otp', { userName: 'nia', code, newPassword })).status).toBe(
    204,
  );
  const logIn = (password: string) => request('POST', '/api/auth/login', { userName: 'nia', password });
  expect((await logIn(form.password)).status).toBe(401);
  expect((await logIn(newPassword)).status).toBe(200);

  const reset = (address: string, code: string) =>
    requestFrom(address, '/api/auth/reset-otp', { userName: 'nia', code, newPassword });
  const nia = [...app.world.users.values()].find(({ userName }) => userName === 'nia');
  await request('POST', '/api/auth/forgot', { userName: 'nia' });
  Object.assign(nia ?? {}, { email: 'nia@work.example' });
  expect(await reset('10.0.0.3', lastCode()), 'a code in the former mailbox').toBe(400);

  // Guessing uses up the attempts of an address, and of nobody else.
  await request('POST', '/api/auth/forgot', { userName: 'nia' });
  for (let guess = 0; guess < 5; guess += 1) expect(await reset('10.0.0.1', 'x')).toBe(400);
  expect(await reset('10.0.0.1', lastCode())).toBe(429);
  // The same code that was just refused with 429 works from another address, so wrong guesses
  // block the guesser and do not void the code.
  expect(await reset('10.0.0.2', lastCode())).toBe(204);
});
