/** New servers, channels and invites, for people who make them and for the demo world. */
import { MEMBER_PERMISSIONS } from '@/core/wire/permissions';
import { channelsOf, memberKey } from './access';
import { nextPosition } from './ordering';
import { readableCode } from './secrets';
import { type ChannelRecord, newId, now, type ServerRecord, type UserRecord, type World } from './state';

/**
 * Stores the invite under its own code, so the code is both map key and id. findInvite relies on
 * that key being upper-case groups of four joined by dashes.
 */
export function createInvite(world: World, serverId: string | null, reusable = false): { code: string } {
  const code = readableCode(3);
  world.invites.set(code, { id: code, serverId, reusable });
  return { code };
}

/** Finds an invite by its code, with or without the dashes. */
export function findInvite(world: World, typed: string) {
  // Drops dashes, spaces and case, then regroups: "abcd efgh2345" becomes "ABCD-EFGH-2345".
  const letters = typed.toUpperCase().replace(/[^A-Z0-9]/g, '');
  return world.invites.get(letters.match(/.{1,4}/g)?.join('-') ?? '');
}

/**
 * Adds the server, its default role and the owner's membership together. No channel is made here;
 * addChannel does that.
 */
export function createServer(
  world: World,
  owner: UserRecord,
  name: string,
  iconColor: string | null,
): ServerRecord {
  const server = world.servers.add({
    id: newId(),
    name,
    iconUrl: null,
    iconColor,
    bannerUrl: null,
    ownerId: owner.id,
  });
  const everyone = newId();
  world.roles.set(everyone, {
    id: everyone,
    serverId: server.id,
    name: 'everyone',
    color: null,
    position: 0,
    hoist: false,
    mentionable: false,
    permissions: MEMBER_PERMISSIONS,
    isDefault: true,
  });
  // The owner's roleIds stay empty: ownership lives in ownerId, and the default role is marked by
  // isDefault instead of being listed per member.
  const id = memberKey(server.id, owner.id);
  world.members.set(id, { id, serverId: server.id, userId: owner.id, roleIds: [], joinedAt: now() });
  return server;
}

export function addChannel(
  world: World,
  serverId: string,
  given: Pick<ChannelRecord, 'name' | 'type'> & Partial<ChannelRecord>,
): ChannelRecord {
  // The given fields are spread last, so they override any default, including id and position. An
  // explicit undefined would also replace its default.
  return world.channels.add({
    id: newId(),
    serverId,
    topic: null,
    categoryId: null,
    position: nextPosition(channelsOf(world, serverId)),
    roomTheme: 'None',
    backgroundUrl: null,
    slowmodeSeconds: 0,
    ...given,
  });
}
