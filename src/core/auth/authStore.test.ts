/*
 * Runs the auth store with its real token, refresh and session-end modules, replacing only `fetch`
 * and the page reload. `server` sets the answers by path, `openPage` loads the modules afresh, and
 * the store's actions are then judged by state, browser storage and reloads. Storage outlives
 * `openPage` within a test, as it outlives a reload in a browser, while everything the modules
 * hold in memory starts again.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';

const reloadPage = vi.fn();
// The factory runs when the store is first imported, inside `openPage`. A static import of the
// store would run it before `reloadPage` has its value.
vi.mock('@/core/api/reloadPage', () => ({ reloadPage }));

const ada = { id: 'ada', displayName: 'Ada', status: 'online' };
const session = {
  accessToken: 'access',
  accessTokenExpiresAt: '2100-01-01T00:00:00Z',
  refreshToken: 'refresh',
  user: ada,
};
const EXPIRED = 'Your session expired. Please sign in again.';

/** Answers by path; a path without an answer is out of reach. */
function server(answers: Record<string, [status: number, body?: unknown]>) {
  const fetched = vi.fn(async (address: string) => {
    const answer = answers[new URL(address).pathname];
    // A real `fetch` also rejects with a `TypeError` when the network fails.
    if (!answer) throw new TypeError('Failed to fetch');
    const [status, body] = answer;
    return new Response(body === undefined ? null : JSON.stringify(body), { status });
  });
  vi.stubGlobal('fetch', fetched);
  return fetched;
}

async function openPage() {
  vi.resetModules();
  const { useAuthStore } = await import('./authStore');
  // Imported after the same reset, so that it shares tokens and the expiry listener with this
  // store.
  const { tryRefresh } = await import('@/core/api/refresh');
  return { auth: useAuthStore.getState, tryRefresh };
}

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  reloadPage.mockClear();
});
afterEach(() => void vi.useRealTimers());

test('without a stored session a page settles at once and asks nothing', async () => {
  const fetched = server({});
  const { auth } = await openPage();
  await auth().bootstrap();
  expect(auth()).toMatchObject({ status: 'unauthenticated', error: null });
  expect(fetched).not.toHaveBeenCalled();
});

test('a stored session outlasts a server that comes back, and one that does not', async () => {
  vi.useFakeTimers();
  localStorage.setItem('velmora.refreshToken', 'refresh');
  const fetched = server({});
  const { auth } = await openPage();
  const given = auth().bootstrap();
  // Each of the four attempts is followed by a wait, the last one too: 4 × 1500 = 6000 ms. One
  // millisecond earlier the page is still loading.
  await vi.advanceTimersByTimeAsync(5999);
  expect(auth().status).toBe('loading');
  await vi.advanceTimersByTimeAsync(1);
  await given;
  expect(auth().status).toBe('unauthenticated');
  expect(fetched).toHaveBeenCalledTimes(4);

  const resumed = auth().bootstrap();
  // The second attempt falls at 1500 ms: the server is back at 1000, and the next 500 reach it.
  await vi.advanceTimersByTimeAsync(1000);
  server({ '/api/auth/refresh': [200, session], '/api/me': [200, ada] });
  await vi.advanceTimersByTimeAsync(500);
  await resumed;
  expect(auth()).toMatchObject({ status: 'authenticated', user: ada });
});

test('a second factor keeps its challenge through a wrong code', async () => {
  server({
    '/api/auth/login': [200, { mfaRequired: true, challengeToken: 'challenge' }],
    '/api/auth/mfa/verify': [400, { error: 'Wrong code' }],
  });
  const { auth } = await openPage();
  // With no challenge pending, the code is turned down before any request.
  expect(await auth().completeMfaLogin('1', false)).toBe(false);
  // True although nobody is signed in yet: the password was right and the challenge is now kept.
  expect(await auth().login('ada', 'secret')).toBe(true);
  expect(await auth().completeMfaLogin('1', false)).toBe(false);
  expect(auth()).toMatchObject({ error: 'Wrong code', pendingMfaChallenge: 'challenge', user: null });

  server({ '/api/auth/mfa/verify': [200, session] });
  expect(await auth().completeMfaLogin('2', false)).toBe(true);
  expect(auth()).toMatchObject({ status: 'authenticated', error: null, pendingMfaChallenge: null });
  // The first person on a page follows nobody, so there is nothing to clear by reloading.
  expect(reloadPage).not.toHaveBeenCalled();
});

test('a Google address without an account brings an invitation, not an error', async () => {
  const invite = { needsInvite: true, email: 'a@b.c', suggestedUserName: 'a' };
  server({ '/api/auth/google/complete': [200, invite] });
  const { auth } = await openPage();
  expect(await auth().googleComplete('state', 'code')).toEqual({ ok: true, invite });
  expect(auth()).toMatchObject({ user: null, error: null });
});

test('a status outlasts what the server said of the person before', async () => {
  const answers = { '/api/auth/login': [200, session], '/api/me': [200, ada] } as Parameters<
    typeof server
  >[0];
  server(answers);
  const { auth } = await openPage();
  await auth().login('ada', 'secret');
  const refreshed = auth().refreshUser();
  // `server` reads this object at each request, so requests from here on hear `dnd`, while one
  // already sent may still bring `online`.
  answers['/api/me'] = [200, { ...ada, status: 'dnd' }];
  auth().setStatusLocal('dnd');
  await refreshed;
  expect(auth().user?.status).toBe('dnd');
});

test('signing out without a server still clears the session and reloads, also while something hangs', async () => {
  server({ '/api/auth/login': [200, { ...session, trustedDeviceToken: 'known' }] });
  const { auth } = await openPage();
  const { onSessionEnd } = await import('./sessionEnd');
  // Without its limit of 1000 ms, `runSessionEndJobs` would wait for this job for ever and the
  // reload would never come.
  onSessionEnd(() => new Promise(() => {}));
  await auth().login('ada', 'secret');
  server({});
  await auth().logout();
  // A trusted device stays trusted after signing out; only the session's own token goes.
  expect({ ...localStorage }).toEqual({ 'velmora.trustedDeviceToken': 'known' });
  await vi.waitFor(() => expect(reloadPage).toHaveBeenCalledOnce(), 5000);
});

test('a profile that could not be saved is not why somebody has signed out later', async () => {
  server({ '/api/auth/login': [200, session] });
  const { auth } = await openPage();
  await auth().login('ada', 'secret');
  // No path but the sign-in has an answer, so this fails and leaves its text in `error`, which
  // `logout` must clear.
  expect(await auth().updateProfile({ displayName: 'Ada L' })).toBe(false);
  await auth().logout();
  expect(auth()).toMatchObject({ user: null, error: null });
});

test('a server that never answers keeps nobody signed in, nor does a page closed before it has', async () => {
  server({ '/api/auth/login': [200, session] });
  const { auth } = await openPage();
  await auth().login('ada', 'secret');
  const asked = vi.fn(() => new Promise(() => {}));
  vi.stubGlobal('fetch', asked);
  vi.useFakeTimers();
  const signedOut = auth().logout();
  await vi.waitFor(() => expect(asked).toHaveBeenCalled());
  window.dispatchEvent(new Event('pagehide'));
  // Checked without an await in between: the token must go during the event itself, as a closing
  // page may not run anything later.
  expect(localStorage).toHaveLength(0);
  // Lets the time limits in `logout` pass, since the request itself never settles.
  await vi.runAllTimersAsync();
  await signedOut;
  expect(auth().status).toBe('unauthenticated');
});

test('an address given on another device is taken over here once it is proven', async () => {
  server({ '/api/auth/login': [200, { ...session, user: { ...ada, email: null, emailVerified: false } }] });
  const { auth } = await openPage();
  await auth().login('ada', 'secret');
  // Having no address counts as proven, so an unproven one from the server is held back while the
  // new name is taken. The second round brings the proof and the address with it.
  for (const emailVerified of [false, true]) {
    server({ '/api/me': [200, { ...ada, displayName: 'Ada L', email: 'a@b.c', emailVerified }] });
    await auth().refreshUser();
    expect(auth().user).toMatchObject({ displayName: 'Ada L', email: emailVerified ? 'a@b.c' : null });
  }
});

test('an ended session is explained once on the page that follows', async () => {
  server({ '/api/auth/login': [200, session], '/api/auth/refresh': [401] });
  const first = await openPage();
  await first.auth().login('ada', 'secret');
  await first.tryRefresh();
  expect(first.auth()).toMatchObject({ status: 'unauthenticated', error: EXPIRED });
  await vi.waitFor(() => expect(reloadPage).toHaveBeenCalledOnce());

  // The first loss left a mark in the tab's storage. The next page reads and removes it, so the
  // page after that has nothing to explain.
  for (const error of [EXPIRED, null]) {
    const { auth } = await openPage();
    await auth().bootstrap();
    expect(auth().error).toBe(error);
  }
});

test('a session refused at start or during sign-out is no news', async () => {
  localStorage.setItem('velmora.refreshToken', 'old');
  server({ '/api/auth/refresh': [401], '/api/auth/logout': [401], '/api/auth/login': [200, session] });
  const { auth } = await openPage();
  // The status is still `loading` here, and the expiry listener speaks up only for somebody who
  // was signed in.
  await auth().bootstrap();
  expect(auth()).toMatchObject({ status: 'unauthenticated', error: null });
  await auth().login('ada', 'secret');
  await auth().logout();
  expect(auth().error).toBeNull();
  // No mark may remain, or the next page would report an expired session.
  expect(sessionStorage).toHaveLength(0);
});
