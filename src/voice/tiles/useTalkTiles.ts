import { useRef } from 'react';
import { useStore } from 'zustand';
import { shallow } from 'zustand/shallow';
import type { TalkStateApi } from './TileView';
import { type TalkTile, type TalkTilesOptions, talkTiles } from './talkTiles';

/** The stage of a running talk. It stays the same list while people only speak or mute themselves. */
export function useTalkTiles(talk: TalkStateApi, options: TalkTilesOptions): TalkTile[] {
  const former = useRef<TalkTile[]>([]);
  return useStore(talk, (state) => {
    const tiles = talkTiles(state, options);
    const isSame =
      tiles.length === former.current.length &&
      tiles.every((tile, index) => shallow(tile, former.current[index]));
    if (!isSame) former.current = tiles;
    return former.current;
  });
}
