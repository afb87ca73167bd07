/*
 * Gets the roles and members of a server and chooses between list and editor by the role id in the
 * shared store. Both are given the same refresh to call after a change.
 */
import { useCallback } from 'react';
import { serverMembers, serverRoles, useMembers, useServerData } from '@/core/servers/serverLists';
import type { ServerPageProps } from '../serverPages';
import { RoleEditor } from './RoleEditor';
import { RoleList } from './RoleList';
import { useRoleEdits } from './useRoleEdits';

/** The list of roles, or the one that is being edited. */
export function RolesPage({ server, viewer }: ServerPageProps) {
  const known = useServerData(serverRoles, server.id);
  const members = useMembers(server.id);
  const editedId = useRoleEdits((state) => state.roleId);
  // Looked up in the latest roles, so a role that is gone leads back to the list.
  const edited = known.value.find(({ id }) => id === editedId);

  /** Settles once the lists are up to date. */
  const refresh = useCallback(async () => {
    // Members carry their roles, so they are marked as outdated before both lists are loaded.
    serverMembers.outdate();
    await Promise.all([serverRoles.load(server.id), serverMembers.load(server.id)]);
  }, [server.id]);

  const page = { serverId: server.id, members, refresh };
  // The key gives each role an editor of its own, so no local state passes from one to another.
  return edited ? (
    <RoleEditor key={edited.id} {...page} role={edited} currentUserId={viewer.id} />
  ) : (
    <RoleList {...page} known={known} />
  );
}
