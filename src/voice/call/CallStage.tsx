/*
 * Lays out the tiles of a call, either all in one size side by side or one large with the rest in
 * a strip. The measured box gives the common size, and the same box serves the dragging of the
 * strip. Clicks on small tiles choose a new large one through `onFocus`, and the parent answers
 * with a new `large`. Both layouts render into the same elements, so that switching does not
 * rebuild the pictures.
 */
import { ChevronDown, ChevronUp } from 'lucide-react';
import { useRef, useState } from 'react';
import { cx } from '@/core/ui/cx';
import { useCallStore } from '../callStore';
import { GlidingTiles } from '../tiles/GlidingTiles';
import { largestTileSize } from '../tiles/largestTileSize';
import { TileView } from '../tiles/TileView';
import { type TalkTile, tileKey } from '../tiles/talkTiles';
import { useBoxSize } from '../tiles/useBoxSize';
import styles from './CallStage.module.css';
import { useStripDrag } from './useStripDrag';

const GAP_PX = 14;
const PHONE_GAP_PX = 8;

interface CallStageProps {
  tiles: TalkTile[];
  /** The tile shown large; without one, all stand side by side. */
  large: TalkTile | undefined;
  isPhone: boolean;
  onLargeClick: () => void;
  /**
   * Null asks for all tiles side by side.
   */
  onFocus: (tileId: string | null) => void;
  /** For the other person. */
  onMenu: (x: number, y: number) => void;
}

/** The people of a call and what they show: all alike, or one large and the others in a strip that can be drawn about. */
export function CallStage({ tiles, large, isPhone, onLargeClick, onFocus, onMenu }: CallStageProps) {
  const stage = useRef<HTMLDivElement>(null);
  // Nothing is drawn in the tiles' element until the box has been measured, as there is no size
  // before that.
  const [sizeRef, box] = useBoxSize();
  const [isStripHidden, setStripHidden] = useState(false);
  const drag = useStripDrag(stage, box, isPhone);

  // Hiding counts only while a tile is large. Of `a`, `b` and `c` with `b` large, a hidden strip
  // leaves `[b]`; without a large tile all three show, even if `isStripHidden` is still true from
  // before.
  const shown = large && isStripHidden ? [large] : tiles;
  const gap = isPhone ? PHONE_GAP_PX : GAP_PX;
  // Counts all tiles, not `shown`: the size is applied only without a large tile, and then the two
  // are the same.
  const size = box && largestTileSize(tiles.length, box.width, box.height, gap);
  return (
    <GlidingTiles stage={stage} arrangement={[large?.id, ...shown.map(({ id }) => id)].join()}>
      <div
        ref={stage}
        className={cx(styles.stage, large && styles.spotlit, large && drag.className)}
        data-strip={shown.length > 1 || undefined}
        style={drag.style}
      >
        <div ref={sizeRef} className={styles.measure} />
        {large && tiles.length > 1 && (
          <StripButtons
            count={tiles.length - 1}
            isHidden={isStripHidden}
            onToggle={() => setStripHidden(!isStripHidden)}
            onShowAll={isPhone ? () => onFocus(null) : undefined}
          />
        )}
        {/* All tiles stay in here, wherever they are shown: a picture that moves to another element would go black. */}
        <div
          className={cx(styles.tiles, large && 'cv-strip')}
          style={large ? undefined : { gap }}
          data-count={tiles.length}
          onPointerDown={large && drag.onPointerDown}
        >
          {size &&
            shown.map((tile) => (
              <TileView
                key={tileKey(tile)}
                tile={tile}
                talk={useCallStore}
                large={tile === large}
                style={large ? undefined : size}
                cover={tile === large ? isPhone && tile.kind === 'camera' : !!large}
                onClick={tile === large ? onLargeClick : () => onFocus(tile.id)}
                onWatch={() => tile.stream && useCallStore.getState().watchScreenAudio(tile.stream.id)}
                onMenu={tile.peerId ? onMenu : undefined}
              />
            ))}
        </div>
      </div>
    </GlidingTiles>
  );
}

interface StripButtonsProps {
  count: number;
  isHidden: boolean;
  onToggle: () => void;
  /**
   * Left out on a desktop, where a click on the large tile does this already.
   */
  onShowAll?: () => void;
}

/**
 * `count` leaves out the large tile: four tiles in the call give "Show 3 others", two give "Show 1
 * other".
 */
function StripButtons({ count, isHidden, onToggle, onShowAll }: StripButtonsProps) {
  return (
    <div className={cx('cv-strip-btns', styles.buttons)}>
      {onShowAll && (
        <button type="button" title="Show everyone side by side" onClick={onShowAll}>
          Show all
        </button>
      )}
      <button
        type="button"
        title={isHidden ? 'Show other participants' : 'Hide other participants'}
        onClick={onToggle}
      >
        {isHidden ? `Show ${count} ${count === 1 ? 'other' : 'others'}` : 'Hide'}
        {isHidden ? <ChevronDown aria-hidden /> : <ChevronUp aria-hidden />}
      </button>
    </div>
  );
}
