/*
 * Ties one visit to the life of the mounted stage element: an effect starts it, enters it in the
 * room store, and undoes both on cleanup. The scene reports back through callbacks that either
 * write to the visit store or call the den's handlers. Getters and callbacks read the newest props
 * through a ref, so a changed handler or layout reaches the running visit without a restart.
 * Another channel or user does restart it, while theme and name are passed on by effects of their
 * own.
 */
import { type RefObject, useEffect, useRef } from 'react';
import { useRoomStore } from '@/core/rooms/roomStore';
import { useServersStore } from '@/core/servers/serversStore';
import { mediaUrl } from '@/core/ui/mediaUrl';
import type { SceneMember } from '@/rooms/scene/visitScene';
import { isHeardSpeaking } from '@/voice/peerLink';
import { useVoiceStore } from '@/voice/voiceStore';
import { placeTvControls } from './stage/placeTvControls';
import { startVisit, type Visit, type VisitOptions } from './startVisit';
import type { VisitProps } from './Visit';
import { openMemories, replaceMemories, takeMemory, useVisitStore } from './visitStore';

/** Smaller changes of the television's volume are not worth drawing anything for. */
const AUDIBLE = 0.02;

/** Is in the room for as long as the screen is there, on the element that shows it. */
export function useRunningVisit(
  stage: RefObject<HTMLElement | null>,
  tvControls: RefObject<HTMLElement | null>,
  props: VisitProps,
): RefObject<Visit | null> {
  const { channelId, channelName, userId, roomTheme } = props;
  const visit = useRef<Visit>(null);
  const latest = useRef(props);
  // Written on each render, because the effect below captures its callbacks once and would
  // otherwise keep calling the handlers of its first render.
  latest.current = props;

  useEffect(() => {
    const container = stage.current;
    if (!container) return;
    const { den, roomTheme: theme } = latest.current;
    const close = () => latest.current.onClose();
    const running = startVisit({
      channelId,
      userId,
      theme,
      container,
      den: () => latest.current.den?.data.layout ?? null,
      onSession: den?.onSession,
      sceneOptions: () => sceneOptions(tvControls, () => latest.current),
      onExit: close,
    });
    visit.current = running;
    useRoomStore.getState().enter({
      id: channelId,
      name: latest.current.channelName,
      close,
      leaveFor: den?.onLeaveFor,
    });
    // On a change of channel this runs before the next start and still holds the old `channelId`,
    // so the old room is left before the new one is entered.
    return () => {
      running.end();
      visit.current = null;
      useRoomStore.getState().exit(channelId);
    };
  }, [channelId, userId, stage, tvControls]);

  // Runs after the effect above, so on mount `visit.current` is already set, unless there was no
  // container.
  useEffect(() => {
    void visit.current?.setTheme(roomTheme);
  }, [roomTheme]);

  // A new name is no reason to enter anew, which would close the tablet.
  useEffect(() => {
    useRoomStore.setState(({ room }) =>
      room?.id === channelId ? { room: { ...room, name: channelName } } : {},
    );
  }, [channelId, channelName]);

  return visit;
}

function sceneOptions(
  tvControls: RefObject<HTMLElement | null>,
  latest: () => VisitProps,
): ReturnType<VisitOptions['sceneOptions']> {
  // Server, pictures and den data are read once per call; `memberInfo` and the handlers look up
  // current values each time.
  const { setState: set, getState: get } = useVisitStore;
  const { serverId } = useVoiceStore.getState();
  const server = useServersStore.getState().servers.find(({ id }) => id === serverId);
  const picture = (url?: string | null) => (url ? mediaUrl(url) : undefined);
  const closeBoard = () => latest().den?.onBoard?.(-1);
  return {
    den: latest().den?.data,
    memberInfo: (id) => sceneMember(id, latest()),
    serverName: server?.name,
    serverIconUrl: picture(server?.iconUrl),
    serverBannerUrl: picture(server?.bannerUrl),
    onSeatPrompt: (prompt) => set({ prompt }),
    onViewChange: (view) => set({ view }),
    onHint: (hint) => set({ hint }),
    onScreenFocusChange: (tvFocused) => set({ tvFocused }),
    // Goes straight to the element instead of through the store, so following the anchor causes no
    // render here.
    onTvAnchor: (anchor) => {
      if (tvControls.current) placeTvControls(tvControls.current, anchor, get().tvFocused);
    },
    onTvGain: (tvGain) => {
      // Compared with the stored gain, so small steps add up: from 0.5, 0.51 is dropped but a
      // later 0.53 is stored. Exactly 0 and 1 pass at any difference, or the gain could stay at
      // 0.01 instead of reaching silence.
      const change = Math.abs(tvGain - get().tvGain);
      if (change >= AUDIBLE || (change && (tvGain === 0 || tvGain === 1))) set({ tvGain });
    },
    onDashboardOpen: () => latest().den?.dashboard?.onOpen?.(),
    // An index goes to the den's handler, after the memories have made way. Null, or a den without
    // that handler, opens the memories instead.
    onDenBoard(index) {
      const { onBoard } = latest().den ?? {};
      if (index !== null && onBoard) {
        replaceMemories();
        return onBoard(index);
      }
      closeBoard();
      openMemories();
    },
    onDenMusic: () => latest().den?.onMusic?.(),
    onDenAction(action, index) {
      if (action !== 'photo') return latest().den?.onAction?.(action, index);
      closeBoard();
      takeMemory();
    },
  };
}

function sceneMember(id: string, { userId, usersById }: VisitProps): SceneMember {
  const isSelf = id === userId;
  const voice = useVoiceStore.getState();
  // One person can have several peers. The mute flags and speaking come from the first, but a
  // screen counts on whichever peer it arrives.
  const peers = Object.entries(voice.peers).filter(([, peer]) => peer.userId === id);
  const peer = peers[0]?.[1];
  const { muted = false, deafened = false } = (isSelf ? voice : peer) ?? {};
  return {
    displayName: usersById.get(id)?.displayName ?? (isSelf ? 'You' : 'Member'),
    speaking: isSelf ? voice.speaking : !!peer && isHeardSpeaking(peer),
    muted,
    deafened,
    sharingScreen: isSelf ? voice.screenOn : peers.some(([peerId]) => peerId in voice.screenStreams),
  };
}
