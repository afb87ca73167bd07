import { type ReactNode, useRef } from 'react';
import { useCallStore } from '../callStore';
import { GlidingTiles } from '../tiles/GlidingTiles';
import { largestTileSize } from '../tiles/largestTileSize';
import { TileView } from '../tiles/TileView';
import type { TalkTile } from '../tiles/talkTiles';
import { useBoxSize } from '../tiles/useBoxSize';
import styles from './CallStage.module.css';
import { CallStrip } from './CallStrip';

const GAP_PX = 14;
const PHONE_GAP_PX = 8;

export interface CallStageProps {
  tiles: TalkTile[];
  /** The tile shown large; without one, all stand side by side. */
  large: TalkTile | undefined;
  isPhone: boolean;
  onLargeClick: () => void;
  onFocus: (tileId: string | null) => void;
  /** For the other person. */
  onMenu: (x: number, y: number) => void;
}

/** The people of a call and what they show: all alike, or one large and the others in a strip. */
export function CallStage({ tiles, large, isPhone, onLargeClick, onFocus, onMenu }: CallStageProps) {
  const stage = useRef<HTMLDivElement>(null);
  const [gridRef, box] = useBoxSize();

  function show(tile: TalkTile, props: Partial<Parameters<typeof TileView>[0]>): ReactNode {
    return (
      <TileView
        key={tile.id}
        tile={tile}
        talk={useCallStore}
        onClick={() => onFocus(tile.id)}
        onWatch={() => tile.stream && useCallStore.getState().watchScreenAudio(tile.stream.id)}
        onMenu={tile.peerId ? onMenu : undefined}
        {...props}
      />
    );
  }

  const gap = isPhone ? PHONE_GAP_PX : GAP_PX;
  const size = box && largestTileSize(tiles.length, box.width, box.height, gap);
  return (
    <GlidingTiles stage={stage} arrangement={[large?.id, ...tiles.map(({ id }) => id)].join()}>
      <div ref={stage} className={styles.stage}>
        {large ? (
          <>
            {show(large, {
              className: styles.large,
              cover: isPhone && large.kind === 'camera',
              onClick: onLargeClick,
            })}
            {tiles.length > 1 && (
              <CallStrip
                count={tiles.length - 1}
                isPhone={isPhone}
                onShowAll={() => onFocus(null)}
                tiles={tiles.filter((tile) => tile !== large).map((tile) => show(tile, { cover: true }))}
              />
            )}
          </>
        ) : (
          <div ref={gridRef} className={styles.grid} style={{ gap }} data-count={tiles.length}>
            {size && tiles.map((tile) => show(tile, { style: size }))}
          </div>
        )}
      </div>
    </GlidingTiles>
  );
}
