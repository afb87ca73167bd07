// @vitest-environment node
import { expect, test, vi } from 'vitest';
import type { AuthSession, MfaChallenge, PendingRegistration } from '@/core/wire/records';
import { authenticatorCode } from './mfa';
import { PASSWORD, startServer } from './testServer';

type Server = Awaited<ReturnType<typeof startServer>>;

const refresh = async ({ request }: Server, refreshToken: string) => {
  const { status, body } = await request('POST', '/api/auth/refresh', { refreshToken });
  return { status, session: body as AuthSession };
};
const lastCode = ({ mails }: Server) => /code is (\d{6})/.exec(mails.at(-1) ?? '')?.[1] ?? '';

test('refresh tokens rotate, survive a lost answer, and betray a copy', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() });
  const server = await startServer();
  const { refreshToken: first } = await server.signIn('ada');
  const lost = await refresh(server, first);
  const second = await refresh(server, first);
  expect([lost.status, second.status]).toEqual([200, 200]);
  expect(second.session.refreshToken).not.toBe(first);

  const third = await refresh(server, second.session.refreshToken);
  expect(third.status).toBe(200);
  vi.advanceTimersByTime(2 * 60_000);
  // The first token is two generations old by now: whoever holds it copied it.
  expect((await refresh(server, first)).status).toBe(401);
  expect((await refresh(server, third.session.refreshToken)).status).toBe(401);
  expect(JSON.stringify(server.app.world.toSnapshot())).not.toContain(
    third.session.refreshToken.split('.')[1],
  );
  vi.useRealTimers();
});

test('signing out ends the session at once', async () => {
  const server = await startServer();
  const ada = await server.signIn('ada');
  await server.request('POST', '/api/auth/logout', { refreshToken: ada.refreshToken });
  expect((await refresh(server, ada.refreshToken)).status).toBe(401);
  await expect(ada.call('GET', '/api/me')).rejects.toThrow('Please sign in');
});

test('the second factor, a trusted device and a recovery code', async () => {
  const server = await startServer();
  const ben = await server.signIn('ben');
  const { secret } = await ben.call<{ secret: string }>('POST', '/api/me/mfa/setup');
  const { recoveryCodes } = await ben.call<{ recoveryCodes: string[] }>('POST', '/api/me/mfa/setup/verify', {
    code: authenticatorCode(secret),
  });

  const signIn = async (trustedDeviceToken: string | null = null) =>
    (
      await server.request('POST', '/api/auth/login', {
        userName: 'ben',
        password: PASSWORD,
        trustedDeviceToken,
      })
    ).body as MfaChallenge & AuthSession;
  const { challengeToken } = await signIn();
  const verify = (code: string) =>
    server.request('POST', '/api/auth/mfa/verify', { challengeToken, code, trustDevice: true });
  expect((await verify(authenticatorCode(secret))).status).toBe(400); // used up by the set-up
  const { status, body } = await verify(recoveryCodes[0] ?? '');
  expect(status).toBe(200);
  expect((await signIn((body as AuthSession).trustedDeviceToken)).accessToken).toBeTruthy();
  expect(await ben.call('GET', '/api/me/mfa')).toEqual({ enabled: true, recoveryCodesRemaining: 9 });
});

test('registration and reset with mailed codes', async () => {
  const server = await startServer();
  const { request, app } = server;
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
  expect(await verify(lastCode(server))).toMatchObject({
    status: 200,
    body: { user: { emailVerified: true } },
  });

  await request('POST', '/api/auth/forgot', { userName: 'nia' });
  const newPassword = 'another long one';
  const code = lastCode(server);
  expect((await request('POST', '/api/auth/reset-otp', { userName: 'nia', code, newPassword })).status).toBe(
    204,
  );
  const signIn = (password: string) => request('POST', '/api/auth/login', { userName: 'nia', password });
  expect((await signIn(form.password)).status).toBe(401);
  expect((await signIn(newPassword)).status).toBe(200);

  // Guessing a code uses up its attempts.
  await request('POST', '/api/auth/forgot', { userName: 'nia' });
  const good = lastCode(server);
  for (let guess = 0; guess < 5; guess += 1) {
    await request('POST', '/api/auth/reset-otp', { userName: 'nia', code: 'x', newPassword });
  }
  expect(
    (await request('POST', '/api/auth/reset-otp', { userName: 'nia', code: good, newPassword })).status,
  ).toBe(400);
});
