/*
 * Combines ownership, read from the servers store, with the member's permission mask; either
 * pinning or managing messages is enough.
 */
import { useServersStore } from '@/core/servers/serversStore';
import { hasPermission, Permission } from '@/core/wire/permissions';
import type { ServerMember } from '@/core/wire/servers';

/** Whether a member may pin messages in the channels of a server. */
export function useMayPin(
  serverId: string,
  userId: string,
  usersById: ReadonlyMap<string, ServerMember>,
): boolean {
  // The selector yields a boolean, so other changes to the servers cause no render.
  const isOwner = useServersStore(({ servers }) =>
    servers.some(({ id, ownerId }) => id === serverId && ownerId === userId),
  );
  // Someone missing from the map gets an empty mask.
  const mask = usersById.get(userId)?.permissions ?? 0;
  return (
    isOwner || hasPermission(mask, Permission.PinMessages) || hasPermission(mask, Permission.ManageMessages)
  );
}
