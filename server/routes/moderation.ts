/** Keeping the peace in a server: removing people, banning them and giving them a time-out. */
import { Permission } from '@/core/wire/permissions';
import { isTimedOut, memberIds, memberKey, moderatedMember, serverFor } from '../access';
import type { Area } from '../area';
import { audit, duration } from '../audit';
import { leaveServer } from '../joining';
import { notFound } from '../refusal';

/**
 * Lets members with the right permission kick, time out, ban and unban people, and read the bans
 * and the audit log. Kick, time-out and ban fetch their target through moderatedMember; unban and
 * the two lists start from serverFor, as they need no member record. Kick and ban end in
 * leaveServer, while a time-out stays on the member until a moderator or the clock clears it.
 */
const CLOCK_MS = 5000;

export function moderationRoutes({ handle, every, world, hub, activities }: Area): void {
  const { BanMembers, KickMembers, TimeoutMembers, ViewAuditLog } = Permission;
  const nameOf = (userId: string) => world.users.get(userId)?.displayName ?? 'Former member';

  handle('kick', ({ user, params, body }) => {
    const { serverId } = body;
    const { userId } = moderatedMember(world, user, { serverId, userId: params.userId }, KickMembers);
    audit(world, serverId, user, { action: 'kick', target: nameOf(userId) });
    leaveServer({ world, hub, activities }, userId, serverId);
  });

  handle('timeoutMember', ({ user, params, body }) => {
    const member = moderatedMember(world, user, params, TimeoutMembers);
    const { minutes } = body;
    const target = nameOf(member.userId);
    // Zero minutes lifts the time-out. A new one replaces what was left: 10 minutes given at 12:00
    // end at 12:10, whatever stood before. The audit text is made from seconds, here 600.
    if (minutes > 0) {
      member.timeoutUntil = Date.now() + minutes * 60_000;
      audit(world, member.serverId, user, { action: 'timeout', target, detail: duration(minutes * 60) });
    } else {
      member.timeoutUntil = undefined;
      audit(world, member.serverId, user, { action: 'timeout_clear', target });
    }
    hub.toUsers(memberIds(world, member.serverId), 'MembersChanged');
  });

  /** Time-outs end by themselves, but the clients have to be told that the member's rights are back. */
  every(CLOCK_MS, () => {
    // A time still set on a member who no longer counts as timed out means that it ran out since
    // the last tick. Clearing it below keeps the next tick from announcing it again.
    const over = [...world.members.values()].filter(
      (member) => member.timeoutUntil !== undefined && !isTimedOut(member),
    );
    for (const member of over) {
      member.timeoutUntil = undefined;
      hub.toUsers(memberIds(world, member.serverId), 'MembersChanged');
    }
  });

  handle('banMember', ({ user, params, body }) => {
    const { id, serverId, userId } = moderatedMember(world, user, params, BanMembers);
    const reason = body.reason ?? '';
    // The ban is stored under the member's id, and unbanMember looks for it under memberKey, so
    // the two have to stay the same key.
    world.bans.set(id, { id, serverId, userId, reason });
    audit(world, serverId, user, { action: 'ban', target: nameOf(userId), detail: reason || undefined });
    leaveServer({ world, hub, activities }, userId, serverId);
  });

  handle('unbanMember', ({ user, params }) => {
    const { id: serverId } = serverFor(world, user, params.serverId, BanMembers);
    // Nothing deleted means there was no such ban, and then no audit entry is written either.
    if (!world.bans.delete(memberKey(serverId, params.userId))) throw notFound('That ban');
    audit(world, serverId, user, { action: 'unban', target: nameOf(params.userId) });
  });

  handle('bans', ({ user, params }) => {
    const { id } = serverFor(world, user, params.serverId, BanMembers);
    return [...world.bans.values()]
      .filter(({ serverId }) => serverId === id)
      .map(({ userId, reason }) => ({ userId, name: nameOf(userId), reason }));
  });

  handle('auditLog', ({ user, params }) => {
    const { id } = serverFor(world, user, params.serverId, ViewAuditLog);
    const entries = [...world.auditLog.values()].filter(({ serverId }) => serverId === id);
    // The filter has made a new array, so reversing it in place leaves the table's own order
    // alone.
    return entries.reverse().map(({ serverId: _, ...entry }) => entry);
  });
}
