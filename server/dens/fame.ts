import type { DenStats } from '@/core/wire/rooms';
import type { Area } from '../area';
import type { DenFameRecord, World } from '../state';

/** What others think of a Den; nothing yet for most. */
export const fameOf = (world: World, ownerId: string): DenFameRecord =>
  world.denFame.get(ownerId) ?? { id: ownerId, likedBy: [], visits: 0 };

export function statsFor(world: World, userId: string, ownerId: string): DenStats {
  const { likedBy, visits } = fameOf(world, ownerId);
  return { likes: likedBy.length, visits, liked: likedBy.includes(userId) };
}

/** Friends who come and like are the reward for furnishing: the owner hears of them at once. */
export function changeFame({ world, hub }: Pick<Area, 'world' | 'hub'>, fame: DenFameRecord): void {
  world.denFame.set(fame.id, fame);
  hub.toUsers([fame.id], 'DenStatsChanged', statsFor(world, fame.id, fame.id));
}
