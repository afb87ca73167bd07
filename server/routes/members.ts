/** The members of a server and their roles. */
import { hasPermission, Permission } from '@/core/wire/permissions';
import {
  isTimedOut,
  may,
  memberIds,
  memberKey,
  membersOf,
  permissionsOf,
  rolesOf,
  serverFor,
} from '../access';
import type { Area } from '../area';
import { silenceOutsiders } from '../joining';
import { arranged } from '../ordering';
import { badRequest, forbidden, notFound } from '../refusal';
import { newId, type RoleRecord, type UserRecord } from '../state';
import { memberView, rolesView } from '../views';

/**
 * Lists a server's members and lets those with the right create, edit, order and hand out its
 * roles. Changing, deleting or assigning a role goes through managedRole, which checks the server
 * right, the user's rank and the rights that the role carries. Creating and reordering work on
 * several roles at once and make their own checks. Whatever changes ends in changed, which deals
 * with outsiders first and then tells the members.
 */
const MAX_ROLES = 250;

export function memberRoutes({ handle, world, hub }: Area): void {
  const { ManageRoles } = Permission;

  function changed(serverId: string): void {
    silenceOutsiders({ world, hub }, serverId);
    hub.toUsers(memberIds(world, serverId), 'RolesChanged');
  }

  /** Nobody hands out, takes or edits rights that they do not hold themselves. */
  function requireRights(user: UserRecord, serverId: string, mask: number): void {
    const own = permissionsOf(world, user.id, serverId);
    // Keeps the bits of the mask that the user lacks; any left over means a refusal. With own
    // rights 0110 and a mask of 0011, 0001 is left. BigInt is used because bitwise operators on
    // plain numbers cut them to 32 bits.
    if (hasPermission(own, Permission.Administrator) || (BigInt(mask) & ~BigInt(own)) === 0n) return;
    throw forbidden('You can’t hand out rights that you don’t have.');
  }

  /** Whether a role stands below the highest one that the user has. Owners stand above them all. */
  function standsAbove(user: UserRecord, role: RoleRecord): boolean {
    if (world.servers.get(role.serverId)?.ownerId === user.id) return true;
    const own = world.members.get(memberKey(role.serverId, user.id))?.roleIds ?? [];
    // An equal position is not above, so nobody but the owner manages their own highest role.
    return own.some((id) => (world.roles.get(id)?.position ?? 0) > role.position);
  }

  function managedRole(user: UserRecord, params: { serverId: string; roleId: string }): RoleRecord {
    const { id } = serverFor(world, user, params.serverId, ManageRoles);
    const role = world.roles.get(params.roleId);
    // An unknown role and one of another server get the same answer.
    if (role?.serverId !== id) throw notFound('That role');
    if (!standsAbove(user, role)) throw forbidden('You can only manage roles below your own highest one.');
    // The rights that the role has now count too, so a role with more than the user's own can't be
    // edited, deleted or assigned, even to take rights away.
    requireRights(user, id, role.permissions);
    return role;
  }

  handle('serverMembers', ({ user, params }) => {
    const { id } = serverFor(world, user, params.serverId);
    const roles = rolesView(world, id);
    const seesTimeouts = may(world, user.id, id, Permission.TimeoutMembers);
    return membersOf(world, id).flatMap((member) => {
      const view = memberView(world, member, roles);
      if (!view) return [];
      // A timeout is shown only to the member it concerns and to those who may give one.
      const isShown = isTimedOut(member) && (seesTimeouts || member.userId === user.id);
      return isShown ? { ...view, timeoutUntil: new Date(member.timeoutUntil ?? 0).toISOString() } : view;
    });
  });

  handle('serverRoles', ({ user, params }) => rolesView(world, serverFor(world, user, params.serverId).id));

  handle('createRole', ({ user, params, body }) => {
    const { id: serverId } = serverFor(world, user, params.serverId, ManageRoles);
    const present = rolesOf(world, serverId);
    if (present.length >= MAX_ROLES) throw badRequest('This server has enough roles.');
    requireRights(user, serverId, body.permissions);
    // Only above the one that everyone has: higher up it would recolour whoever gets it, and outrank its maker.
    const position = 1;
    // Makes room at the bottom: roles at 1 and 2 move to 2 and 3, and the new one takes 1.
    for (const role of present) if (!role.isDefault) role.position += 1;
    const role = {
      ...body,
      id: newId(),
      position,
      hoist: false,
      mentionable: false,
      isDefault: false,
    };
    // The stored record also carries its server, which the answer leaves out.
    world.roles.set(role.id, { ...role, serverId });
    changed(serverId);
    return { ...role, memberCount: 0 };
  });

  handle('updateRole', ({ user, params, body }) => {
    const role = managedRole(user, params);
    // A change that leaves the permissions alone asks for no further rights.
    requireRights(user, role.serverId, body.permissions ?? 0);
    Object.assign(role, body);
    changed(role.serverId);
  });

  handle('deleteRole', ({ user, params }) => {
    const role = managedRole(user, params);
    if (role.isDefault) throw badRequest('Every server keeps this role.');
    world.roles.delete(role.id);
    // Members hold roles by id, so the id has to go from each list along with the role.
    for (const member of membersOf(world, role.serverId)) {
      member.roleIds = member.roleIds.filter((id) => id !== role.id);
    }
    changed(role.serverId);
  });

  handle('reorderRoles', ({ user, params, body }) => {
    const { id } = serverFor(world, user, params.serverId, ManageRoles);
    const roles = rolesOf(world, id).filter(({ isDefault }) => !isDefault);
    const wanted = arranged(roles, body.order);
    // Compares the two orders place by place. Swapping the lower two of three roles needs rank
    // over those two only, since the highest keeps its place.
    if (roles.some((role, at) => wanted[at] !== role && !standsAbove(user, role))) {
      throw forbidden('You can only move roles below your own highest one.');
    }
    // The first is the highest, and the one that everyone has stays below them all.
    for (const [at, role] of wanted.entries()) role.position = wanted.length - at;
    // By now the positions run down to 1: three roles in the wanted order get 3, 2 and 1.
    changed(id);
  });

  // Assigning and unassigning differ only in the last step, so both pass the same checks.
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
      // Taken out first in either case, so assigning a role twice still leaves its id there once.
      member.roleIds = member.roleIds.filter((id) => id !== role.id);
      if (on) member.roleIds.push(role.id);
      changed(role.serverId);
    };
  handle('assignRole', assign(true));
  handle('unassignRole', assign(false));
}
