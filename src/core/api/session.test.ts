/*
 * Checks how a page gains, renews, shares and loses its session, by running the real api modules
 * against a stubbed `fetch` and the browser's storage. A test opens a page with `openPage`, sets
 * the server's answers with `server`, and then looks at the stored refresh token, the access token
 * in memory and the paths in `sent`. Other pages are played by writing to `localStorage` directly
 * or by dispatching storage events. `openPage` loads the modules anew, so token state doesn't leak
 * from one test to the next.
 */
import { beforeEach, expect, test, vi } from 'vitest';

/**
 * Must be the very key the token module uses, since the tests read and change its entry behind
 * that module's back.
 */
const REFRESH_TOKEN = 'velmora.refreshToken';
const reloadPage = vi.fn();
// Vitest lifts this call above the imports. The factory can still use `reloadPage`, because the
// api modules are loaded only later, inside `openPage`.
vi.mock('./reloadPage', () => ({ reloadPage }));

type Answer = Response | Promise<Response>;
type Handler = (request: { path: string; token: string | null; body: Record<string, unknown> }) => Answer;

const json = (value: unknown, status = 200) => new Response(JSON.stringify(value), { status });
/**
 * The access token lasts 600,000 ms, ten minutes, well beyond the half minute at which a hub token
 * is renewed. The name marks both tokens, so a test can tell which session they came from.
 */
const session = (name: string, userId = 'ada') => ({
  accessToken: `access-${name}`,
  accessTokenExpiresAt: new Date(Date.now() + 600_000).toISOString(),
  refreshToken: `refresh-${name}`,
  user: { id: userId },
});

let sent: string[];

function server(handler: Handler) {
  // Being async, the stub turns an error thrown by a handler into a rejected `fetch`, as when the
  // network fails. A later call of `server` replaces the handler.
  vi.stubGlobal('fetch', async (address: string, options: RequestInit) => {
    const path = new URL(address).pathname;
    sent.push(path);
    const headers = new Headers(options.headers);
    // A missing header gives a null token and a missing body an empty object, so handlers can read
    // fields without checks.
    return handler({
      path,
      token: headers.get('Authorization')?.slice('Bearer '.length) ?? null,
      body: options.body ? JSON.parse(String(options.body)) : {},
    });
  });
}

/** A fresh page with a stored session; the token state of each module is its own. */
async function openPage(signedInAs?: string) {
  // The reset must come before the imports. These then share one new instance of the token module,
  // so what is set through `tokens` is what `api` sees.
  vi.resetModules();
  const { api } = await import('./api');
  const refresh = await import('./refresh');
  const tokens = await import('./tokens');
  const expired = vi.fn();
  refresh.onSessionExpired(expired);
  if (signedInAs) {
    // Signs in without a request, so `sent` stays empty. The cast lets the shortened session pass
    // for a full one.
    await tokens.applyTokens(session('old', signedInAs) as never, tokens.currentGeneration());
  }
  return { api, tokens, expired };
}

function refuse(): never {
  throw new DOMException('Not here', 'SecurityError');
}

/**
 * Lets a test decide when an answer arrives. The promise runs its callback at once, so `resolve`
 * is already the real one when it is returned.
 */
function deferred<T>() {
  let resolve: (value: T) => void = () => undefined;
  const promise = new Promise<T>((done) => {
    resolve = done;
  });
  return { promise, resolve };
}

beforeEach(() => {
  sent = [];
  localStorage.clear();
  reloadPage.mockClear();
});

test('two refused requests share one refresh and are repeated with its token', async () => {
  const { api } = await openPage('ada');
  // Both requests carry `access-old` and get a 401, so both ask for a refresh. Only `access-new`
  // is answered with data.
  server(({ path, token }) => {
    if (path === '/api/auth/refresh') return json(session('new'));
    return token === 'access-new' ? json([path]) : json({ error: 'expired' }, 401);
  });
  expect(await Promise.all([api.friends(), api.servers()])).toEqual([['/api/friends'], ['/api/servers']]);
  expect(sent.filter((path) => path === '/api/auth/refresh')).toHaveLength(1);
  expect(localStorage.getItem(REFRESH_TOKEN)).toBe('refresh-new');
});

test('a second 401 is thrown, not refreshed again', async () => {
  const { api } = await openPage('ada');
  server(({ path }) =>
    path === '/api/auth/refresh' ? json(session('new')) : json({ error: 'Not for you' }, 401),
  );
  await expect(api.friends()).rejects.toMatchObject({ status: 401, message: 'Not for you' });
  // The repeat runs with `retry` false, so its 401 goes straight to the caller and no second
  // refresh follows.
  expect(sent).toEqual(['/api/friends', '/api/auth/refresh', '/api/friends']);
});

test('a refresh answered after sign-out stores nothing', async () => {
  const { api, tokens } = await openPage('ada');
  const late = deferred<Response>();
  server(({ path }) => (path === '/api/auth/refresh' ? late.promise : new Response(null, { status: 204 })));
  const refresh = api.tryRefresh();
  // Signing out before the refresh request has left would test another case, so wait for it.
  await vi.waitFor(() => expect(sent).toContain('/api/auth/refresh'));
  await api.logout();
  // The answer is a good one, but it comes after sign-out has moved on to a new generation.
  late.resolve(json(session('new')));
  expect(await refresh).toBe(false);
  expect(localStorage.getItem(REFRESH_TOKEN)).toBeNull();
  expect(tokens.getAccessToken()).toBeNull();
});

test.each([
  ['an answer', () => json(session('late'))],
  ['a refusal', () => json({ error: 'used' }, 401)],
])('%s for a token that another page has replaced changes nothing', async (_, answer) => {
  const { api, tokens, expired } = await openPage('ada');
  server(() => {
    // The other page's token lands while this page's request is under way, so the answer concerns
    // a token that is no longer the stored one.
    localStorage.setItem(REFRESH_TOKEN, 'refresh-other-page');
    return answer();
  });
  expect(await api.tryRefresh()).toBe(false);
  expect(localStorage.getItem(REFRESH_TOKEN)).toBe('refresh-other-page');
  expect(tokens.getAccessToken()).toBe('access-old');
  expect(expired).not.toHaveBeenCalled();
});

test('a refused refresh ends the session, a failing server does not', async () => {
  const { api, tokens, expired } = await openPage('ada');
  // A 503 says nothing about the token, so the session stays and can be renewed later. The 401
  // further down is a real refusal.
  server(() => json({}, 503));
  expect(await api.tryRefresh()).toBe(false);
  expect(await api.hasSession()).toBe(true);

  server(() => json({}, 401));
  expect(await api.tryRefresh()).toBe(false);
  expect(await api.hasSession()).toBe(false);
  expect(tokens.getAccessToken()).toBeNull();
  expect(expired).toHaveBeenCalledOnce();
});

// In the first case each storage call throws; in the second, reading and removing work and only
// writing fails.
test.each([
  ['keeps nothing', { getItem: refuse, setItem: refuse, removeItem: refuse }],
  ['has no room left', { setItem: refuse }],
])('people can sign in, and stay so, in a browser that %s', async (_, limits) => {
  // With a full storage this old token stays readable, and it must not be used in place of the one
  // from the new sign-in.
  localStorage.setItem(REFRESH_TOKEN, 'refresh-long-ago');
  // Taken before the stub replaces the global, and bound below because these methods need the real
  // storage as `this`.
  const { getItem, removeItem } = localStorage;
  vi.stubGlobal('localStorage', {
    getItem: getItem.bind(localStorage),
    removeItem: removeItem.bind(localStorage),
    ...limits,
  });
  const { api, tokens } = await openPage();
  const renewed: unknown[] = [];
  server(({ path, body }) => {
    if (path === '/api/auth/refresh') renewed.push(body.refreshToken);
    return json(session(path === '/api/auth/refresh' ? 'new' : 'first'));
  });
  await api.login('ada', 'secret');
  expect(tokens.getAccessToken()).toBe('access-first');
  expect(await api.tryRefresh()).toBe(true);
  expect(renewed).toEqual(['refresh-first']);
  await api.logout();
  expect(await api.hasSession()).toBe(false);
  // Gives the following tests the real storage back.
  vi.unstubAllGlobals();
});

test('a page ends its session when another page has signed out', async () => {
  const { api, tokens, expired } = await openPage('ada');
  localStorage.removeItem(REFRESH_TOKEN);
  expect(await api.tryRefresh()).toBe(false);
  expect(tokens.getAccessToken()).toBeNull();
  expect(expired).toHaveBeenCalledOnce();
  // The missing stored token is reason enough, so the server isn't asked.
  expect(sent).toEqual([]);
});

test('a page ends its session at once when it hears that another page has signed out', async () => {
  const { expired } = await openPage('ada');
  localStorage.removeItem(REFRESH_TOKEN);
  // Browsers send this event only to the other pages, so the test has to dispatch it itself.
  dispatchEvent(new StorageEvent('storage', { key: REFRESH_TOKEN, newValue: null }));
  await vi.waitFor(() => expect(expired).toHaveBeenCalledOnce());
});

test('a page that was renewing its session as another page signed out ends it as well', async () => {
  const { api, expired } = await openPage('ada');
  server(() => {
    // Unlike the case of a replaced token, nothing takes its place, so the 401 does end this
    // session.
    localStorage.removeItem(REFRESH_TOKEN);
    return json({}, 401);
  });
  expect(await api.tryRefresh()).toBe(false);
  expect(expired).toHaveBeenCalledOnce();
});

test('a refresh that answers for another user keeps its token for the page that follows', async () => {
  const { api, tokens } = await openPage('ada');
  // The page belongs to `ada`, but the answer names `ben`. His refresh token is stored, the access
  // token in memory stays as it was, and the page reloads.
  server(() => json(session('ben', 'ben')));
  expect(await api.tryRefresh()).toBe(false);
  expect(localStorage.getItem(REFRESH_TOKEN)).toBe('refresh-ben');
  expect(tokens.getAccessToken()).toBe('access-old');
  expect(reloadPage).toHaveBeenCalledOnce();
});

test('a sign-out on its way leaves alone who signs in on another page meanwhile', async () => {
  const { api } = await openPage('ada');
  // Plays three things during the sign-out request: `ben` signs in elsewhere, this page hears of
  // it, and the request breaks off. The sign-out then has to leave his token in place.
  server(() => {
    localStorage.setItem(REFRESH_TOKEN, 'refresh-ben');
    window.dispatchEvent(new StorageEvent('storage', { key: 'velmora:signedIn', newValue: 'ben' }));
    throw new DOMException('The page is going', 'AbortError');
  });
  await api.logout();
  expect(localStorage.getItem(REFRESH_TOKEN)).toBe('refresh-ben');
});

test('sign-out after an expired access token ends the renewed session on the server', async () => {
  const { api } = await openPage('ada');
  const ended: unknown[] = [];
  // The first sign-out request carries `access-old` and gets a 401. After the refresh it is sent
  // again, and only that accepted one is noted in `ended`.
  server(({ path, token, body }) => {
    if (path === '/api/auth/refresh') return json(session('new'));
    if (token !== 'access-new') return json({}, 401);
    ended.push(body.refreshToken);
    return new Response(null, { status: 204 });
  });
  await api.logout();
  expect(ended).toEqual(['refresh-new']);
  expect(await api.hasSession()).toBe(false);
});

test('a trusted device is remembered across sign-out and sent with the next sign-in', async () => {
  const { api } = await openPage();
  const offered: unknown[] = [];
  server(({ path, body }) => {
    if (path !== '/api/auth/login') return new Response(null, { status: 204 });
    offered.push(body.trustedDeviceToken);
    return json({ ...session('new'), trustedDeviceToken: 'known' });
  });
  await api.login('ada', 'secret');
  await api.logout();
  await api.login('ada', 'secret');
  // Nothing is known at the first sign-in, hence null. The sign-out in between removes the session
  // but not the device's token.
  expect(offered).toEqual([null, 'known']);
});

test('a hub token is renewed when it runs out within half a minute', async () => {
  const { api, tokens } = await openPage('ada');
  expect(await api.connectionToken()).toBe('access-old');
  // With the clock at 0, an expiry of 30,000 lies exactly half a minute ahead, which already
  // counts as too close.
  vi.spyOn(Date, 'now').mockReturnValue(0);
  tokens.setAccessToken('access-old', 30_000);
  server(() => json(session('new')));
  expect(await api.connectionToken()).toBe('access-new');

  // With neither an access token nor a stored refresh token, the result is an empty string and no
  // request.
  localStorage.clear();
  tokens.setAccessToken(null);
  sent = [];
  expect(await api.connectionToken()).toBe('');
  expect(sent).toEqual([]);
});
