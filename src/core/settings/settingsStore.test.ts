/*
 * Tests the settings store as a page meets it: a record is put into localStorage, a fresh copy of
 * the module loads it, and the tests look at the state, the stored record and the theme on the
 * document. Storage outlives a page within one test, so opening several in a row acts like
 * reloading.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { DEFAULT_SETTINGS } from './userSettings';

const KEY = 'velmora.settings';

/** A page that starts with this record on its device. */
async function openPage(record?: unknown) {
  // Strings are stored as they are, which allows broken JSON; without a record, the page finds
  // what an earlier one saved.
  if (record !== undefined) {
    localStorage.setItem(KEY, typeof record === 'string' ? record : JSON.stringify(record));
  }
  // The store reads its record while the module is evaluated, so a cached module would never see
  // the new one.
  vi.resetModules();
  return import('./settingsStore');
}
const stored = () => JSON.parse(localStorage.getItem(KEY) ?? 'null');

beforeEach(() => localStorage.clear());

describe('loading', () => {
  it('lays a partial record over the defaults', async () => {
    const { useSettingsStore } = await openPage({
      theme: 'light',
      keybinds: { toggleMute: '' },
      update: 'not a setting',
    });
    const state = useSettingsStore.getState();
    expect(state).toMatchObject({
      ...DEFAULT_SETTINGS,
      theme: 'light',
      keybinds: { ...DEFAULT_SETTINGS.keybinds, toggleMute: '' },
    });
    // The record's "update" is not a settings field and is dropped on loading, so the action is
    // still there.
    expect(state.update).toBeTypeOf('function');
  });

  // The first fails to parse, the second parses to null, which has no fields to look up, and the
  // third has no text as its accent. Even its valid theme is then given up.
  it.each(['{', 'null', { theme: 'light', accent: null }])(
    'ignores an unusable record: %j',
    async (record) => {
      const { useSettingsStore } = await openPage(record);
      expect(useSettingsStore.getState()).toMatchObject(DEFAULT_SETTINGS);
    },
  );

  // "constructor" is a name that plain objects inherit, so a careless lookup would take it for a
  // theme. Only the theme falls back; the font size is kept.
  it.each(['solarized', 'constructor', null])(
    'shows the dark theme in place of the unknown %s',
    async (theme) => {
      const { useSettingsStore } = await openPage({ theme, fontSize: 18 });
      useSettingsStore.getState().apply();
      expect(useSettingsStore.getState()).toMatchObject({ theme: 'dark', fontSize: 18 });
      expect(document.documentElement.dataset.theme).toBe('dark');
    },
  );

  // The capitals check that case is ignored. The first page stores the new colour and a mark, and
  // that mark lets the third page keep the old colour.
  it('leaves the old default accent once, and keeps it when picked later', async () => {
    const first = await openPage({ accent: '#6D5CFF', fontSize: 18 });
    expect(first.useSettingsStore.getState()).toMatchObject({ accent: '#ff8552', fontSize: 18 });

    const second = await openPage();
    expect(second.useSettingsStore.getState().accent).toBe('#ff8552');
    second.useSettingsStore.getState().update({ accent: '#6d5cff' });

    const third = await openPage();
    expect(third.useSettingsStore.getState().accent).toBe('#6d5cff');
  });
});

describe('changing', () => {
  it('stores the fields alone and shows them at once', async () => {
    const { useSettingsStore } = await openPage();
    useSettingsStore.getState().update({ theme: 'light' });
    expect(stored()).toEqual({ ...DEFAULT_SETTINGS, theme: 'light' });
    expect(document.documentElement.dataset.theme).toBe('light');
  });

  it('goes back to the defaults without showing friends a game that is hidden from them', async () => {
    const { useSettingsStore } = await openPage({ theme: 'light', hiddenActivities: ['Loop 7'] });
    useSettingsStore.getState().reset();
    expect(stored()).toEqual({ ...DEFAULT_SETTINGS, hiddenActivities: ['Loop 7'] });
  });

  it('still shows a change that the device refuses to store', async () => {
    const { useSettingsStore } = await openPage();
    // Set up after the page has loaded, so only the saving fails; the state and the appearance
    // change regardless.
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    useSettingsStore.getState().update({ theme: 'amoled' });
    expect(document.documentElement.dataset.theme).toBe('amoled');
    expect(warn).toHaveBeenCalledOnce();
  });

  // Browsers send storage events only to the other pages, so the test dispatches one itself. The
  // equal list must stay the same array, and the later save must not write the old theme back.
  it('takes over what another page stores, keeping what is equal', async () => {
    const { useSettingsStore } = await openPage({ mutedChannels: ['a'] });
    const { mutedChannels } = useSettingsStore.getState();
    const newValue = JSON.stringify({ ...DEFAULT_SETTINGS, mutedChannels: ['a'], theme: 'light' });
    window.dispatchEvent(new StorageEvent('storage', { key: KEY, newValue }));

    expect(document.documentElement.dataset.theme).toBe('light');
    expect(useSettingsStore.getState().mutedChannels).toBe(mutedChannels);
    useSettingsStore.getState().toggleUserMute('ben');
    expect(stored()).toMatchObject({ theme: 'light', mutedUsers: ['ben'] });
  });

  it('remembers the 50 newest activities', async () => {
    const { useSettingsStore } = await openPage();
    const { rememberActivity } = useSettingsStore.getState();
    // Adds 51 names, newest first, so "game 0" falls off the end. Repeating "game 7" changes
    // nothing, not even its place.
    for (let i = 0; i <= 50; i++) rememberActivity(`game ${i}`);
    rememberActivity('game 7');
    const { knownActivities } = useSettingsStore.getState();
    expect([knownActivities.length, knownActivities[0], knownActivities[49]]).toEqual([
      50,
      'game 50',
      'game 1',
    ]);
  });
});
