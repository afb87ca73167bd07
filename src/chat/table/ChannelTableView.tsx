import type { Channel, ChannelTable, CurrentUser, ServerMember } from '@/core/wire/records';

export interface ChannelTableViewProps {
  table: ChannelTable;
  channel: Channel;
  currentUser: CurrentUser;
  usersById: ReadonlyMap<string, ServerMember>;
  /** Loads the table anew and completes when that is done. */
  refresh: () => Promise<void>;
}

/** A channel that shows a shared table in place of a chat. */
export function ChannelTableView(_props: ChannelTableViewProps) {
  return null;
}
