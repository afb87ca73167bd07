/*
 * Runs the real `api` members against a stubbed `fetch` and checks what reaches the network and
 * what comes back from failures. Most tests compare method, path, query and body with literal
 * values, so they pin down how `call` encodes ids, drops unset filters and writes bodies. The last
 * ones replace the stub to imitate refusals, a lost line and a silent server.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from './api';
import { failureText } from './failureText';
import { apiRequest } from './request';

let requests: { line: string; body: string | undefined }[];

// Every test starts with an empty record and empty storage, so none depends on what an earlier one
// left.
beforeEach(() => {
  requests = [];
  localStorage.clear();
  // `new URL` accepts only a whole address here, so a request with a bare path would fail.
  vi.stubGlobal('fetch', async (address: string, { method, body }: RequestInit) => {
    const { pathname, search } = new URL(address);
    requests.push({ line: `${method} ${pathname}${search}`, body: body as string | undefined });
    return new Response('[]');
  });
});

test.each<[string, () => Promise<unknown>, string, unknown?]>([
  ['no page mark for the newest page', () => api.history('c1', 0), 'GET /api/channels/c1/messages'],
  ['a page mark', () => api.history('c1', 41), 'GET /api/channels/c1/messages?before=41'],
  [
    'only the filters that are set',
    () => api.searchMessages('s1', { q: 'a&b c', from: '', hasAttachment: true }),
    'GET /api/servers/s1/search?q=a%26b%20c&hasAttachment=true',
  ],
  [
    'no revision for a new table row',
    () => api.saveTableRow('c1', 3, { name: 'Tea' }),
    'POST /api/channels/c1/table/rows',
    { schemaRevision: 3, cells: { name: 'Tea' } },
  ],
  ['a delete with a body', () => api.removePushToken('t'), 'DELETE /api/me/push-tokens', { token: 't' }],
  [
    'null to clear a picture',
    () => api.setDmBackground('d1', null),
    'PATCH /api/dms/d1/background',
    { url: null },
  ],
  ['ids as one segment', () => api.removeFriend('../me?x#y'), 'DELETE /api/friends/..%2Fme%3Fx%23y'],
  ['watch paths whole', () => api.watchRequest('/search?q=a/b'), 'GET /api/watch/search?q=a/b'],
])('sends %s', async (_, ask, line, body) => {
  await ask();
  // A row without a body expects undefined, so a stray `{}` or `null` would fail the comparison.
  expect(requests).toEqual([{ line, body: body && JSON.stringify(body) }]);
});

// Percent-encoding leaves dots alone, and an address parser resolves `.` and `..` as path steps.
// Such ids must therefore be rejected before anything is sent, which the empty record proves.
test('refuses ids that would lead to another endpoint', async () => {
  await expect(api.deleteSound('..')).rejects.toThrow();
  await expect(api.deleteSound('.')).rejects.toThrow();
  expect(requests).toEqual([]);
});

test.each([
  ['the reason in the body', '{"error":"Name taken"}', 'Name taken'],
  ['no words that are not for people', '<html>', ''],
])('a refusal carries %s', async (_, body, message) => {
  // The status text is set so that the second case shows it is not used: `<html>` is no JSON, and
  // the message stays empty.
  vi.stubGlobal('fetch', async () => new Response(body, { status: 409, statusText: 'Conflict' }));
  await expect(api.servers()).rejects.toMatchObject({ name: 'ApiError', status: 409, message });
});

test('Google sign-in counts as off while the server is out of reach', async () => {
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));
  expect(await api.googleEnabled()).toBe(false);
});

// The stub answers nothing and rejects only when its signal aborts. After 14 seconds neither
// request may have failed; after another 600 the plain one must have, while the upload with its
// `FormData` is still pending.
test('gives up on a server that does not begin to answer, but not while a file is on its way', async () => {
  vi.useFakeTimers();
  vi.stubGlobal(
    'fetch',
    (_: string, { signal }: RequestInit) =>
      new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  );
  const outcome = vi.fn();
  // With an empty fallback, the expected sentence shows that the timeout arrives as a `TypeError`,
  // like a lost connection.
  api.servers().catch((error) => outcome(failureText(error, '')));
  apiRequest('/api/upload', { method: 'POST', body: new FormData() }).catch(() => outcome('upload'));
  await vi.advanceTimersByTimeAsync(14_000);
  expect(outcome).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(600_000);
  expect(outcome.mock.calls).toEqual([['Cannot reach the Velmora server.']]);
  vi.useRealTimers();
});
