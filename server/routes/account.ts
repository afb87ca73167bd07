/** The signed-in person's own account: profile, address, password, muted channels, unread counts. */

import type { CurrentUser } from '@/core/wire/people';
import { Permission } from '@/core/wire/permissions';
import { may } from '../access';
import type { Area } from '../area';
import { Attempts } from '../attempts';
import {
  changesIn,
  colour,
  email,
  type FieldChecks,
  idList,
  oneOf,
  optionalText,
  optionalUploadUrl,
  text,
  uploadUrl,
} from '../checks';
import { MailedCodes } from '../mailedCodes';
import { newPassword, requireFreeEmail } from '../people';
import { unreadCount } from '../reads';
import { badRequest } from '../refusal';
import { checkPassword, hashPassword } from '../secrets';
import type { UserRecord } from '../state';
import { currentUser } from '../views';

/** An emoji, or a picture that was uploaded here: everybody's client shows it unasked. */
function badgeIcon(value: unknown): string | null {
  const icon = optionalText(value, 'Badge', 2000);
  return icon && /^(https?:|\/)/i.test(icon) ? uploadUrl(icon, 'Badge') : icon;
}

/** The fields of a profile that their owner may write, with the check of each. */
const PROFILE_FIELDS: FieldChecks<CurrentUser> = {
  displayName: (value) => text(value, 'Display name', { min: 1, max: 48 }),
  customStatus: (value) => optionalText(value, 'Status text', 128),
  status: (value) => oneOf(value, 'Status', ['online', 'idle', 'dnd']),
  accentColor: (value) => colour(value, 'Profile colour'),
  bannerColor: (value) => colour(value, 'Banner colour'),
  badgeText: (value) => optionalText(value, 'Badge text', 24),
  badgeIcon,
  badgeColor: (value) => colour(value, 'Badge colour'),
  avatarUrl: (value) => optionalUploadUrl(value, 'Avatar'),
  bannerUrl: (value) => optionalUploadUrl(value, 'Banner'),
  nameplateUrl: (value) => optionalUploadUrl(value, 'Nameplate'),
};

export function accountRoutes({ handle, world, hub, presence, sessions, mail }: Area): void {
  const codes = new MailedCodes(world, mail);
  const passwords = new Attempts(10);

  handle('me', ({ user }) => currentUser(user));

  handle('updateProfile', ({ user, body }) => {
    const changes = changesIn(body, PROFILE_FIELDS);
    Object.assign(user, changes, body.email === undefined ? {} : changedEmail(user, body.email));
    presence.publish();
    hub.toAll('DirectoryChanged');
    return currentUser(user);
  });

  /** Another address needs a mailed code; a first one, or none, can be set directly. */
  function changedEmail(user: UserRecord, value: unknown): Partial<UserRecord> {
    if (value === null || value === '') return { email: null, emailVerified: false };
    const address = email(value);
    if (user.email && user.email.toLowerCase() !== address.toLowerCase()) {
      throw badRequest('Confirm the new address with the code we send to it.');
    }
    requireFreeEmail(world, address, user.id);
    return { email: address, emailVerified: user.email !== null && user.emailVerified };
  }

  handle('sendVerification', async ({ user }) => {
    if (!user.email) throw badRequest('Your account has no e-mail address.');
    await codes.send('verify', user.id, { email: user.email, subject: 'Verify your e-mail address' });
  });

  handle('verifyEmail', ({ user, body }) => {
    const sent = codes.redeem('verify', user.id, body.code);
    if (sent.email !== user.email) throw badRequest('Invalid or expired code.');
    user.emailVerified = true;
  });

  handle('requestEmailChange', async ({ user, body }) => {
    const address = email(body.email);
    requireFreeEmail(world, address, user.id);
    await codes.send('email-change', user.id, { email: address, subject: 'Confirm your new e-mail address' });
  });

  handle('confirmEmailChange', ({ user, body }) => {
    const sent = codes.redeem('email-change', user.id, body.code);
    requireFreeEmail(world, sent.email, user.id);
    Object.assign(user, { email: sent.email, emailVerified: true });
    return currentUser(user);
  });

  handle('changePassword', async ({ user, sessionId, body }) => {
    const current = text(body.currentPassword, 'Current password', { max: 1000, trim: false });
    const next = newPassword(body.newPassword);
    passwords.count(user.id);
    if (!(await checkPassword(current, user.passwordHash)))
      throw badRequest('The current password is wrong.');
    passwords.clear(user.id);
    user.passwordHash = await hashPassword(next);
    user.trustedDevices = [];
    // This device signs itself out, so that it can take its push subscription with it.
    for (const session of [...world.sessions.values()]) {
      if (session.userId === user.id && session.id !== sessionId) sessions.end(session.id);
    }
  });

  handle('muted', ({ user }) => user.mutedIds);
  handle('setMuted', ({ user, body }) => {
    user.mutedIds = idList(body.ids, 'Muted channels');
  });

  handle('getUnread', ({ user }) => {
    const counts = (ids: string[]) =>
      Object.fromEntries(ids.map((id) => [id, unreadCount(world, user.id, id)]).filter(([, count]) => count));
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
