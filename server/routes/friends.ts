/** Friends and friend requests. */
import { pairKey } from '../access';
import type { Area } from '../area';
import { findByName } from '../people';
import { badRequest, notFound } from '../refusal';
import type { FriendshipRecord, UserRecord } from '../state';
import { person } from '../views';

/**
 * Keeps one record for each pair of people, under a key made from both ids, and its accepted flag
 * tells a friendship from a request. Lists are filtered from those records, requests create or
 * accept one, and ending either kind deletes it. After each change, both people are told and
 * activities are published anew.
 */
export function friendRoutes({ handle, world, hub, push, activities }: Area): void {
  function friendshipsOf(user: UserRecord, accepted: boolean) {
    return [...world.friendships.values()].flatMap((record) => {
      // The record has to be of the wanted kind and name the user on one of its two sides.
      if (record.accepted !== accepted || ![record.requesterId, record.targetId].includes(user.id)) return [];
      const incoming = record.targetId === user.id;
      const other = world.users.get(incoming ? record.requesterId : record.targetId);
      // Someone whose account is gone is left out of the list.
      return other ? [{ user: person(other), incoming }] : [];
    });
  }

  function changed({ requesterId, targetId }: FriendshipRecord): void {
    hub.toUsers([requesterId, targetId], 'FriendsChanged');
    activities.publish();
  }

  handle('friends', ({ user }) => friendshipsOf(user, true).map((one) => one.user));

  handle('pendingFriends', ({ user }) =>
    friendshipsOf(user, false).map(({ user: other, incoming }) => ({
      user: other,
      direction: incoming ? 'incoming' : 'outgoing',
    })),
  );

  handle('sendFriendRequest', ({ user, body }) => {
    const name = body.userName.replace(/^@/, '');
    const other = findByName(world, name);
    if (!other) throw notFound(`“${name}”`);
    if (other.id === user.id) throw badRequest('That is you.');
    const id = pairKey(user.id, other.id);
    const known = world.friendships.get(id);
    if (known?.accepted) throw badRequest(`You and ${other.displayName} are friends already.`);
    if (known?.requesterId === user.id) throw badRequest('Your request is still waiting for an answer.');
    // A record that gets this far is a pending request from the other person, since a friendship
    // and a request of one's own were refused above.
    const record = known ?? { id, requesterId: user.id, targetId: other.id, accepted: false };
    // Asking someone who has asked already is a yes.
    if (known) known.accepted = true;
    else {
      world.friendships.set(id, record);
      hub.toUsers([other.id], 'FriendRequestReceived', { displayName: user.displayName });
      push.notifyAbsent(other, {
        title: 'Friend request',
        body: `${user.displayName} sent you a friend request.`,
        urgent: false,
        data: { type: 'friend-request' },
      });
    }
    changed(record);
  });

  handle('acceptFriend', ({ user, params }) => {
    const record = world.friendships.get(pairKey(user.id, params.userId));
    // Only the one who was asked can accept; the requester gets the same answer as for no request.
    if (!record || record.accepted || record.targetId !== user.id) throw notFound('That request');
    record.accepted = true;
    changed(record);
  });

  const end =
    (accepted: boolean, what: string) => (call: { user: UserRecord; params: { userId: string } }) => {
      const record = world.friendships.get(pairKey(call.user.id, call.params.userId));
      // Without a record this compares undefined with a boolean, so a missing one is refused too.
      // Either side may end it, so declining also withdraws a request of one's own.
      if (record?.accepted !== accepted) throw notFound(what);
      world.friendships.delete(record.id);
      // The deleted record still holds both ids, which is all that telling them needs.
      changed(record);
    };
  handle('declineFriend', end(false, 'That request'));
  handle('removeFriend', end(true, 'That friendship'));
}
