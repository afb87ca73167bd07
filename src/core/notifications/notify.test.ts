/*
 * Checks when a notification reaches the desktop, when it only sounds and when it is dropped or
 * summed up. The cases send made-up messages through notify and compare what a fake desktop bridge
 * has collected, in order, with what is expected. Focus, covering, settings and the watched place
 * are module or browser state that outlives a case, so they are set back between cases, and fake
 * timers decide when a group closes.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { DEFAULT_SETTINGS } from '@/core/settings/userSettings';
import { uiSounds } from '@/core/sounds/uiSounds';
import { setForceDesktopNotifications, setWatchedPlace } from './coverFlags';
import { type AppNotification, notify, notifyDesktop } from './notify';
import { previewText } from './previewText';
import { isWindowFocused } from './windowFocus';

vi.mock('@/core/sounds/uiSounds', () => ({
  uiSounds: { message: vi.fn(), mention: vi.fn(), notify: vi.fn() },
}));

let shown: string[];

const dm = (body: string): AppNotification => ({ title: 'Ben', body, kind: 'message', groupKey: 'dm:1' });
/**
 * A patch changes single fields, but the group key stays the same, so all messages made here fall
 * into one group unless a case says otherwise.
 */
const channelMessage = (patch: Partial<AppNotification> = {}): AppNotification => ({
  title: 'Cleo',
  body: 'hello',
  kind: 'message',
  groupKey: 'channel:1',
  groupLabel: 'Garden',
  fromServerChannel: true,
  ...patch,
});
const freeGame = (body: string): AppNotification => ({
  ...channelMessage({ title: 'Deals', body }),
  isBot: true,
  groupLabel: '🎮 Deals',
  groupNoun: 'free games',
});

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  shown = [];
  // Stands in for the desktop bridge and records each notification as "title: body".
  window.velmora = { notifications: { show: ({ title, body }) => shown.push(`${title}: ${body}`) } };
  useSettingsStore.setState(DEFAULT_SETTINGS);
  setForceDesktopNotifications(false);
  // Each case starts without the focus, because a focused window would only sound and leave the
  // list empty.
  window.dispatchEvent(new Event('blur'));
});

// Groups left open would swallow the first items of the next case.
afterEach(() => void vi.runAllTimers());

describe('grouping', () => {
  it('shows the first of a burst at once and sums up the rest 4 s after the last', () => {
    // The messages come at 0, 1 and 2 s, and the loop ends at 3 s. The group closes 4 s after the
    // last one, at 6 s: 2999 ms more is still too early, and one more millisecond brings the
    // summary.
    for (const body of ['one', 'two', 'three']) {
      notify(dm(body));
      vi.advanceTimersByTime(1000);
    }
    vi.advanceTimersByTime(2999);
    expect(shown).toEqual(['Ben: one']);
    vi.advanceTimersByTime(1);
    expect(shown).toEqual(['Ben: one', 'Ben: 2 more messages']);
    vi.advanceTimersByTime(10_000);
    expect(shown).toHaveLength(2);
  });

  it.each([
    ['muted', () => useSettingsStore.getState().toggleMuteChannel('garden')],
    ['opened', () => setWatchedPlace('garden')],
  ])('sums up nothing of a channel that was %s meanwhile', (_, act) => {
    // The first message shows at once and the second waits in the group, so the act falls between
    // its arrival and the summary.
    const target = { type: 'channel', channelId: 'garden' } as const;
    for (const body of ['one', 'two']) notify(channelMessage({ target, body }));
    act();
    vi.runAllTimers();
    // The watched place would otherwise last into the next cases.
    setWatchedPlace(null);
    expect(shown).toEqual(['Cleo: one']);
    expect(uiSounds.notify).not.toHaveBeenCalled();
  });

  it('delivers a mention past its open group', () => {
    // Both messages share a group key, so the mention would wait for the summary if it did not go
    // past the group.
    notify(channelMessage());
    notify(channelMessage({ kind: 'mention', body: '@you' }));
    vi.runAllTimers();
    expect(shown).toEqual(['Cleo: hello', 'Cleo: @you']);
    expect(uiSounds.mention).toHaveBeenCalledOnce();
  });

  it('holds bot posts back for a digest, and shows a single one as it came', () => {
    // Unlike messages from people, not even the first bot post shows at once. The digest takes its
    // title from the group label, while a lone post keeps its own title and body.
    for (const game of ['A', 'B', 'C']) notify(freeGame(game));
    expect(shown).toEqual([]);
    vi.runAllTimers();
    notify(freeGame('D'));
    vi.runAllTimers();
    expect(shown).toEqual(['🎮 Deals: 3 new free games', 'Deals: D']);
  });
});

it.each([
  ['bot posts off', { botNotifications: 'off' }, []],
  ['all bot posts', { botNotifications: 'all' }, ['Deals: A', 'Deals: B']],
] as const)('follows the setting: %s', (_name, settings, expected) => {
  useSettingsStore.setState(settings);
  notify(freeGame('A'));
  notify(freeGame('B'));
  // No timer has run yet, so with all bot posts on, both came at once and without a digest.
  expect(shown).toEqual(expected);
});

it('passes only mentions and direct messages when asked to', () => {
  useSettingsStore.setState({ notifyMentionsOnly: true });
  notify(channelMessage());
  notify(channelMessage({ kind: 'mention', body: '@you' }));
  notify(dm('hi'));
  expect(shown).toEqual(['Cleo: @you', 'Ben: hi']);
});

it('only sounds while the window has the focus, unless the chat is covered', () => {
  window.dispatchEvent(new Event('focus'));
  expect(isWindowFocused()).toBe(true);
  notify(dm('seen'));
  expect(shown).toEqual([]);
  expect(uiSounds.message).toHaveBeenCalledOnce();

  // The flag lets notify reach the desktop despite the focus, but the direct call to notifyDesktop
  // below still adds nothing.
  setForceDesktopNotifications(true);
  notifyDesktop({ title: 'Call', body: 'Ben' });
  notify(channelMessage());
  expect(shown).toEqual(['Cleo: hello']);
});

it('tells of news behind a video that fills the screen', () => {
  window.dispatchEvent(new Event('focus'));
  const value = document.createElement('video');
  // An own property hides the inherited getter. It must be configurable, so that deleting it
  // brings the getter back for later cases.
  Object.defineProperty(document, 'fullscreenElement', { value, configurable: true });
  document.dispatchEvent(new Event('fullscreenchange'));
  // A press that pauses it shows nothing else.
  window.dispatchEvent(new Event('pointerdown'));
  notify(dm('Dinner?'));
  Reflect.deleteProperty(document, 'fullscreenElement');
  expect(shown).toEqual(['Ben: Dinner?']);
});

// Runs of white space shrink to one space, and the ends are trimmed. 140 characters still fit; 141
// become 139 and an ellipsis.
it.each([
  ['a \n\n  b ', false, 'a b'],
  ['x'.repeat(140), false, 'x'.repeat(140)],
  ['x'.repeat(141), false, `${'x'.repeat(139)}…`],
  ['  ', true, '📎 Sent an attachment'],
  [null, false, 'New message'],
])('previews %j', (content, hasAttachment, expected) => {
  expect(previewText(content, hasAttachment)).toBe(expected);
});

it('leaves what the person looks at in another page to that page', () => {
  const target = { type: 'channel', channelId: 'garden' } as const;
  // Written past setWatchedPlace, as another page would do it, so this page's own place stays null
  // and the channel counts as watched elsewhere.
  localStorage.setItem('velmora:watched', 'garden');
  notify(channelMessage({ target }));
  expect(uiSounds.message).not.toHaveBeenCalled();
  // It has crashed, and the person is back here.
  window.dispatchEvent(new Event('focus'));
  // This page's place is null already, so without the focus the call would return early and leave
  // the stale entry.
  setWatchedPlace(null);
  notify(channelMessage({ target }));
  expect(uiSounds.message).toHaveBeenCalledOnce();
  // A busy one hears only now that the person has left it for this one.
  setWatchedPlace('garden');
  localStorage.removeItem('velmora:watched');
  // Browsers send this event only to other pages, so it is dispatched by hand here. As this page
  // has the focus, it writes its own place back.
  window.dispatchEvent(new StorageEvent('storage', { key: 'velmora:watched', newValue: null }));
  expect(localStorage.getItem('velmora:watched')).toBe('garden');
  setWatchedPlace(null);
});
