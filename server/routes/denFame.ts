/** What others think of a person's Den, and the links that lead there. */
import { areFriends, pairKey } from '../access';
import type { Area } from '../area';
import { changeFame, fameOf, statsFor } from '../dens/fame';
import { requireGuest } from '../dens/guests';
import { notFound } from '../refusal';
import { digest, newSecret } from '../secrets';

/**
 * Serves a Den's stats, a like that toggles, and invite links that last a week and make whoever
 * opens one a friend of the owner. Stats and likes pass the same friend-or-guest check first. The
 * two link routes meet in world.roomLinks: one stores a record under the digest of a fresh token,
 * the other digests the token it is given to find that record.
 */
const LINK_MS = 7 * 24 * 60 * 60_000;

export function denFameRoutes({ handle, world, hub, activities }: Area): void {
  /** Others see of a Den only that it is there. */
  function requireFriend(userId: string, ownerId: string): void {
    if (!areFriends(world, userId, ownerId)) requireGuest(world, userId, ownerId);
    if (!world.users.has(ownerId)) throw notFound('That person');
  }

  handle('denStats', ({ user, params }) => {
    requireFriend(user.id, params.ownerId);
    return statsFor(world, user.id, params.ownerId);
  });
  handle('likeDen', ({ user, params }) => {
    requireFriend(user.id, params.ownerId);
    const fame = fameOf(world, params.ownerId);
    const others = fame.likedBy.filter((id) => id !== user.id);
    // A shorter list means the like was there, so it is taken back. With likedBy [a, b], a call by
    // b leaves [a], and the next gives [a, b].
    const likedBy = others.length < fame.likedBy.length ? others : [...others, user.id];
    changeFame({ world, hub }, { ...fame, likedBy });
    return statsFor(world, user.id, fame.id);
  });

  handle('denInviteLink', ({ user }) => {
    const now = Date.now();
    for (const { id, expiresAt } of world.roomLinks.values())
      if (expiresAt <= now) world.roomLinks.delete(id);
    const token = newSecret();
    world.roomLinks.add({ id: digest(token), ownerId: user.id, expiresAt: now + LINK_MS });
    return { token };
  });
  handle('joinRoomLink', ({ user, body }) => {
    const link = world.roomLinks.get(digest(body.token));
    // An unknown link, a lapsed one and an owner who is gone all end in the same refusal.
    const owner = link && link.expiresAt > Date.now() && world.users.get(link.ownerId);
    if (!owner) throw notFound('That room link');
    const id = pairKey(user.id, owner.id);
    if (owner.id !== user.id && !areFriends(world, user.id, owner.id)) {
      // A request still pending between the two has the same key, so this accepted record takes
      // its place.
      world.friendships.set(id, { id, requesterId: user.id, targetId: owner.id, accepted: true });
      hub.toUsers([user.id, owner.id], 'FriendsChanged');
      activities.publish();
    }
    return { ownerId: owner.id, ownerName: owner.displayName };
  });
}
