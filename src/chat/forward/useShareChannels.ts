import { useEffect, useMemo } from 'react';
import { useAllChannels } from '@/core/servers/serverLists';
import type { ChannelChoice } from './destinations';

/**
 * The chats of every server: behind a table, nobody would see a message. A server that does not answer only shortens
 * the list.
 */
export function useShareChannels(onFailure?: (text: string) => void): ChannelChoice[] {
  const all = useAllChannels();
  const failure = all.map(({ layout }) => layout).find(({ state }) => state === 'failed');
  const error = failure?.state === 'failed' ? failure.error : undefined;

  // Only the failure matters, not by whom it is told.
  useEffect(() => {
    if (error) onFailure?.(error);
  }, [error]);

  return useMemo(
    () =>
      all.flatMap(({ server, layout }) =>
        layout.value.channels
          .filter(({ type, isTable }) => type === 'Text' && !isTable)
          .map(({ id, name }) => ({ id, name, serverName: server.name })),
      ),
    [all],
  );
}
