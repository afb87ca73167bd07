/*
 * Looks up the selected id on each render, giving undefined when nothing is selected or listed.
 */
import { useChannels } from '@/core/servers/serverLists';
import type { Channel } from '@/core/wire/servers';
import { useSelectedChannelId } from './workspaceStore';

export function useSelectedChannel(): Channel | undefined {
  const channelId = useSelectedChannelId();
  return useChannels().find(({ id }) => id === channelId);
}
