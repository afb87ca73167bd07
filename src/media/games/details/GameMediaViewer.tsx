/*
 * Shows one media item in a dialog over the page, with buttons, arrow keys and a strip to reach
 * the others. The position belongs to the parent: each way of moving calls onMove, and the new
 * position comes back as a prop. The item's kind decides between the trailer player and a plain
 * picture, and both are keyed by position so that they start afresh with each move.
 */
import { ArrowLeft, ChevronLeft, ChevronRight } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { Dialog } from '@/core/ui/Dialog';
import { useHidesPage } from '@/core/ui/hooks/useCoversPage';
import { IconButton } from '@/core/ui/IconButton';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { GameMediaStrip } from './GameMediaStrip';
import styles from './GameMediaViewer.module.css';
import { fullSize, type GameMediaItem } from './gameMedia';
import { TrailerPlayer } from './TrailerPlayer';

interface GameMediaViewerProps {
  name: string;
  items: readonly GameMediaItem[];
  /**
   * Counts from zero, within items. A position outside the list renders nothing.
   */
  position: number;
  onMove: (position: number) => void;
  onClose: () => void;
  onYouTube: () => void;
}

/** One trailer or picture of a game over the whole window, with the way to its neighbours. */
export function GameMediaViewer(props: GameMediaViewerProps) {
  const { name, items, position, onMove, onClose, onYouTube } = props;
  useHidesPage('all');
  const content = useRef<HTMLDivElement>(null);
  // Wraps around at both ends. With 5 items, a step back from 0 gives (0 - 1 + 5) % 5 = 4, and a
  // step on from 4 gives 10 % 5 = 0. Without the added length the first would be -1.
  const move = (steps: number) => onMove((position + steps + items.length) % items.length);
  // The key listener is registered once and would keep the move of the first render, with its old
  // position. Through this ref, renewed on each render, it reaches the latest one.
  const turn = useRef(move);
  turn.current = move;

  useEffect(() => {
    // Before the video, whose controls know these keys as well.
    const listen = (event: KeyboardEvent) => {
      // Any other key gives undefined here and is let through untouched.
      const steps = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
      if (!steps || !(event.target instanceof Element)) return;
      // Keys pressed in what lies above, such as a ringing call, are not meant for this.
      const layer = event.target.closest('[data-layer]');
      // A key pressed outside any layer still counts, as does one from the layer that holds this
      // content.
      if (layer && layer !== content.current?.closest('[data-layer]')) return;
      event.preventDefault();
      // As this runs in the capture phase on the window, stopping the event here keeps it from
      // reaching the video, which could otherwise seek while the viewer moves on.
      event.stopPropagation();
      turn.current(steps);
    };
    // The last argument asks for the capture phase. The removal has to pass the same value, or the
    // listener would stay.
    window.addEventListener('keydown', listen, true);
    return () => window.removeEventListener('keydown', listen, true);
  }, []);

  const item = items[position];
  // This may only come after the hooks, which have to run in the same order on each render.
  if (!item) return null;
  return (
    <Dialog
      title={`${name} trailers and screenshots`}
      hideHeader
      bare
      mark="game-overlay"
      className={`on-picture ${styles.viewer}`}
      onClose={onClose}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: Escape does the same */}
      <div
        ref={content}
        className={styles.content}
        onMouseDown={(event) => {
          // Looks at the pressed element itself and not at its parents, so a press on the picture,
          // a button or the strip does not close the viewer, while one on the empty space around
          // them does.
          if ((event.target as Element).matches('[data-backdrop]')) onClose();
        }}
        data-backdrop
      >
        <header className={styles.bar}>
          <Button variant="quiet" onClick={onClose}>
            <ArrowLeft className="s" aria-hidden />
            <span className="cut">Back to {name}</span>
          </Button>
          <span className="num" aria-live="polite">
            {item.kind === 'trailer' && 'Trailer · '}
            {position + 1} / {items.length}
          </span>
        </header>
        <div className={styles.stage} data-backdrop>
          {item.kind === 'trailer' ? (
            <TrailerPlayer key={position} src={item.hls} poster={item.thumbnail} onYouTube={onYouTube} />
          ) : (
            <Screenshot key={position} url={item.url} label={`Screenshot ${position + 1}`} />
          )}
          {items.length > 1 && (
            <>
              <IconButton
                label="Previous"
                icon={<ChevronLeft />}
                className={styles.previous}
                onClick={() => move(-1)}
              />
              <IconButton
                label="Next"
                icon={<ChevronRight />}
                className={styles.next}
                onClick={() => move(1)}
              />
            </>
          )}
        </div>
        <GameMediaStrip
          className={styles.strip}
          items={items}
          current={position}
          labelOf={({ label }) => label}
          onPick={onMove}
        />
      </div>
    </Dialog>
  );
}

/**
 * Tries the large size first and goes back to the given address if that fails. An address ending
 * in ".600x338.jpg" is asked for as ".1920x1080.jpg"; one without such a part stays as it is. A
 * second failure sets the same state again, so it does not loop.
 */
function Screenshot({ url, label }: { url: string; label: string }) {
  const [hasLarge, setHasLarge] = useState(true);
  return (
    <img
      className={styles.shot}
      src={mediaUrl(hasLarge ? fullSize(url) : url)}
      alt={label}
      onError={() => setHasLarge(false)}
    />
  );
}
