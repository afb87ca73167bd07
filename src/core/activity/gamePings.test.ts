/*
 * Feeds successive snapshots of who plays what to `checkGamePings` and reads the resulting
 * invitation from its store. The history request, the signed-in user, the friends and the desktop
 * notification are mocked, while the settings store is real.
 */
import { beforeEach, expect, it, vi } from 'vitest';

const history = vi.hoisted(() => ({ load: vi.fn() }));
/**
 * Stands in for the state of both the auth store and the social store.
 */
const world = vi.hoisted(() => ({
  user: { id: 'me' },
  friends: [
    { id: 'ben', displayName: 'Ben' },
    { id: 'cleo', displayName: 'Cleo' },
  ],
}));
const notifyDesktop = vi.hoisted(() => vi.fn());

vi.mock('@/core/api/api', () => ({ api: { userActivity: history.load } }));
vi.mock('@/core/auth/authStore', () => ({ useAuthStore: { getState: () => world } }));
vi.mock('@/core/social/socialStore', () => ({ useSocialStore: { getState: () => world } }));
vi.mock('@/core/notifications/notify', () => ({ notifyDesktop }));

async function openPage() {
  // First snapshot, ping times and known games live at the top level of the module, so each test
  // needs a new copy. The settings are imported after the reset to get the instance that this copy
  // subscribes to.
  vi.resetModules();
  const { checkGamePings, useGamePingStore } = await import('./gamePings');
  const { useSettingsStore } = await import('@/core/settings/settingsStore');
  let last = {};
  const snapshot = async (now: Record<string, string>) => {
    checkGamePings(last, now);
    last = now;
    // The ping is decided after an awaited history request; this lets pending promises settle
    // before the store is read.
    await vi.advanceTimersByTimeAsync(0);
    const { ping } = useGamePingStore.getState();
    return ping && `${ping.friend.displayName}: ${ping.game}`;
  };
  return { snapshot, useGamePingStore, useSettingsStore };
}

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
  notifyDesktop.mockClear();
  history.load.mockReset().mockResolvedValue([{ game: 'Chess' }, { game: 'Go' }]);
});

it('announces a game both play once in half an hour, for 20 s', async () => {
  const { snapshot } = await openPage();
  expect(await snapshot({ ben: 'Chess' })).toBeNull(); // was running already
  expect(await snapshot({ ben: 'Go' })).toBe('Ben: Go');
  expect(notifyDesktop).toHaveBeenCalledWith({
    title: 'Ben is playing Go',
    body: 'You play it too. Join in?',
    silent: true,
  });
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await snapshot({ ben: 'Tag' })).toBeNull(); // the user does not play it
  // Only 20 s have passed since Ben's last ping for Go.
  expect(await snapshot({ ben: 'Go' })).toBeNull();
  await vi.advanceTimersByTimeAsync(30 * 60_000);
  // Ben has to leave the game first, since an unchanged game is not a start.
  await snapshot({});
  expect(await snapshot({ ben: 'Go' })).toBe('Ben: Go');
});

it('stays quiet while the user plays, and still knows the history afterwards', async () => {
  const { snapshot } = await openPage();
  await snapshot({});
  // The user's own game is noted without marking the history as asked for, so the next snapshot
  // still loads it and finds Go.
  expect(await snapshot({ me: 'Tag', ben: 'Chess' })).toBeNull();
  expect(await snapshot({ ben: 'Go', stranger: 'Chess' })).toBe('Ben: Go');
});

it('asks for the history again after a failure', async () => {
  const { snapshot } = await openPage();
  history.load.mockRejectedValueOnce(new Error('unreachable'));
  await snapshot({});
  expect(await snapshot({ ben: 'Go' })).toBeNull();
  // The failure cleared the mark that the history was asked for, so Cleo's start triggers a second
  // request.
  expect(await snapshot({ cleo: 'Go' })).toBe('Cleo: Go');
});

it('disappears when the setting is switched off', async () => {
  const { snapshot, useGamePingStore, useSettingsStore } = await openPage();
  await snapshot({});
  await snapshot({ ben: 'Go' });
  // The subscription dismisses the ping synchronously, so no time has to pass.
  useSettingsStore.getState().update({ gameActivityNotifications: false });
  expect(useGamePingStore.getState().ping).toBeNull();
});
