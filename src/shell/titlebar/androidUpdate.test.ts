// @vitest-environment node
import { beforeEach, expect, test, vi } from 'vitest';
import { checkAndroidUpdate, isNewerVersion } from './androidUpdate';

// Vitest lifts these mocks above the imports, so the module under test already sees an Android app
// with version 1.4 installed.
vi.mock('@/core/api/platform', () => ({ isNativeAndroid: true }));
vi.mock('@/core/api/phoneShell', () => ({
  phonePlugins: { app: async () => ({ App: { getInfo: async () => ({ version: '1.4' }) } }) },
}));

// Parts are compared as numbers: 10 is more than 9, although "1.10.0" sorts before "1.9.9" as
// text.
test.each([
  ['1.10.0', '1.9.9', true],
  ['1.2.1', '1.2', true],
  ['1.2', '1.2.0', false],
  ['0.9', '1.0', false],
  ['1.2b', '1.2', false],
])('%s after %s: %s', (candidate, installed, newer) => {
  expect(isNewerVersion(candidate, installed)).toBe(newer);
});

let answer: Response;
// `answer` is read at each call, so a test can set it just before checking.
beforeEach(() => vi.stubGlobal('fetch', async () => answer));

const PACKAGE = 'https://updates.example/velmora.apk';

// 1.4.0 equals the installed 1.4, because the missing part counts as 0.
test.each([
  ['a newer package', { versionName: '1.5', url: PACKAGE }, { version: '1.5', url: PACKAGE }],
  ['the installed one', { versionName: '1.4.0', url: PACKAGE }, null],
  ['no address', { versionName: '1.5' }, null],
  ['an address that is not secure', { versionName: '1.5', url: 'intent://velmora' }, null],
])('a manifest with %s', async (_name, manifest, found) => {
  answer = Response.json(manifest);
  expect(await checkAndroidUpdate()).toEqual(found);
});

test('a manifest that cannot be read offers nothing', async () => {
  // Status 200 passes the `ok` check, so it is the failing JSON parse that has to end in null.
  answer = new Response('<html>', { status: 200 });
  expect(await checkAndroidUpdate()).toBeNull();
});
