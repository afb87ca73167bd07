/*
 * Finds the roles that a message calls with an @ and pairs each name with the ids of the members
 * who hold it. Texts without an @ end early, before roles or members are looked up. The default
 * role is left out even for authors with the right to mention everyone.
 */
import { mentionedNames } from '@/core/messages/mentions';
import type { RoleMention } from '@/core/wire/messages';
import { Permission } from '@/core/wire/permissions';
import { may, membersOf, rolesOf } from './access';
import type { World } from './state';

/** The roles that a text calls, of those that its author may call. Missing where there are none. */
export function roleMentionsIn(
  world: World,
  { content, authorId, serverId }: { content: string; authorId: string; serverId: string },
): RoleMention[] | undefined {
  if (!content.includes('@')) return;
  const mayCallAll = may(world, authorId, serverId, Permission.MentionEveryone);
  const roles = rolesOf(world, serverId).filter(
    ({ isDefault, mentionable }) => !isDefault && (mentionable || mayCallAll),
  );
  const named = mentionedNames(
    content,
    roles.map(({ name }) => name),
  );
  // Names are compared in lower case, so roles that differ only in case are called together.
  const called = roles.filter(({ name }) => named.has(name.toLowerCase()));
  if (called.length === 0) return;
  const members = membersOf(world, serverId);
  // A called role that nobody holds still appears, with an empty list.
  return called.map(({ id, name }) => ({
    name,
    userIds: members.filter(({ roleIds }) => roleIds.includes(id)).map(({ userId }) => userId),
  }));
}
