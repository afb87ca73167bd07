import { useAuthStore } from '@/core/auth/authStore';
import { getHubConnection } from '@/core/hub/hub';
import { connectionBack, isConnected } from '@/core/messages/assuredDelivery';
import { useMusicStore } from '@/voice/musicStore';

/** What the person has in a Den's music, by title. */
function ownSongs(ownerId: string): (string | undefined)[] {
  const userId = useAuthStore.getState().user?.id;
  const { current, queue = [] } = useMusicStore.getState().byChannel[ownerId] ?? {};
  return [current, ...queue].filter((track) => track?.requestedBy === userId).map((track) => track?.title);
}

/**
 * Queues a song in a Den. When the line breaks meanwhile, everybody would hear it twice if the person tried again: it
 * then settles only once the line is back and the music tells whether the song is there.
 */
export async function queueOnce(ownerId: string, add: () => Promise<void>): Promise<void> {
  const wasConnected = isConnected();
  const before = ownSongs(ownerId);
  try {
    await add();
  } catch (error) {
    if (!wasConnected || isConnected()) throw error;
    await connectionBack();
    // Its answer comes after the music's state.
    await getHubConnection()
      .invoke('RequestMusicState', ownerId)
      .catch(() => undefined);
    // Another one may have ended meanwhile.
    const now = ownSongs(ownerId);
    const count = (songs: typeof now, title?: string) => songs.filter((one) => one === title).length;
    if (!now.some((title) => count(now, title) > count(before, title))) throw error;
  }
}
