import { useEffect, useRef } from 'react';
import { showOnPage } from '@/core/notifications/pageNotices';
import { isKnownWithout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import type { Channel } from '@/core/wire/servers';
import { draftFor } from './draft';

/** Shows what somebody was writing in a chat that others have taken away: nothing leads back to it. */
export function useLostWords({ id, name, serverId }: Channel, isChat: boolean): void {
  const latest = useRef({ name, isChat });
  latest.current = { name, isChat };
  useEffect(() => {
    if (!isChat) return;
    return () => {
      const isServerThere = useServersStore.getState().servers.some((server) => server.id === serverId);
      if (latest.current.isChat && isServerThere && !isKnownWithout(serverId, id)) return;
      const words = draftFor(id).unsentText().trim();
      if (!words) return;
      const title = `#${latest.current.name} takes no messages any more`;
      showOnPage({ title, body: `You were writing: “${words}”` });
    };
  }, [id, serverId, isChat]);
}
