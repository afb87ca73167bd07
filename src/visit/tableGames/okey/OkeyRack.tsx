import { type CSSProperties, type DragEvent, type KeyboardEvent, useRef, useState } from 'react';
import type { TileValue } from '@/core/tableGames/okey/tiles';
import { cx } from '@/core/ui/cx';
import styles from './OkeyRack.module.css';
import { OkeyTile } from './OkeyTile';
import { moveRackTile, RACK_ROW, type Slot } from './rackSlots';
import { acceptsTile, droppedTile, hasLeft } from './tileDrag';

const STEPS: Record<string, number> = {
  ArrowLeft: -1,
  ArrowRight: 1,
  ArrowUp: -RACK_ROW,
  ArrowDown: RACK_ROW,
};

interface OkeyRackProps {
  slots: readonly Slot[];
  joker: TileValue;
  selected: readonly number[];
  /** `isKey` when pressed on the keyboard. */
  onPick(tile: number, isKey: boolean): void;
  onDrop(tile: number, slot: number): void;
}

/** The player's own tiles. While one is dragged over them, the others already stand as they will when it drops. */
export function OkeyRack({ slots, joker, selected, onPick, onDrop }: OkeyRackProps) {
  const shelf = useRef<HTMLDivElement>(null);
  const [dragged, setDragged] = useState<number | null>(null);
  const [over, setOver] = useState<number | null>(null);
  const [focused, setFocused] = useState<number | null>(null);

  const rows = Math.ceil(slots.length / RACK_ROW);
  const from = dragged === null ? -1 : slots.indexOf(dragged);
  const shown = over === null || from < 0 ? slots : moveRackTile(slots, from, over);
  // Elements keep their order however the tiles stand: moving one in the page would end its drag and its glide.
  const tiles = shown.filter((tile) => tile !== null).sort((a, b) => a - b);
  const tabStop = focused !== null && shown.includes(focused) ? focused : shown.find((tile) => tile !== null);

  function slotAt({ clientX, clientY }: DragEvent): number | null {
    const box = shelf.current?.getBoundingClientRect();
    if (!box) return null;
    const place = (at: number, count: number) => Math.min(count - 1, Math.max(0, Math.floor(at * count)));
    const column = place((clientX - box.left) / box.width, RACK_ROW);
    return place((clientY - box.top) / box.height, rows) * RACK_ROW + column;
  }

  const dragOver = (event: DragEvent) => setOver(acceptsTile(event) ? slotAt(event) : null);

  function endDrag() {
    setDragged(null);
    setOver(null);
  }

  function drop(event: DragEvent) {
    const [tile, slot] = [droppedTile(event), slotAt(event)];
    endDrag();
    if (tile !== null && slot !== null) onDrop(tile, slot);
  }

  /** Arrows go from tile to tile; with Shift they take the tile along. */
  function onKeyDown(event: KeyboardEvent<HTMLElement>) {
    // The second press of Enter lays a tile off; holding the first one is none.
    if (event.repeat && event.key === 'Enter') event.preventDefault();
    const step = STEPS[event.key];
    const tile = Number((event.target as HTMLElement).dataset.tile);
    const slot = slots.indexOf(tile);
    if (!step || slot < 0) return;
    event.preventDefault();
    event.stopPropagation();
    if (event.shiftKey) {
      if (slots[slot + step] !== undefined) onDrop(tile, slot + step);
      return;
    }
    const next = nextTile(slots, slot, step);
    shelf.current?.querySelector<HTMLElement>(`[data-tile="${next}"]`)?.focus();
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would name it as part of a form
    <div
      role="group"
      aria-label="your rack"
      aria-description="Arrow keys go from tile to tile. With Shift they move the tile."
      data-testid="okey-rack"
      className={styles.rack}
      onKeyDown={onKeyDown}
      onDragEnter={dragOver}
      onDragOver={dragOver}
      onDragLeave={(event) => hasLeft(event) && setOver(null)}
      onDrop={drop}
    >
      {Array.from({ length: rows }, (_, row) => (
        <div key={row} className={styles.tier} />
      ))}
      <div ref={shelf} className={styles.shelf} style={{ '--rows': rows } as CSSProperties}>
        {tiles.map((tile) => {
          const slot = shown.indexOf(tile);
          const place = { '--column': slot % RACK_ROW, '--row': Math.floor(slot / RACK_ROW) };
          return (
            <span
              key={tile}
              className={cx(styles.place, tile === dragged && styles.dragged)}
              style={place as CSSProperties}
            >
              <OkeyTile
                tile={tile}
                joker={joker}
                selected={selected.includes(tile)}
                tabIndex={tile === tabStop ? 0 : -1}
                data-testid={`okey-tile-${tile}`}
                onFocus={() => setFocused(tile)}
                // Many people click everything twice: the second click would let go of the tile.
                onClick={({ detail }) => detail !== 2 && onPick(tile, detail === 0)}
                // The browser takes its picture of the tile only after this event.
                onDragStart={() => setTimeout(() => setDragged(tile))}
                onDragEnd={endDrag}
              />
            </span>
          );
        })}
      </div>
    </div>
  );
}

/** The next tile that way; up and down, the one nearest to the same column. */
function nextTile(slots: readonly Slot[], from: number, step: number): Slot | undefined {
  if (Math.abs(step) === 1) {
    for (let slot = from + step; slot in slots; slot += step) if (slots[slot] !== null) return slots[slot];
    return undefined;
  }
  const row = Math.floor((from + step) / RACK_ROW);
  const distance = (slot: number) => Math.abs(slot - from - step);
  return slots
    .map((tile, slot) => ({ tile, slot }))
    .filter(({ tile, slot }) => tile !== null && Math.floor(slot / RACK_ROW) === row)
    .sort((a, b) => distance(a.slot) - distance(b.slot))[0]?.tile;
}
