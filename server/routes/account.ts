/** The signed-in person's own account: profile, address, password, muted channels, unread counts. */
import { Permission } from '@/core/wire/permissions';
import { may } from '../access';
import { addressOf } from '../address';
import type { Area } from '../area';
import { Attempts } from '../attempts';
import { MailedCodes } from '../mailedCodes';
import { requireFreeEmail } from '../people';
import { unreadCount } from '../reads';
import { badRequest } from '../refusal';
import { checkPassword, hashPassword } from '../secrets';
import { bearerToken } from '../sessions';
import type { UserRecord } from '../state';
import { currentUser } from '../views';

export function accountRoutes({ handle, world, hub, presence, sessions, mail }: Area): void {
  const codes = new MailedCodes(world, mail);
  // Counts tries at the current password for each person. A right one clears the count.
  const passwords = new Attempts(10);

  handle('me', ({ user }) => currentUser(user));

  handle('updateProfile', ({ user, body }) => {
    // The address is taken out of the other changes because it has rules of its own. Left out of
    // the body it stays as it is, while null removes it.
    const { email, ...changes } = body;
    // changedEmail runs before anything is copied, so a refused address leaves the whole profile
    // unchanged.
    Object.assign(user, changes, email === undefined ? {} : changedEmail(user, email));
    presence.publish();
    hub.toAll('DirectoryChanged');
    return currentUser(user);
  });

  /** Another address needs a mailed code; a first one, or none, can be set directly. */
  function changedEmail(user: UserRecord, email: string | null): Partial<UserRecord> {
    if (email === null) return { email, emailVerified: false };
    // Case is ignored, so someone may correct capital letters in their address without a code.
    if (user.email && user.email.toLowerCase() !== email.toLowerCase()) {
      throw badRequest('Confirm the new address with the code we send to it.');
    }
    requireFreeEmail(world, email, user.id);
    // Only an address that differs in nothing but case gets this far with its mark kept. A first
    // address starts out unverified.
    return { email, emailVerified: user.email !== null && user.emailVerified };
  }

  handle('sendVerification', async ({ user }) => {
    if (!user.email) throw badRequest('Your account has no e-mail address.');
    await codes.send('verify', user.id, { email: user.email, subject: 'Verify your e-mail address' });
  });

  handle('verifyEmail', ({ user, body }) => {
    const sent = codes.redeem('verify', user.id, body.code);
    // The code proves access to the mailbox it was sent to. If the account's address has changed
    // since, it says nothing about the present one.
    if (sent.email !== user.email) throw badRequest('Invalid or expired code.');
    user.emailVerified = true;
  });

  handle('requestEmailChange', async ({ user, body: { email } }) => {
    requireFreeEmail(world, email, user.id);
    await codes.send('email-change', user.id, { email, subject: 'Confirm your new e-mail address' });
  });

  handle('confirmEmailChange', ({ user, body }) => {
    const sent = codes.redeem('email-change', user.id, body.code);
    // Checked again, since somebody else may have taken the address between the request and the
    // code.
    requireFreeEmail(world, sent.email, user.id);
    Object.assign(user, { email: sent.email, emailVerified: true });
    return currentUser(user);
  });

  handle('changePassword', async ({ user, sessionId, body, request }) => {
    const from = addressOf(request);
    const isRight = await checkPassword(body.currentPassword, user.passwordHash, {
      from,
      begin: () => passwords.count(user.id),
    });
    if (!isRight) throw badRequest('The current password is wrong.');
    // Only a right password gets here, so wrong tries keep adding up.
    passwords.clear(user.id);
    const passwordHash = await hashPassword(body.newPassword, { from });
    // Meanwhile another change or a reset may have signed this device out.
    sessions.check(bearerToken(request.headers.authorization));
    // Nothing is awaited from here on, so no other request can come between the check of the
    // session and these changes.
    user.passwordHash = passwordHash;
    user.trustedDevices = [];
    user.pushTokens = [];
    // This device signs itself out: told by the server, it would call the session expired.
    for (const session of [...world.sessions.values()]) {
      // The session that made the change goes on, and the person's other ones end.
      if (session.userId === user.id && session.id !== sessionId) sessions.end(session.id);
    }
  });

  handle('muted', ({ user }) => user.mutedIds);
  handle('setMuted', ({ user, body }) => {
    user.mutedIds = body.ids;
    hub.toUsers([user.id], 'MutedChannelsChanged');
  });

  handle('getUnread', ({ user }) => {
    // Ids with nothing unread are dropped: counts of 3 and 0 give an object with just the first
    // id. A missing id therefore means zero.
    const counts = (ids: string[]) =>
      Object.fromEntries(ids.map((id) => [id, unreadCount(world, user.id, id)]).filter(([, count]) => count));
    // Channels are judged by the right to view them in their server, conversations by taking part.
    const channels = [...world.channels.values()].filter(({ serverId }) =>
      may(world, user.id, serverId, Permission.ViewChannels),
    );
    const conversations = [...world.conversations.values()].filter(({ userIds }) =>
      userIds.includes(user.id),
    );
    return {
      channels: counts(channels.map(({ id }) => id)),
      conversations: counts(conversations.map(({ id }) => id)),
    };
  });
}
