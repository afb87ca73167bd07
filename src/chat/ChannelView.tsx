import type { Channel, CurrentUser, ServerMember } from '@/core/wire/records';

export interface ChannelViewProps {
  channel: Channel;
  currentUser: CurrentUser;
  /** Names of the other people typing here. */
  typingNames: string[];
  usersById: ReadonlyMap<string, ServerMember>;
  onOpenSettings: () => void;
  onMessageUser: (userId: string) => void;
}

/** A text channel. */
export function ChannelView({ channel }: ChannelViewProps) {
  return <section className="scroll" aria-label={channel.name} />;
}
