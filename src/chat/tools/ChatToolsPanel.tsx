import type { Channel, ServerMember } from '@/core/wire/records';

export interface ChatToolsPanelProps {
  serverId: string;
  /** Only a text channel's. */
  channelId?: string;
  channels: Channel[];
  usersById: ReadonlyMap<string, ServerMember>;
  initialTab: 'threads' | 'pins' | 'search' | 'saved';
  onClose: () => void;
}

/** Threads, pins, search and saved messages of a server. */
export function ChatToolsPanel(_props: ChatToolsPanelProps) {
  return null;
}
