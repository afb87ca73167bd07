/*
 * Signs people in and out and keeps the page's tokens in step with the server. The ways in that
 * yield a session end in `beginSession`, which stores its tokens under a new generation. `logout`
 * takes a new generation too and compares it after waiting, so that whichever began later wins.
 * Registration and sign-in with a second factor take two calls, and tokens are stored only after
 * the second.
 */
import { API_BASE_URL } from '@/core/config';
import type { AuthSession } from '@/core/wire/account';
import { endpoints } from '@/core/wire/endpoints';
import { ApiError } from './apiError';
import { connectionToken, tryRefresh } from './refresh';
import { apiRequest, call } from './request';
import {
  applyTokens,
  currentGeneration,
  hasSession,
  nextGeneration,
  readRefreshToken,
  readTrustedDeviceToken,
  removeRefreshToken,
  setAccessToken,
  storeTrustedDeviceToken,
} from './tokens';

/** Signing in and out: the calls that also take over or give up the session's tokens. */
export const sessionApi = {
  tryRefresh,
  connectionToken,
  hasSession,

  async login(userName: string, password: string) {
    const trustedDeviceToken = await readTrustedDeviceToken();
    const answer = await call('login', {}, { body: { userName, password, trustedDeviceToken } });
    // An answer that asks for a second factor has no tokens yet. The caller goes on with
    // `completeMfaLogin`.
    if (!('mfaRequired' in answer)) await beginSession(answer);
    return answer;
  },

  completeMfaLogin: async (challengeToken: string, code: string, trustDevice: boolean) =>
    beginSession(await call('completeMfaLogin', {}, { body: { challengeToken, code, trustDevice } })),

  // Starts no session; `verifyRegistration` does that once the code is confirmed.
  register: (
    inviteCode: string,
    userName: string,
    password: string,
    displayName: string | undefined,
    email: string,
  ) => call('register', {}, { body: { inviteCode, userName, password, displayName, email } }),

  verifyRegistration: async (token: string, code: string) =>
    beginSession(await call('verifyRegistration', {}, { body: { token, code } })),

  resendRegistration: (token: string) => call('resendRegistration', {}, { body: { token } }),

  /** Opened in the system browser; `inApp` brings the answer back through a deep link. */
  googleStartUrl: (state: string, inApp = false) =>
    `${API_BASE_URL}/api/auth/google/start?state=${state}${inApp ? '&app=1' : ''}`,

  // A failed request counts as not enabled, so this never rejects.
  googleEnabled: () =>
    call('googleConfig', {}).then(
      ({ enabled }) => enabled,
      () => false,
    ),

  async googleComplete(state: string, code: string) {
    const trustedDeviceToken = await readTrustedDeviceToken();
    const answer = await call('googleComplete', {}, { body: { state, code, trustedDeviceToken } });
    if ('accessToken' in answer) await beginSession(answer);
    return answer;
  },

  googleSignup: async (state: string, inviteCode: string, userName: string, displayName?: string) =>
    beginSession(await call('googleSignup', {}, { body: { state, inviteCode, userName, displayName } })),

  async logout(): Promise<void> {
    // Comes before the first wait, so that a refresh already under way finds its generation
    // outdated and stores nothing.
    const generation = nextGeneration();
    const refreshToken = await readRefreshToken();
    // A server that fails or can't be reached must not keep people signed in on this page.
    if (refreshToken) await endOnServer(refreshToken).catch(() => undefined);
    // If sign-out took generation 5 and a sign-in meanwhile took 6, the tokens now belong to the
    // newcomer and stay.
    if (generation !== currentGeneration()) return;
    setAccessToken(null);
    await removeRefreshToken(generation);
  },

  forgotPassword: (userName: string) => call('forgotPassword', {}, { body: { userName } }),
  resetWithOtp: (userName: string, code: string, newPassword: string) =>
    call('resetWithOtp', {}, { body: { userName, code, newPassword } }),
};

async function beginSession(session: AuthSession): Promise<AuthSession> {
  // The generation is raised only once the server has agreed, so a failed sign-in leaves the
  // running session alone.
  await applyTokens(session, nextGeneration());
  if (session.trustedDeviceToken) await storeTrustedDeviceToken(session.trustedDeviceToken);
  return session;
}

/** Renewing an expired session replaces its refresh token, so the repeat must name the new one. */
async function endOnServer(refreshToken: string): Promise<void> {
  // `false` turns off the repeat in `apiRequest`, which would send the same body with the old
  // refresh token again.
  const send = (token: string) =>
    apiRequest(
      endpoints.logout.path,
      { method: endpoints.logout.method, body: JSON.stringify({ refreshToken: token }) },
      false,
    );
  try {
    await send(refreshToken);
  } catch (error) {
    // The refresh is tried only after a 401. Other errors, and a refresh that fails, pass the
    // first error on.
    if (!(error instanceof ApiError && error.status === 401 && (await tryRefresh()))) throw error;
    const renewed = await readRefreshToken();
    if (renewed) await send(renewed);
  }
}
