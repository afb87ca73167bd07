import type { ChatMessage } from '@/core/wire/messages';
import type { People } from '../messages/chatPerson';

/** What every list of the chat tools needs to know of the server. */
export interface ListProps {
  usersById: People;
  channelNames: ReadonlyMap<string, string>;
  onJump: (message: ChatMessage) => void;
}

export interface ChannelListProps extends ListProps {
  channelId: string;
}
