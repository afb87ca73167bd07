import type { MessageRecord } from '@/core/wire/messages';
import type { ChatPerson } from './chatPerson';

/** The author as profiles and avatars show them. Of someone who has left, only what the message itself says is known. */
export function messageAuthor(message: MessageRecord, member: ChatPerson | undefined): ChatPerson {
  return (
    member ?? {
      id: message.authorId,
      userName: message.authorName,
      displayName: message.authorDisplayName,
      accentColor: message.authorAccentColor,
      avatarUrl: null,
      bannerUrl: null,
      bannerColor: null,
      customStatus: null,
      badgeText: null,
      badgeIcon: null,
      badgeColor: null,
      nameplateUrl: null,
      role: null,
    }
  );
}

export const roleColorOf = (person: ChatPerson | undefined): string | undefined =>
  person?.roles?.find(({ color }) => color)?.color ?? undefined;
