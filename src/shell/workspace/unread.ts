import { useChatStore } from '@/core/chat/chatStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useSocialStore } from '@/core/social/socialStore';
import { countIncoming } from '@/social/incomingRequests';

type Counts = Readonly<Record<string, number>>;

const sum = (counts: Counts) => Object.values(counts).reduce((total, count) => total + count, 0);

export const useDmUnread = () => useSocialStore((state) => sum(state.unread));

/** Unread messages of one server, or of all when none is given. Muted channels do not count. */
export function channelsUnread(
  unread: Counts,
  muted: readonly string[],
  server?: { id: string; channelServer: Readonly<Record<string, string>> },
): number {
  let total = 0;
  for (const [channelId, count] of Object.entries(unread)) {
    if (!count || muted.includes(channelId)) continue;
    if (!server || server.channelServer[channelId] === server.id) total += count;
  }
  return total;
}

export function useServerUnread(id: string): number {
  const muted = useSettingsStore((state) => state.mutedChannels);
  return useChatStore(({ unread, channelServer }) => channelsUnread(unread, muted, { id, channelServer }));
}

/** Everything that waits for the person, as the application's icon shows it. */
export function badgeCount(): number {
  const { unread, pending } = useSocialStore.getState();
  const { mutedChannels } = useSettingsStore.getState();
  return channelsUnread(useChatStore.getState().unread, mutedChannels) + sum(unread) + countIncoming(pending);
}
