import { serverLayout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { useVisitStore } from '../visitStore';

/** Whether others have taken a voice channel or its room away, or the person out of its server. */
function isGone(serverId: string, channelId: string): boolean {
  if (!useServersStore.getState().servers.some(({ id }) => id === serverId)) return true;
  const { state, value } = serverLayout.get(serverId);
  const channel = value.channels.find(({ id }) => id === channelId);
  // A channel can lose its room alone.
  return state === 'ready' && (channel?.roomTheme ?? 'None') === 'None';
}

/**
 * Settles once a room is gone that somebody has left, such as after a time-out that a removal from the server follows.
 * With false when they are back before, and go on with their words there.
 */
export async function roomGone(serverId: string, channelId: string): Promise<boolean> {
  // Voice ends before the news of its channel or server comes.
  const { load } = useServersStore.getState();
  await Promise.all([serverLayout.load(serverId), load().catch(() => undefined)]);
  return new Promise((resolve) => {
    const look = () => {
      const isBack = useVisitStore.getState().session?.channelId === channelId;
      if (!isBack && !isGone(serverId, channelId)) return;
      for (const stop of stops) stop();
      resolve(!isBack);
    };
    const stops = [useVisitStore, useServersStore, serverLayout.useStore].map(({ subscribe }) =>
      subscribe(look),
    );
    look();
  });
}
