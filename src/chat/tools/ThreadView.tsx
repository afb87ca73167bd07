import type { ChatMessage, CurrentUser, ServerMember } from '@/core/wire/records';

export interface ThreadViewProps {
  /** The message that starts the thread. */
  root: ChatMessage;
  channelName: string;
  currentUser: CurrentUser;
  usersById: ReadonlyMap<string, ServerMember>;
  onClose: () => void;
}

export function ThreadView(_props: ThreadViewProps) {
  return null;
}
