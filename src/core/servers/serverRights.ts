import { useMemo } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { hasPermission, OWNER_PERMISSIONS, Permission } from '@/core/wire/permissions';
import type { ServerMember } from '@/core/wire/servers';
import { serverMembers, useMembers, useWatchedServer } from './serverLists';
import { useServersStore } from './serversStore';

const indexes = new WeakMap<ServerMember[], ReadonlyMap<string, ServerMember>>();

/** By user id; one index for each list, whoever asks. */
function membersById(members: ServerMember[]): ReadonlyMap<string, ServerMember> {
  let index = indexes.get(members);
  if (!index) {
    index = new Map(members.map((member) => [member.id, member]));
    indexes.set(members, index);
  }
  return index;
}

/** The members of a server, by default the current one. */
export const useMembersById = (serverId?: string) => membersById(useMembers(serverId));

/** The mask of what the signed-in person may do in a server; an owner may do everything. */
export function ownPermissions(serverId: string | null): number {
  const userId = useAuthStore.getState().user?.id;
  if (!userId || !serverId) return 0;
  const server = useServersStore.getState().servers.find(({ id }) => id === serverId);
  if (server?.ownerId === userId) return OWNER_PERMISSIONS;
  return membersById(serverMembers.get(serverId).value).get(userId)?.permissions ?? 0;
}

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
    canPin: may(Permission.PinMessages) || may(Permission.ManageMessages),
    canMentionAll: may(Permission.MentionEveryone),
    isStaff: canManage || canManageChannels,
  };
}

/**
 * What nearly everyone may do. Taking it for forbidden until the members are loaded would make its buttons flicker.
 */
function usualRights(mask: number) {
  const may = (bit: Parameters<typeof hasPermission>[1]) => mask === 0 || hasPermission(mask, bit);
  return {
    canUseCommands: may(Permission.UseApplicationCommands),
    canSendVoiceMessages: may(Permission.SendVoiceMessages),
  };
}

export interface ServerRights extends ReturnType<typeof rightsFrom>, ReturnType<typeof usualRights> {
  isOwner: boolean;
}

/** What the signed-in person may do in a server, by default the current one. */
export function useServerRights(ofServer?: string): ServerRights {
  const serverId = useWatchedServer(serverMembers, ofServer);
  const userId = useAuthStore((state) => state.user?.id);
  const isOwner = useServersStore(
    ({ servers }) => !!userId && servers.find(({ id }) => id === serverId)?.ownerId === userId,
  );
  const mask = serverMembers.useStore(() => ownPermissions(serverId));
  return useMemo(() => ({ ...rightsFrom(mask), ...usualRights(mask), isOwner }), [isOwner, mask]);
}
