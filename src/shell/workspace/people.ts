/*
 * Tells the workspace who is in the current server and what the signed-in person may do there. The
 * hooks read the member list through useServerLists and derive indexes, sets and rights from it.
 * membersById is the shared step: it caches one index for each list array, so the hooks that look
 * up members reuse the same map. Rights come from a permission mask that rightsFrom turns into
 * named flags.
 */
import { useMemo } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { useServersStore } from '@/core/servers/serversStore';
import { hasPermission, OWNER_PERMISSIONS, Permission } from '@/core/wire/permissions';
import type { ServerMember } from '@/core/wire/servers';
import { useBotsStore } from '@/media/botsStore';
import { useServerLists } from './serverLists';

/**
 * Keyed by the array itself, so an index goes once its list is dropped. A list must be replaced,
 * not changed in place, or its old index would still be handed out.
 */
const indexes = new WeakMap<ServerMember[], ReadonlyMap<string, ServerMember>>();

/** By user id; one index for each list, whoever asks. */
export function membersById(members: ServerMember[]): ReadonlyMap<string, ServerMember> {
  let index = indexes.get(members);
  if (!index) {
    index = new Map(members.map((member) => [member.id, member]));
    indexes.set(members, index);
  }
  return index;
}

/** The members of the current server. */
export function useMembersById(): ReadonlyMap<string, ServerMember> {
  // The selector returns the cached map, which stays the same object until the list is replaced; a
  // new map at each call would look like a change every time.
  return useServerLists((lists) => membersById(lists.members));
}

/** The platform's bots, and the members that are bots. */
export function useBotIds(): ReadonlySet<string> {
  const { bots } = useBotsStore((state) => state.overview);
  const members = useServerLists((lists) => lists.members);
  // The set merges both lists, so a bot that is in both counts once.
  return useMemo(
    () => new Set([...bots, ...members.filter(({ isBot }) => isBot)].map(({ id }) => id)),
    [bots, members],
  );
}

/**
 * If the mask grants ManageChannels but not ManageServer, canManage is false while isStaff is
 * true. Either of kicking and banning is enough for canManageMembers.
 */
export function rightsFrom(mask: number) {
  const may = (bit: Parameters<typeof hasPermission>[1]) => hasPermission(mask, bit);
  const canManage = may(Permission.ManageServer);
  const canManageChannels = may(Permission.ManageChannels);
  return {
    canManage,
    canManageChannels,
    canManageRoles: may(Permission.ManageRoles),
    canManageMembers: may(Permission.KickMembers) || may(Permission.BanMembers),
    canInvite: may(Permission.CreateInvite),
    canCreateEvents: may(Permission.CreateEvents),
    canManageEvents: may(Permission.ManageEvents),
    isStaff: canManage || canManageChannels,
  };
}

/** What the signed-in person may do in the current server; an owner may do everything. */
export function useServerRights() {
  const userId = useAuthStore((state) => state.user?.id);
  // Without the check of userId, a signed-out person with no server open would compare undefined
  // with undefined and pass as owner.
  const isOwner = useServersStore(
    ({ servers, currentId }) => !!userId && servers.find(({ id }) => id === currentId)?.ownerId === userId,
  );
  // Zero when signed out, and until the members have arrived, so rights start from an empty mask
  // and not from a guess.
  const memberMask = useServerLists(
    (lists) => (userId && membersById(lists.members).get(userId)?.permissions) || 0,
  );
  const mask = isOwner ? OWNER_PERMISSIONS : memberMask;
  return useMemo(() => ({ ...rightsFrom(mask), isOwner }), [isOwner, mask]);
}
