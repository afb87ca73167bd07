import { failureText } from '@/core/api/failureText';
import { closedDoorWalls } from '@/core/den/denParts';
import { useRoomTvStore } from '@/core/rooms/roomTvStore';
import { useVisitPresence } from '@/core/rooms/visitPresence';
import { wait } from '@/core/state/wait';
import { settleRoom } from '@/core/ui/settleMoved';
import type { DenLayout } from '@/core/wire/den';
import type { RoomTheme } from '@/core/wire/servers';
import type { VisitScene, VisitSceneOptions } from '@/rooms/scene/visitScene';
import { VisitSession } from '@/rooms/session/visitSession';
import { useVoiceStore } from '@/voice/voiceStore';
import { keysToRoom } from './controls/keysToRoom';
import { freezePicture } from './stage/freezePicture';
import { startProximityVoice } from './stage/proximityVoice';
import { followRoomScreens, type RoomScreens } from './stage/roomScreens';
import { isWatchingRoom } from './stage/useIsBlocked';
import { renewMemories, resetVisit, useVisitStore } from './visitStore';

const NO_3D = '3D is unavailable on this device. Your regular voice call is still connected.';
const TV_POLL_MS = 15_000;
const RELOAD_MS = 3000;

export interface VisitOptions {
  channelId: string;
  userId: string;
  /** The Den as it is shown by now; null in other rooms. */
  den(): DenLayout | null;
  theme: RoomTheme;
  /** Holds the room's picture. */
  container: HTMLElement;
  /** What the scene needs besides the session and the theme; asked for each scene anew. */
  sceneOptions(): Omit<VisitSceneOptions, 'session' | 'theme' | 'container' | 'onStatus' | 'onReady'>;
  /** Gets the session before it starts. */
  onSession?(session: VisitSession): void;
  onExit(): void;
}

export interface Visit {
  screens: RoomScreens;
  setTheme(theme: RoomTheme): Promise<void>;
  end(): void;
}

const { setState: set, getState: get } = useVisitStore;

/** Enters a room: one line to the server, and one scene at a time, until `end`. */
export function startVisit(options: VisitOptions): Visit {
  const { channelId, userId } = options;
  let ended = false;
  let { theme } = options;
  /** Takes away the still picture of the last room that could be seen. */
  let letGo: (() => void) | null = null;
  resetVisit();

  /** Whatever comes late for a visit that is over changes nothing. */
  const live =
    <Args extends unknown[]>(handle: (...args: Args) => void) =>
    (...args: Args) => {
      if (!ended) handle(...args);
    };

  const session = new VisitSession({
    channelId,
    userId,
    joinMethod: options.den() ? 'JoinDen' : 'Join',
    doorsAtFirst: () => closedDoorWalls(options.den() ?? {}),
    status: live((status) => set({ status })),
    count: live(() => {
      const people = [...session.avatars.values()];
      set({ people });
      useVisitPresence.getState().setPresence(channelId, new Set(people.map((person) => person.userId)));
    }),
    exit: live(() => {
      // Voice, which ends with it, may tell so only later.
      settleRoom();
      options.onExit();
    }),
    videoChanged: live((video) => set({ video })),
    onQueue: live((queue) => set({ queue })),
    chatChanged: live((messages) => set({ messages })),
    onNewChat: live(({ id, userId: authorId, content }) => {
      const isSeen = get().scene?.showChat(authorId, content) && isWatchingRoom();
      if (!isSeen && authorId !== userId) set({ unseenId: id });
    }),
    onTables: live(() => set(({ tablesVersion }) => ({ tablesVersion: tablesVersion + 1 }))),
  });
  set({ session });
  options.onSession?.(session);
  session.connection.on('MemoriesChanged', live(renewMemories));
  session.connection.on(
    'DenEffect',
    live(({ kind, index }) => get().scene?.denEffect(kind, index)),
  );

  const tv = {
    play: (videoId: string, start: number) => session.tv.controlVideo('load', videoId, start),
    queue: (videoId: string) => session.tv.queueAdd(videoId),
  };
  useRoomTvStore.setState({ tv });

  function drawRoom(createVisitScene: (options: VisitSceneOptions) => VisitScene) {
    const former = get().scene;
    // The room that was stays to be seen until the next one has been drawn.
    letGo ??= former && freezePicture(options.container, former);
    former?.dispose();
    set({ scene: null });
    const scene = createVisitScene({
      ...options.sceneOptions(),
      container: options.container,
      session,
      theme,
      onStatus: live((status) => set({ status })),
      onReady: live(() => {
        set({ isDrawn: true });
        letGo?.();
        letGo = null;
      }),
    });
    const { view, tvFocused } = get();
    scene.setView(view);
    if (tvFocused) scene.setScreenFocus(true);
    set({ scene });
  }

  async function enter() {
    const create = await loadScene(() => ended);
    if (!create) return;
    try {
      drawRoom(create);
    } catch (error) {
      console.warn('The room cannot be drawn.', error);
      set({ status: NO_3D, isDrawn: true });
      return;
    }
    // Whoever has begun to write to the others by then goes on.
    keysToRoom();
    await voiceJoined(channelId);
    if (ended) return;
    // Whoever hung up while the room was on its way would sit in it unheard.
    if (useVoiceStore.getState().channelId !== channelId) return options.onExit();
    try {
      await session.start();
    } catch (error) {
      const text = error instanceof Error && error.message;
      if (!ended) set({ status: text || 'Could not enter lounge.' });
    }
  }
  void enter();

  const stopProximity = startProximityVoice(session, options.den);
  const screens = followRoomScreens(userId);
  // Whoever leaves voice, from wherever, has left the room.
  let voiceAt: string | null = channelId;
  const stopFollowing = useVoiceStore.subscribe((voice) => {
    // Once: who furnishes a Den may stay for unsaved changes.
    if (voice.channelId === voiceAt) return;
    voiceAt = voice.channelId;
    if (voiceAt !== channelId) options.onExit();
  });
  const poll = () => {
    if (!document.hidden) void session.tv.syncVideo();
  };
  const polling = setInterval(poll, TV_POLL_MS);
  document.addEventListener('visibilitychange', poll);

  return {
    screens,
    async setTheme(next) {
      if (next === theme) return;
      theme = next;
      session.forgetPlace();
      // The first room is still to be drawn, or can't be; one that failed later may be followed by one that doesn't.
      const { scene, themeError } = get();
      const create = (scene || themeError) && (await loadScene(() => ended));
      if (!create || theme !== next) return;
      try {
        drawRoom(create);
        set({ themeError: null });
      } catch (error) {
        set({ themeError: failureText(error, 'Could not load this room theme.') });
      }
    },
    end() {
      ended = true;
      if (useRoomTvStore.getState().tv === tv) useRoomTvStore.setState({ tv: null });
      clearInterval(polling);
      document.removeEventListener('visibilitychange', poll);
      stopFollowing();
      stopProximity();
      screens.dispose();
      const { byChannel, setPresence } = useVisitPresence.getState();
      const others = new Set(byChannel[channelId]);
      others.delete(userId);
      setPresence(channelId, others);
      void session.stop();
      get().scene?.dispose();
      resetVisit();
    },
  };
}

/** The room lets in who is in its voice channel, and one can ask for the room while still on the way there. */
function voiceJoined(channelId: string): Promise<void> {
  const isOnTheWay = () => {
    const voice = useVoiceStore.getState();
    return voice.connecting && voice.channelId === channelId;
  };
  return new Promise((resolve) => {
    if (!isOnTheWay()) return resolve();
    const stop = useVoiceStore.subscribe(() => {
      if (isOnTheWay()) return;
      stop();
      resolve();
    });
  });
}

/** The 3D code, as soon as it can be had; null when nobody wants it any more. */
async function loadScene(isUnwanted: () => boolean) {
  while (!isUnwanted()) {
    try {
      const { createVisitScene } = await import('@/rooms/scene/createVisitScene');
      return isUnwanted() ? null : createVisitScene;
    } catch (error) {
      console.warn('The 3D code could not be loaded; trying again', error);
      await wait(RELOAD_MS);
    }
  }
  return null;
}
