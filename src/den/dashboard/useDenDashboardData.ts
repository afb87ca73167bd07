/*
 * Reads the chat, presence, social and voice stores and derives from them what the dashboard and
 * the radar screens show. Rooms are worked out before people, because a friend's activity can name
 * the room they are in.
 */
import { useMemo } from 'react';
import { useChatStore } from '@/core/chat/chatStore';
import { usePresenceStore } from '@/core/presence/presenceStore';
import { useAllChannels } from '@/core/servers/serverLists';
import { useSocialStore } from '@/core/social/socialStore';
import { activeVoiceRooms } from '@/voice/activeVoiceRooms';
import { useVoiceStore } from '@/voice/voiceStore';
import { friendsAround, radarBoardText } from './radar';

/**
 * Follows the hook's return value, so a field added there reaches the dashboard's props by itself.
 */
export type DenDashboardData = ReturnType<typeof useDenDashboardData>;

/** The owner's social world, as it changes. Visitors learn nothing of it. */
export function useDenDashboardData(isOwner: boolean) {
  const connected = useChatStore((state) => state.connected);
  // Taken without a selector, so any change in the presence store renders again.
  const whereabouts = usePresenceStore();
  const friends = useSocialStore((state) => state.friends);
  const conversations = useSocialStore((state) => state.conversations);
  const unread = useSocialStore((state) => state.unread);
  const presence = useVoiceStore((state) => state.presence);
  const servers = useAllChannels();

  const failed = servers.flatMap(({ layout }) => (layout.state === 'failed' ? [layout.error] : []));
  const error = isOwner ? (failed[0] ?? '') : '';
  // An error rules out loading: if one server failed and another is still loading, the error is
  // what shows.
  const loading = isOwner && !error && servers.some(({ layout }) => layout.state === 'loading');
  const isLive = isOwner && connected;

  const rooms = useMemo(() => {
    // One failed server is enough to leave the rooms empty, not just its own.
    if (!isLive || error) return [];
    const lists = Object.fromEntries(servers.map(({ server, layout }) => [server.id, layout.value.channels]));
    return activeVoiceRooms(
      presence,
      lists,
      servers.map(({ server }) => server),
    );
  }, [isLive, error, servers, presence]);
  const people = useMemo(
    () => (isLive ? friendsAround(friends, whereabouts, rooms) : []),
    [isLive, friends, whereabouts, rooms],
  );
  const roomCount = rooms.length;

  return {
    connected,
    people,
    rooms,
    conversations,
    unread,
    error,
    loading,
    boardText: radarBoardText({ isOwner, connected, people, roomCount, error, loading }),
    retry: () => {
      // Servers that have loaded are left alone, and nothing waits for the reloads.
      for (const { layout } of servers) if (layout.state === 'failed') void layout.reload();
    },
  };
}
