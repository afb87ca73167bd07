/*
 * Collects players by game in a map and returns the groups by size, then by name, cut to `limit`.
 */
import type { GameActivityGroup } from './visitScene';

interface Player {
  id: string;
  name: string;
  color?: string;
  game?: string | null;
}

/** Who plays what together, the largest groups first. */
export function groupGameActivities(people: readonly Player[], limit = 6): GameActivityGroup[] {
  const groups = new Map<string, GameActivityGroup>();
  const seen = new Set<string>();
  for (const { id, name, color, game } of people) {
    // Whoever is listed twice counts once, with the first entry that names a game; entries without
    // one don't mark them as seen.
    if (!game || seen.has(id)) continue;
    seen.add(id);
    const group = groups.get(game) ?? { game, players: [] };
    group.players.push({ name, color });
    groups.set(game, group);
  }
  return [...groups.values()]
    .sort((a, b) => b.players.length - a.players.length || a.game.localeCompare(b.game))
    .slice(0, limit);
}
