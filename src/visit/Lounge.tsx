/*
 * Shows a 3D room over the whole page and ties a visit to the life of this component. The first
 * effect starts the visit in the stage element and registers the room; its cleanup ends both. The
 * scene reports prompts, view and hints to the visit store, which is reset by none of this, and
 * asks back for members through memberInfo. Theme changes take a path of their own, so they do not
 * restart the visit.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useServersStore } from '@/core/servers/serversStore';
import { cx } from '@/core/ui/cx';
import { mediaUrl } from '@/core/ui/mediaUrl';
import type { PersonSummary } from '@/core/wire/people';
import type { RoomTheme } from '@/core/wire/servers';
import { useRoomStore } from '@/rooms/roomStore';
import type { SceneMember } from '@/rooms/scene/loungeScene';
import { useVoiceStore } from '@/voice/voiceStore';
import styles from './Lounge.module.css';
import { startVisit, type Visit } from './startVisit';
import { VisitHeader } from './VisitHeader';
import { VisitPanels } from './VisitPanels';
import { VisitToolbar } from './VisitToolbar';
import { useVisitStore } from './visitStore';

export interface LoungeProps {
  /** The voice channel, or the owner of the Den. */
  channelId: string;
  channelName: string;
  roomTheme: RoomTheme;
  userId: string;
  usersById: ReadonlyMap<string, PersonSummary>;
  onClose: () => void;
  /** Leaves voice as well. */
  onRequestLeave?: () => void;
  joinMethod?: 'Join' | 'JoinDen';
  headerExtras?: ReactNode;
  /** Panels of the owner's. */
  children?: ReactNode;
}

/** A visit to a 3D room, over the whole window. */
export function Lounge(props: LoungeProps) {
  const { channelId, channelName, userId, roomTheme, joinMethod = 'Join' } = props;
  const stage = useRef<HTMLDivElement>(null);
  const latest = useRef(props);
  // Renewed on every render, so that callbacks handed over once at the start still reach the
  // current names, users and onClose without starting the visit again.
  latest.current = props;
  const visit = useRef<Visit>(null);

  useEffect(() => {
    const container = stage.current;
    if (!container) return;
    const set = useVisitStore.setState;
    // Looked up once per visit: the name and pictures given to the scene are those from its start.
    const server = useServersStore
      .getState()
      .servers.find(({ id }) => id === useVoiceStore.getState().serverId);
    const running = startVisit({
      channelId,
      userId,
      joinMethod,
      theme: roomTheme,
      // A function, so the options are built when startVisit asks for them; memberInfo then reads
      // the latest props at each call.
      sceneOptions: () => ({
        container,
        memberInfo: (id) => sceneMember(id, latest.current),
        serverName: server?.name,
        serverIconUrl: server?.iconUrl ? mediaUrl(server.iconUrl) : undefined,
        serverBannerUrl: server?.bannerUrl ? mediaUrl(server.bannerUrl) : undefined,
        onSeatPrompt: (prompt) => set({ prompt }),
        onViewChange: (view) => set({ view }),
        onHint: (hint) => set({ hint }),
        onScreenFocusChange: (tvFocused) => set({ tvFocused }),
      }),
      // The view lives in the store and may have been chosen before there was a scene, so a new
      // scene is brought in line with it.
      onScene(scene) {
        const { view, isFirstPerson } = useVisitStore.getState();
        scene.setView(view);
        scene.setFirstPerson(isFirstPerson);
      },
      onExit: () => latest.current.onClose(),
    });
    visit.current = running;
    // The room store gets its own way to close the visit, which leads to the same onClose as the
    // visit's own exit.
    useRoomStore.getState().enter({
      id: channelId,
      name: latest.current.channelName,
      close: () => latest.current.onClose(),
    });
    return () => {
      // On a change of channel this runs before the effect starts again, so the old visit has been
      // told to end and its room is left before the new one is entered.
      running.end();
      useRoomStore.getState().exit(channelId);
    };
  }, [channelId, userId, joinMethod]);

  // Placed after the effect above, so that visit.current is set when this first runs. Later themes
  // go to the running visit instead of a new one.
  useEffect(() => {
    void visit.current?.setTheme(roomTheme);
  }, [roomTheme]);

  return createPortal(
    <div className={cx('on-picture', styles.room)} role="dialog" aria-label={`3D Lounge in ${channelName}`}>
      <div ref={stage} className={styles.stage} />
      <VisitHeader {...props} />
      <VisitPanels usersById={props.usersById} roomTheme={roomTheme} />
      <VisitToolbar onClose={props.onClose} onRequestLeave={props.onRequestLeave} />
      {props.children}
    </div>,
    document.body,
  );
}

/**
 * Describes a member as the scene should show them at this moment, from the voice store's current
 * state.
 */
function sceneMember(id: string, { userId, usersById }: LoungeProps): SceneMember {
  const isSelf = id === userId;
  const voice = useVoiceStore.getState();
  // One person can have several peers. The first gives speaking, muted and deafened, while a
  // screen shared by any of them counts.
  const peers = Object.entries(voice.peers).filter(([, peer]) => peer.userId === id);
  // The person's own state lies on the voice store itself, not among its peers. Somebody without a
  // peer gets false for all three.
  const { speaking = false, muted = false, deafened = false } = (isSelf ? voice : peers[0]?.[1]) ?? {};
  return {
    displayName: usersById.get(id)?.displayName ?? (isSelf ? 'You' : 'Member'),
    speaking,
    muted,
    deafened,
    sharingScreen: isSelf ? voice.screenOn : peers.some(([peerId]) => peerId in voice.screenStreams),
  };
}
