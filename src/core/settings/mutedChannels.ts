import { api } from '@/core/api/api';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { deviceValues } from '@/core/state/storedValues';
import { onMuteToggled, replaceMutedChannels, useSettingsStore } from './settingsStore';
import { addUnsentMute, forgetUnsentMutes, hasUnsentMutes, unsentMutes } from './unsentMutes';

/** "1" once this device has taken part in one synchronisation. */
const SYNCED_KEY = 'velmora:mutesSynced';
/** Several toggles in a row are sent as one list. */
const PUSH_DELAY_MS = 300;

const mutedHere = () => useSettingsStore.getState().mutedChannels;

/**
 * Pushes and synchronisations run one after the other: the server would otherwise be free to handle
 * two lists in the wrong order, and an answer could describe the list as it was before a push.
 */
let lastTask: Promise<unknown> = Promise.resolve();

function inTurn(task: () => Promise<void>): Promise<void> {
  const run = lastTask.then(task);
  lastTask = run.catch(() => undefined);
  return run;
}

/** Sends what was changed on this device; rejects when the server does not take it. */
export function pushMutedChannels(): Promise<void> {
  return inTurn(push);
}

async function push(): Promise<void> {
  const here = mutedHere();
  const toggled = unsentMutes();
  const sent = toggled ? withToggles(await api.muted(), here, toggled) : here;
  await api.setMuted(sent);
  setSynced();
  // A toggle made meanwhile has its own push coming, and must stay marked until then.
  if (mutedHere() !== here) return;
  forgetUnsentMutes();
  if (!sameIds(sent, here)) replaceMutedChannels(sent);
}

/** The server's list with the changes made here: the rest of it may have been changed on other devices. */
function withToggles(onServer: string[], here: string[], toggled: string[]): string[] {
  // Before its first synchronisation, a device has mutes that the server was never told of.
  const isNew = !deviceValues.read(SYNCED_KEY);
  const kept = here.filter((id) => isNew || toggled.includes(id) || onServer.includes(id));
  return [...onServer.filter((id) => !here.includes(id) && !toggled.includes(id)), ...kept];
}

let pushTimer: ReturnType<typeof setTimeout> | undefined;

onMuteToggled((id) => {
  addUnsentMute(id);
  clearTimeout(pushTimer);
  // A change that does not arrive stays marked, and the next synchronisation sends it.
  pushTimer = setTimeout(() => void pushMutedChannels().catch(() => undefined), PUSH_DELAY_MS);
});

addLiveFeature({
  attach: (hub) => hub.on('MutedChannelsChanged', syncMutedChannels),
  catchUp: syncMutedChannels,
});

/** Brings this device's list and the server's together. Never rejects. */
export function syncMutedChannels(): Promise<void> {
  return inTurn(sync).catch(() => undefined);
}

async function sync(): Promise<void> {
  if (hasUnsentMutes()) return push();

  const before = mutedHere();
  const onServer = await api.muted();
  const now = mutedHere();

  const firstTime = !deviceValues.read(SYNCED_KEY);
  if (firstTime && onServer.length === 0 && now.length > 0) {
    await push();
  } else {
    const merged = withEdits(onServer, before, now);
    if (!sameIds(merged, now)) replaceMutedChannels(merged);
  }
  setSynced();
}

/** The server's list with the toggles made here while it was being fetched. */
function withEdits(onServer: string[], before: string[], now: string[]): string[] {
  if (before === now) return onServer;
  const kept = onServer.filter((id) => now.includes(id) || !before.includes(id));
  const added = now.filter((id) => !before.includes(id) && !onServer.includes(id));
  return [...kept, ...added];
}

function sameIds(a: string[], b: string[]): boolean {
  return a.length === b.length && a.every((id) => b.includes(id));
}

const setSynced = () => deviceValues.write(SYNCED_KEY, '1');
