import { useAuthStore } from '@/core/auth/authStore';
import { useChatStore } from '@/core/chat/chatStore';
import { useSocialStore } from '@/core/social/socialStore';

/** Whether the person is inside their own Den. Only friends see that of each other. */
export function useIsInMyRoom(userId: string): boolean {
  const isKnown = useAuthStore(({ user }) => user?.id === userId);
  const isFriend = useSocialStore(({ friends }) => friends.some(({ id }) => id === userId));
  const isHome = useChatStore(
    ({ connected, online, denUsers }) => connected && denUsers.includes(userId) && online.includes(userId),
  );
  return isHome && (isKnown || isFriend);
}
