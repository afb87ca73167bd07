import { useSettingsStore } from '@/core/settings/settingsStore';
import { useRunningClips } from '@/voice/clips/runningClips';
import { useVoiceStore } from '@/voice/voiceStore';
import { type RoomScreen, useVisitStore } from '../visitStore';

type Voice = Pick<
  ReturnType<typeof useVoiceStore.getState>,
  'screenOn' | 'selfScreen' | 'screenStreams' | 'peers'
>;

/** Those whom the person doesn't want to see are left out. */
function screensOf({ screenOn, selfScreen, screenStreams, peers }: Voice, userId: string): RoomScreen[] {
  const { hiddenVideoUsers } = useSettingsStore.getState();
  const own = screenOn && selfScreen ? [{ userId, stream: selfScreen }] : [];
  const others = Object.entries(screenStreams).flatMap(([peerId, stream]) => {
    const peer = peers[peerId];
    return peer && !hiddenVideoUsers.includes(peer.userId) ? [{ userId: peer.userId, stream }] : [];
  });
  return [...own, ...others];
}

const idsOf = (screens: readonly RoomScreen[]) => screens.map(({ stream }) => stream.id);

const areSame = (some: readonly RoomScreen[], others: readonly RoomScreen[]) =>
  some.length === others.length && some.every(({ stream }, n) => stream === others[n]?.stream);

export interface RoomScreens {
  show(screen: RoomScreen): void;
  /** Takes the shared screen off the television, until somebody shares another one. */
  stop(): void;
  dispose(): void;
}

/** Puts the channel's shared screens on the room's television: by themselves when they are new, or as chosen. */
export function followRoomScreens(userId: string): RoomScreens {
  const { getState: get, setState: set } = useVisitStore;
  /** Those that were there when the person wanted none. */
  let declined: readonly string[] = [];
  /** The one on the television was watched before it came there, and will be afterwards. */
  let wasWatched = false;

  function watch({ userId: sharerId, stream }: RoomScreen, on: boolean) {
    if (sharerId === userId) return;
    const { watchScreen, watchScreenAudio, unwatchScreenAudio } = useVoiceStore.getState();
    (on ? watchScreenAudio : unwatchScreenAudio)(stream.id);
    watchScreen(sharerId, on);
  }

  function show(next: RoomScreen | null) {
    const { shownScreen: former, scene } = get();
    if (former?.stream.id === next?.stream.id) return;
    wasWatched = !!next && useVoiceStore.getState().watchedScreenIds.includes(next.stream.id);
    if (next) watch(next, true);
    set({ shownScreen: next });
    if (former) watch(former, false);
    if (!next) scene?.setScreenFocus(false);
  }

  const watchedOf = (screens: readonly RoomScreen[]) => {
    const { watchedScreenIds } = useVoiceStore.getState();
    return screens.filter(({ stream }) => watchedScreenIds.includes(stream.id));
  };

  function stop() {
    const { screens } = get();
    declined = idsOf(screens);
    show(null);
    // Others watched since before the visit would be heard on, with no picture.
    for (const screen of watchedOf(screens)) watch(screen, false);
  }

  /** Whoever begins or stops to watch on the tablet means the television as well. */
  function followTablet(before: readonly string[]) {
    const { watchedScreenIds: now } = useVoiceStore.getState();
    const { screens, shownScreen } = get();
    const watched = watchedOf(screens);
    const begun = watched.find(({ stream }) => !before.includes(stream.id));
    const shownId = shownScreen?.stream.id ?? '';
    if (!shownScreen && begun) show(begun);
    else if (before.includes(shownId) && !now.includes(shownId)) {
      // Another one that is still watched can still be heard.
      if (watched[0]) show(watched[0]);
      else stop();
    }
  }

  function look(voice: Voice) {
    const screens = screensOf(voice, userId);
    const { screens: before } = get();
    if (areSame(screens, before)) return;
    set({ screens });
    const ids = idsOf(screens);
    // People share under one id for their whole stay: whoever stops and begins anew has not been declined. Whoever drops
    // out comes back with the same screen.
    const present = new Set([userId, ...Object.values(voice.peers).map((peer) => peer.userId)]);
    const ended = idsOf(before.filter((screen) => present.has(screen.userId)));
    declined = declined.filter((id) => ids.includes(id) || !ended.includes(id));
    const { shownScreen } = get();
    const still = screens.find(({ stream }) => stream.id === shownScreen?.stream.id);
    // A repaired connection brings the same screen in another stream.
    if (still) return set({ shownScreen: still });
    const wanted = screens.filter(({ stream }) => !declined.includes(stream.id));
    // One that is watched already is heard as well.
    show(watchedOf(wanted)[0] ?? wanted[0] ?? null);
  }

  look(useVoiceStore.getState());
  const stops = [
    useVoiceStore.subscribe((voice, { watchedScreenIds: before }) => {
      look(voice);
      // A screen that has just ended is still here, and the television about to change by itself.
      if (voice.watchedScreenIds !== before) queueMicrotask(() => followTablet(before));
    }),
    useSettingsStore.subscribe(() => look(useVoiceStore.getState())),
  ];
  return {
    show,
    stop,
    dispose() {
      for (const stop of stops) stop();
      // Whoever keeps clips of it, which they turned on with the tablet, has yet to save them.
      const hasClips = (get().shownScreen?.stream.id ?? '') in useRunningClips.getState();
      if (wasWatched || hasClips) set({ shownScreen: null });
      else show(null);
    },
  };
}
