import { Avatar } from '@/core/ui/Avatar';
import { initials } from '@/core/ui/initials';
import type { TablePlayer } from './tablePlayers';

export const nameInitials = (name: string): string => initials(name) || '?';

/** A player's picture, or the first letters of their names. */
export function PlayerFace({ player, size }: { player: TablePlayer | undefined; size: number }) {
  const { name = 'Player', person } = player ?? {};
  return <Avatar name={nameInitials(name)} url={person?.avatarUrl} color={person?.accentColor} size={size} />;
}
