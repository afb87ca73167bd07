import type { TalkTile } from '../tiles/talkTiles';

/** A tile's id, null for all side by side, and undefined until the person has chosen. */
export type Focus = string | null | undefined;

/** The tile to show large, if any. */
export function focusedTile(tiles: TalkTile[], focus: Focus, isPhone: boolean): TalkTile | undefined {
  if (focus === undefined)
    return isPhone ? tiles.find(({ peerId, kind }) => peerId && kind === 'camera') : undefined;
  if (focus === null) return undefined;
  const tile = tiles.find(({ id }) => id === focus);
  if (tile || /^self(-cam|-screen)?$/.test(focus)) return tile;
  // Whoever lost their connection is back under another id.
  const kind = focus.endsWith('-screen') ? 'screen' : focus.endsWith('-cam') ? 'camera' : undefined;
  return tiles.find((other) => other.peerId && other.kind === kind);
}
