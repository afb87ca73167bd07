import { create } from 'zustand';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { GAME_STORE_URL } from '@/core/config';
import { notifyDesktop } from '@/core/notifications/notify';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';

/** A friend who goes in and out of one game is announced once in this time. */
const PING_AGAIN_AFTER_MS = 30 * 60_000;
export const PING_SHOWN_MS = 20_000;

/** User id → name of the game being played. */
type Activities = Readonly<Record<string, string>>;

interface GamePingStore {
  ping: { friend: PersonSummary; game: string } | null;
  dismiss: () => void;
}

/** The one invitation on show: a friend has started a game that the user plays too. */
export const useGamePingStore = create<GamePingStore>()((set) => ({
  ping: null,
  dismiss: () => set({ ping: null }),
}));

let sawFirstSnapshot = false;
let dismissTimer: ReturnType<typeof setTimeout> | undefined;
/** By friend and game. */
const lastPingAt = new Map<string, number>();

const signedInUserId = () => useAuthStore.getState().user?.id;
const pingsWanted = () => useSettingsStore.getState().gameActivityNotifications;

/** Called with each new snapshot of who plays what, and the one before it. */
export function checkGamePings(before: Activities, now: Activities): void {
  // The first snapshot tells of games that were running before this page was opened.
  const isFirst = !sawFirstSnapshot;
  sawFirstSnapshot = true;

  const userId = signedInUserId();
  if (!userId) return;
  const ownGame = now[userId];
  if (ownGame) myGames.add(ownGame);
  if (isFirst || ownGame || !pingsWanted()) return;

  const { friends } = useSocialStore.getState();
  for (const [friendId, game] of Object.entries(now)) {
    const friend = friends.find((person) => person.id === friendId);
    if (friend && game && before[friendId] !== game) void considerPing(userId, friend, game);
  }
}

async function considerPing(userId: string, friend: PersonSummary, game: string): Promise<void> {
  const pair = JSON.stringify([friend.id, game]);
  if (performance.now() - (lastPingAt.get(pair) ?? -Infinity) < PING_AGAIN_AFTER_MS) return;

  const playsItToo = (await gamesOf(userId)).has(game);
  if (!playsItToo || !pingsWanted() || signedInUserId() !== userId || useGamePingStore.getState().ping)
    return;

  lastPingAt.set(pair, performance.now());
  useGamePingStore.setState({ ping: { friend, game } });
  notifyDesktop({
    title: `${friend.displayName} is playing ${game}`,
    body: 'You play it too. Join in?',
    silent: true,
  });
  clearTimeout(dismissTimer);
  dismissTimer = setTimeout(useGamePingStore.getState().dismiss, PING_SHOWN_MS);
}

/** Games the signed-in user plays: seen on this page, and from the history once it has been asked for. */
const myGames = new Set<string>();
let historyAsked = false;

async function gamesOf(userId: string): Promise<ReadonlySet<string>> {
  if (historyAsked) return myGames;
  historyAsked = true;
  try {
    for (const { game } of await api.userActivity(userId)) myGames.add(game);
    return myGames;
  } catch {
    // The next snapshot asks again.
    historyAsked = false;
    return new Set();
  }
}

useSettingsStore.subscribe((settings, previous) => {
  if (!previous.gameActivityNotifications || settings.gameActivityNotifications) return;
  clearTimeout(dismissTimer);
  useGamePingStore.getState().dismiss();
});

/** The new window gets no access to this page. */
export function openSteamStore(appId: number | string): void {
  window.open(`${GAME_STORE_URL}/app/${appId}`, '_blank', 'noopener,noreferrer');
}
