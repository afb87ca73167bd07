import { useAuthStore } from '@/core/auth/authStore';
import { useChatStore } from '@/core/chat/chatStore';
import { usePresence, usePresenceStore } from '@/core/presence/presenceStore';
import { useSocialStore } from '@/core/social/socialStore';

/** Whether the person is inside their own Den. Only friends see that of each other. */
export function useIsInMyRoom(userId: string): boolean {
  const isKnown = useAuthStore(({ user }) => user?.id === userId);
  const isFriend = useSocialStore(({ friends }) => friends.some(({ id }) => id === userId));
  const isConnected = useChatStore(({ connected }) => connected);
  const isHome = usePresenceStore(({ denUsers }) => denUsers.includes(userId));
  const isOnline = usePresence(userId) !== 'offline';
  return isConnected && isHome && isOnline && (isKnown || isFriend);
}
