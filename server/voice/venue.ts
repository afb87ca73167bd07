/** A place with voice, as the rules for entering it see it. */
import { Permission, type PermissionBit } from '@/core/wire/permissions';
import { isTimedOut, may, memberKey, readersOf, timeoutText } from '../access';
import { guestIds, isInvited } from '../dens/guests';
import { forbidden, notFound } from '../refusal';
import type { World } from '../state';

export interface Venue {
  id: string;
  name: string;
  /** Null for a Den. */
  serverId: string | null;
  /** Who may see that people are in there. */
  viewerIds(): string[];
  allows(userId: string, right: PermissionBit): boolean;
}

export function findVenue(world: World, channelId: string): Venue | undefined {
  const owner = world.users.get(channelId);
  if (owner) {
    return {
      id: owner.id,
      name: `${owner.displayName}'s room`,
      serverId: null,
      viewerIds: () => [owner.id, ...guestIds(world, owner.id)],
      // Bots come when somebody inside calls them.
      allows: (userId) => isInvited(world, userId, owner.id) || world.users.get(userId)?.isBot === true,
    };
  }
  const channel = world.channels.get(channelId);
  if (channel?.type !== 'Voice') return undefined;
  const { id, name, serverId } = channel;
  const allows = (userId: string, right: PermissionBit) =>
    may(world, userId, serverId, Permission.ViewChannels) && may(world, userId, serverId, right);
  return { id, name, serverId, viewerIds: () => readersOf(world, serverId), allows };
}

/** What keeps a member in a time-out from the place. */
export function timeoutIn(world: World, userId: string, { serverId }: Venue): string | undefined {
  const member = serverId && world.members.get(memberKey(serverId, userId));
  return member && isTimedOut(member) ? timeoutText(member) : undefined;
}

/** The place, for someone who may join it. */
export function venueFor(world: World, userId: string, channelId: string): Venue {
  const venue = findVenue(world, channelId);
  if (!venue?.allows(userId, Permission.ViewChannels)) throw notFound('That voice channel');
  if (!venue.allows(userId, Permission.Connect)) {
    throw forbidden(timeoutIn(world, userId, venue) ?? 'You are not allowed to join this channel.');
  }
  return venue;
}
