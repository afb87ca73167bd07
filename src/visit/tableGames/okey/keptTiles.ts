import { tabValues } from '@/core/state/storedValues';

/** How players left their tiles, by game: a lost line takes the table away, and a reload the whole page. */
export function keptTiles<Tiles>(storageKey: string) {
  const all = (): Record<string, Tiles> => JSON.parse(tabValues.read(storageKey) ?? '{}');
  return {
    get: (game: string): Tiles | undefined => all()[game],
    set(game: string, tiles: Tiles): void {
      tabValues.write(storageKey, JSON.stringify({ ...all(), [game]: tiles }));
    },
  };
}
