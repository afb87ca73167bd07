/** Turns stored records into the records that travel. */
import { chosenFields } from '@/core/characters/normaliseAppearance';
import { callOutcome } from '@/core/messages/callLines';
import { messagePreview } from '@/core/messages/messagePreview';
import type { ChatMessage, MessageRecord } from '@/core/wire/messages';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import { Permission } from '@/core/wire/permissions';
import type { Role, Server, ServerMember } from '@/core/wire/servers';
import type { Conversation, ConversationState, DirectMessage } from '@/core/wire/social';
import { may, membersOf, otherOf, permissionsOf, rolesOf } from './access';
import type {
  ConversationRecord,
  MemberRecord,
  MessageEntry,
  ServerRecord,
  UserRecord,
  World,
} from './state';

/**
 * Names each field twice instead of spreading the record, so what a UserRecord holds besides
 * these, such as the email address or the character, does not travel to other people. A new public
 * field has to be added to both the destructuring and the returned object.
 */
export function person(user: UserRecord): PersonSummary {
  const { id, userName, displayName, role, avatarUrl, bannerUrl, bannerColor, accentColor } = user;
  const { customStatus, badgeText, badgeIcon, badgeColor, nameplateUrl } = user;
  return {
    id,
    userName,
    displayName,
    role,
    avatarUrl,
    bannerUrl,
    bannerColor,
    accentColor,
    customStatus,
    badgeText,
    badgeIcon,
    badgeColor,
    nameplateUrl,
  };
}

/**
 * Adds to person() what is meant for the account itself. None of the other views here carries the
 * email address, so use this one just for the user who asks.
 */
export const currentUser = (user: UserRecord): CurrentUser => ({
  ...person(user),
  email: user.email,
  emailVerified: user.emailVerified,
  status: user.status,
});

/**
 * The same record gives a different role to each viewer. Ownership is tested first, so an owner
 * who also holds ManageServer is still 'Owner'. The record is spread whole: a field added to
 * ServerRecord travels too unless it is taken out here.
 */
export function serverView(world: World, server: ServerRecord, viewer: UserRecord): Server {
  const isAdmin = may(world, viewer.id, server.id, Permission.ManageServer);
  return { ...server, role: server.ownerId === viewer.id ? 'Owner' : isAdmin ? 'Admin' : 'Member' };
}

/**
 * The default role counts every member without looking at roleIds, the others count who lists
 * them. With five members of whom two hold a role, the default role shows 5 and that role 2.
 */
export function rolesView(world: World, serverId: string): Role[] {
  const members = membersOf(world, serverId);
  return rolesOf(world, serverId).map(({ serverId: _, ...role }) => ({
    ...role,
    memberCount: role.isDefault
      ? members.length
      : members.filter((member) => member.roleIds.includes(role.id)).length,
  }));
}

/**
 * Null when the account behind the membership is gone, so callers have to drop such entries. The
 * member's roles come in the order of the list passed in, not of roleIds, and an id that matches
 * no role in it vanishes silently.
 */
export function memberView(world: World, member: MemberRecord, roles: Role[]): ServerMember | null {
  const user = world.users.get(member.userId);
  if (!user) return null;
  return {
    ...person(user),
    isOwner: world.servers.get(member.serverId)?.ownerId === user.id,
    isBot: user.isBot ?? false,
    permissions: permissionsOf(world, user.id, member.serverId),
    roles: roles.filter((role) => member.roleIds.includes(role.id)),
    characterAppearance: user.character && chosenFields(user.character),
  };
}

/**
 * Looks names up at the moment of sending, so old messages show the author's present name. When
 * the account is gone, the fixed 'former-member' names stand in, while authorId stays as stored.
 */
function messageRecord(world: World, entry: MessageEntry): MessageRecord {
  const author = world.users.get(entry.authorId);
  // A reply whose original is gone keeps its replyToId but gets null for author and content, which
  // tells it apart from a message that never was a reply.
  const original = entry.replyToId ? world.messages.get(entry.replyToId) : undefined;
  const { attachment } = entry;
  return {
    id: entry.id,
    authorId: entry.authorId,
    authorName: author?.userName ?? 'former-member',
    authorDisplayName: author?.displayName ?? 'Former member',
    authorAccentColor: author?.accentColor ?? null,
    content: entry.content,
    createdAt: entry.createdAt,
    editedAt: entry.editedAt,
    systemType: entry.systemType,
    attachmentUrl: attachment?.url ?? null,
    attachmentName: attachment?.name ?? null,
    attachmentType: attachment?.type ?? null,
    attachmentSize: attachment?.size ?? null,
    attachmentAlt: attachment?.alt ?? null,
    attachmentSpoiler: attachment?.spoiler ?? false,
    replyToId: entry.replyToId,
    replyToAuthor: original ? (world.users.get(original.authorId)?.displayName ?? 'Former member') : null,
    replyToContent: original ? preview(original) : null,
    replyCount: entry.replyCount,
    forwardedFromName: entry.forwardedFromName,
    reactions: entry.reactions,
    isPinned: entry.isPinned,
    poll: entry.poll,
    embed: entry.embed,
  };
}

/**
 * The optional flags are left out when unset rather than sent as false, so readers have to treat a
 * missing one as off.
 */
export const chatMessage = (world: World, entry: MessageEntry): ChatMessage => ({
  ...messageRecord(world, entry),
  channelId: entry.placeId,
  ...(entry.plainLinks ? { plainLinks: true } : {}),
  ...(entry.plainEveryone ? { plainEveryone: true } : {}),
  ...(entry.roleMentions ? { roleMentions: entry.roleMentions } : {}),
});

/**
 * The stored placeId becomes the conversation's id here and the channel's id in chatMessage(). The
 * duration is null for whatever is not an answered call.
 */
export const directMessage = (world: World, entry: MessageEntry): DirectMessage => ({
  ...messageRecord(world, entry),
  conversationId: entry.placeId,
  callDurationSeconds: entry.callDurationSeconds ?? null,
});

/** A message in one line of text. */
export function preview(entry: MessageEntry): string {
  // The stored attachment is nested, messagePreview() takes its name and type flat.
  const { attachment } = entry;
  return messagePreview({
    ...entry,
    attachmentName: attachment?.name ?? null,
    attachmentType: attachment?.type ?? null,
  });
}

/** What both people see alike of their conversation. */
export function conversationState(
  world: World,
  { id, backgroundUrl }: ConversationRecord,
): ConversationState {
  // Takes the last entry as the newest, so this relies on the list running from oldest to newest.
  // A conversation without messages gives '', null and false.
  const newest = world.messages.in(id).at(-1);
  return {
    lastMessage: newest ? preview(newest) : '',
    lastAt: newest?.createdAt ?? null,
    lastIsMissedCall: !!newest && callOutcome(newest) === 'missed',
    backgroundUrl,
  };
}

/**
 * Only the user in it depends on who looks. Null when the other person's account is gone.
 */
export function conversationView(
  world: World,
  record: ConversationRecord,
  userId: string,
): Conversation | null {
  const other = world.users.get(otherOf(record, userId));
  if (!other) return null;
  return { id: record.id, user: person(other), ...conversationState(world, record) };
}
