/** The members of a server and their roles. */
import { hasPermission, Permission } from '@/core/wire/permissions';
import { memberKey, membersOf, permissionsOf, rolesOf, serverFor } from '../access';
import type { Area } from '../area';
import { colour, flag, text, whole } from '../checks';
import { leaveServer } from '../joining';
import { nextPosition, reorder } from '../ordering';
import { badRequest, forbidden, notFound } from '../refusal';
import { newId, type RoleRecord, type UserRecord } from '../state';
import { memberView, rolesView } from '../views';

const MAX_ROLES = 250;
const MAX_MASK = 2 ** 49 - 1;

export function memberRoutes({ handle, world, hub }: Area): void {
  const { ManageRoles } = Permission;
  const memberIds = (serverId: string) => membersOf(world, serverId).map(({ userId }) => userId);
  const changed = (serverId: string) => hub.toUsers(memberIds(serverId), 'RolesChanged');

  /** Nobody hands out, takes or edits rights that they do not hold themselves. */
  function grantable(user: UserRecord, serverId: string, mask: number): number {
    const own = permissionsOf(world, user.id, serverId);
    if (hasPermission(own, Permission.Administrator)) return mask;
    if ((BigInt(mask) & ~BigInt(own)) !== 0n)
      throw forbidden('You can’t hand out rights that you don’t have.');
    return mask;
  }

  function managedRole(user: UserRecord, params: { serverId: string; roleId: string }): RoleRecord {
    const { id } = serverFor(world, user, params.serverId, ManageRoles);
    const role = world.roles.get(params.roleId);
    if (role?.serverId !== id) throw notFound('That role');
    grantable(user, id, role.permissions);
    return role;
  }

  handle('serverMembers', ({ user, params }) => {
    const { id } = serverFor(world, user, params.serverId);
    const roles = rolesView(world, id);
    return membersOf(world, id).flatMap((member) => memberView(world, member, roles) ?? []);
  });

  handle('serverRoles', ({ user, params }) => rolesView(world, serverFor(world, user, params.serverId).id));

  handle('createRole', ({ user, params, body }) => {
    const { id: serverId } = serverFor(world, user, params.serverId, ManageRoles);
    const present = rolesOf(world, serverId);
    if (present.length >= MAX_ROLES) throw badRequest('This server has enough roles.');
    const role = {
      id: newId(),
      name: text(body.name, 'Name', { min: 1, max: 40 }),
      color: colour(body.color, 'Colour'),
      permissions: grantable(user, serverId, whole(body.permissions, 'Permissions', 0, MAX_MASK)),
      position: nextPosition(present),
      hoist: false,
      mentionable: false,
      isDefault: false,
    };
    world.roles.set(role.id, { ...role, serverId });
    changed(serverId);
    return { ...role, memberCount: 0 };
  });

  handle('updateRole', ({ user, params, body }) => {
    const role = managedRole(user, params);
    if (body.permissions !== undefined) {
      role.permissions = grantable(user, role.serverId, whole(body.permissions, 'Permissions', 0, MAX_MASK));
    }
    if (body.name !== undefined) role.name = text(body.name, 'Name', { min: 1, max: 40 });
    if (body.color !== undefined) role.color = colour(body.color, 'Colour');
    if (body.hoist !== undefined) role.hoist = flag(body.hoist, 'Hoist');
    if (body.mentionable !== undefined) role.mentionable = flag(body.mentionable, 'Mentionable');
    changed(role.serverId);
  });

  handle('deleteRole', ({ user, params }) => {
    const role = managedRole(user, params);
    if (role.isDefault) throw badRequest('Every server keeps this role.');
    world.roles.delete(role.id);
    for (const member of membersOf(world, role.serverId)) {
      member.roleIds = member.roleIds.filter((id) => id !== role.id);
    }
    changed(role.serverId);
  });

  handle('reorderRoles', ({ user, params, body }) => {
    const { id } = serverFor(world, user, params.serverId, ManageRoles);
    const roles = rolesOf(world, id);
    reorder(roles, body.order);
    // The first is the highest.
    for (const role of roles) role.position = roles.length - 1 - role.position;
    changed(id);
  });

  const assign =
    (on: boolean) =>
    ({
      user,
      params,
    }: {
      user: UserRecord;
      params: { serverId: string; userId: string; roleId: string };
    }) => {
      const role = managedRole(user, params);
      const member = world.members.get(memberKey(role.serverId, params.userId));
      if (!member) throw notFound('That member');
      if (role.isDefault) throw badRequest('Everyone has this role.');
      member.roleIds = member.roleIds.filter((id) => id !== role.id);
      if (on) member.roleIds.push(role.id);
      changed(role.serverId);
    };
  handle('assignRole', assign(true));
  handle('unassignRole', assign(false));

  /** The request names no server: the person leaves every server from which the caller may remove them. */
  handle('kick', ({ user, params }) => {
    const shared = [...world.servers.values()].filter(
      ({ id, ownerId }) =>
        ownerId !== params.userId &&
        params.userId !== user.id &&
        world.members.has(memberKey(id, params.userId)) &&
        hasPermission(permissionsOf(world, user.id, id), Permission.KickMembers),
    );
    if (shared.length === 0) throw forbidden('You can’t remove that person.');
    for (const { id } of shared) leaveServer({ world, hub }, params.userId, id);
  });
}
