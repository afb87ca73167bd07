import { useEffect, useMemo, useRef } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { lazyPanel } from '@/core/ui/lazyPanel';
import type { PersonSummary } from '@/core/wire/people';
import { closeServerRoom, useRoomStore } from '@/rooms/roomStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { RoomErrorBoundary } from './RoomErrorBoundary';

interface ServerRoomHostProps {
  onRequestLeave: () => void;
  usersById: ReadonlyMap<string, PersonSummary>;
}

const LazyLounge = lazyPanel(
  () => import('../Lounge').then((module) => module.Lounge),
  <p role="status">Opening your room...</p>,
);

/** Shows the 3D room of the voice channel the person is in, once they enter it. */
export function ServerRoomHost({ onRequestLeave, usersById }: ServerRoomHostProps) {
  const userId = useAuthStore((state) => state.user?.id);
  const channelId = useVoiceStore((state) => state.channelId);
  const roomTheme = useVoiceStore((state) => state.roomTheme);
  const launched = useRoomStore((state) => state.serverRoom);
  useAutoEnter(userId, usersById);

  const isShown =
    !!launched && launched.channelId === channelId && launched.userId === userId && roomTheme !== 'None';
  useEffect(() => {
    if (launched && !isShown) closeServerRoom();
  }, [launched, isShown]);

  // Whoever was known on entering keeps a name while another server is looked at.
  const people = useMemo(
    () => new Map([...(launched?.usersById ?? []), ...usersById]),
    [launched, usersById],
  );
  if (!isShown) return null;
  return (
    <RoomErrorBoundary key={launched.channelId}>
      <LazyLounge
        {...launched}
        usersById={people}
        roomTheme={roomTheme}
        onClose={closeServerRoom}
        onRequestLeave={onRequestLeave}
      />
    </RoomErrorBoundary>
  );
}

/** Opens the room that somebody chose to switch to, as soon as voice has joined its channel. */
function useAutoEnter(userId: string | undefined, usersById: ReadonlyMap<string, PersonSummary>) {
  const { channelId, channelName, roomTheme, connecting } = useVoiceStore();
  const seen = useRef<string>(null);

  useEffect(() => {
    const key = userId && channelId && !connecting ? `${userId}/${channelId}` : null;
    if (seen.current === key) return;
    seen.current = key;
    if (!key || !userId || !channelId) return;
    const { autoEnterChannelId, launch } = useRoomStore.getState();
    if (autoEnterChannelId) useRoomStore.setState({ autoEnterChannelId: null });
    if (autoEnterChannelId !== channelId || roomTheme === 'None' || roomTheme === 'Den') return;
    launch({ channelId, channelName: channelName ?? 'Voice', userId, roomTheme, usersById });
  }, [userId, channelId, channelName, roomTheme, connecting, usersById]);
}
