import { useEffect, useMemo } from 'react';
import { createPortal } from 'react-dom';
import { useAuthStore } from '@/core/auth/authStore';
import { closeServerRoom, type RoomLaunch, useRoomStore } from '@/core/rooms/roomStore';
import { useMembersById } from '@/core/servers/serverRights';
import { lazyScreen } from '@/core/ui/lazyPanel';
import { onWriting } from '@/core/ui/writesDuring';
import type { PersonSummary } from '@/core/wire/people';
import { fetchRoom } from '@/rooms/fetchRoom';
import { useVoiceStore } from '@/voice/voiceStore';
import { OpeningVeil } from '../controls/OpeningVeil';
import { RoomErrorBoundary } from './RoomErrorBoundary';
import styles from './ServerRoomHost.module.css';

interface ServerRoomHostProps {
  onRequestLeave: () => void;
  usersById: ReadonlyMap<string, PersonSummary>;
}

const LazyVisit = lazyScreen(() => import('../Visit').then((module) => module.Visit), <OpeningRoom />);

/** What the visit itself begins with, until its code is there. */
function OpeningRoom() {
  const roomTheme = useVoiceStore((state) => state.roomTheme);
  return createPortal(
    <div className={styles.opening}>
      <OpeningVeil roomTheme={roomTheme} />
    </div>,
    document.body,
  );
}

/** Shows the 3D room of the voice channel the person is in, once they enter it. */
export function ServerRoomHost(props: ServerRoomHostProps) {
  const userId = useAuthStore((state) => state.user?.id);
  const channelId = useVoiceStore((state) => state.channelId);
  const roomTheme = useVoiceStore((state) => state.roomTheme);
  const launched = useRoomStore((state) => state.serverRoom);
  useAutoEnter(userId, props.usersById);

  const isShown =
    !!launched && launched.channelId === channelId && launched.userId === userId && roomTheme !== 'None';
  useEffect(() => {
    if (launched && !isShown) closeServerRoom();
  }, [launched, isShown]);

  return isShown && <ServerRoom key={launched.channelId} {...props} launched={launched} />;
}

function ServerRoom({ launched, onRequestLeave, usersById }: ServerRoomHostProps & { launched: RoomLaunch }) {
  const roomTheme = useVoiceStore((state) => state.roomTheme);
  const channelName = useVoiceStore((state) => state.channelName);
  const serverId = useVoiceStore((state) => state.serverId);
  // One can enter from Home and from other servers.
  const members = useMembersById(serverId ?? undefined);

  useEffect(() => fetchRoom(roomTheme), [roomTheme]);

  // Whoever was known on entering keeps a name while another server is looked at.
  const people = useMemo(
    () => new Map([...launched.usersById, ...usersById, ...members]),
    [launched.usersById, usersById, members],
  );
  return (
    <RoomErrorBoundary>
      <LazyVisit
        {...launched}
        channelName={channelName ?? launched.channelName}
        roomTheme={roomTheme}
        usersById={people}
        onClose={closeServerRoom}
        onRequestLeave={onRequestLeave}
      />
    </RoomErrorBoundary>
  );
}

/** Opens the room that somebody wants to be in, as soon as voice has joined its channel. */
function useAutoEnter(userId: string | undefined, usersById: ReadonlyMap<string, PersonSummary>) {
  const wantedId = useRoomStore((state) => state.autoEnterChannelId);
  const isThere = useVoiceStore(({ channelId, connecting }) => channelId === wantedId && !connecting);

  useEffect(() => {
    if (!userId || !wantedId) return;
    const endWaiting = () => useRoomStore.setState({ autoEnterChannelId: null });
    // On a slow line, it must not open over a message that somebody has gone on to, nor get the rest of their words.
    if (!isThere) return onWriting(endWaiting);
    endWaiting();
    const { roomTheme, channelName } = useVoiceStore.getState();
    if (roomTheme === 'None' || roomTheme === 'Den') return;
    const channel = { channelId: wantedId, channelName: channelName ?? 'Voice' };
    useRoomStore.getState().launch({ ...channel, userId, roomTheme, usersById });
  }, [userId, wantedId, isThere, usersById]);
}
