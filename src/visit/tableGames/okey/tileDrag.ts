import { type DragEvent, useState } from 'react';

/** Only tiles carry this type, so nothing else can be dropped on the table. */
const OKEY_TILE_MIME = 'text/okey-tile';

export function startTileDrag({ dataTransfer }: DragEvent, tile: number): void {
  dataTransfer.setData(OKEY_TILE_MIME, String(tile));
  dataTransfer.effectAllowed = 'move';
}

export function acceptsTile(event: DragEvent): boolean {
  if (!event.dataTransfer.types.includes(OKEY_TILE_MIME)) return false;
  event.preventDefault();
  event.dataTransfer.dropEffect = 'move';
  return true;
}

export function droppedTile(event: DragEvent): number | null {
  const text = event.dataTransfer.getData(OKEY_TILE_MIME);
  if (!text) return null;
  event.preventDefault();
  return Number(text);
}

/** The event's pointer went to something outside the element, not to one of its children. */
export const hasLeft = ({ currentTarget, relatedTarget }: DragEvent): boolean =>
  !(relatedTarget instanceof Node && currentTarget.contains(relatedTarget));

/** Makes an element a place to drop tiles on; `isOver` while one hangs above it. */
export function useTileDrop(onTile: (tile: number, event: DragEvent) => void) {
  const [isOver, setOver] = useState(false);
  const accept = (event: DragEvent) => setOver(acceptsTile(event));
  const handlers = {
    onDragEnter: accept,
    onDragOver: accept,
    onDragLeave: (event: DragEvent) => {
      if (hasLeft(event)) setOver(false);
    },
    onDrop: (event: DragEvent) => {
      setOver(false);
      const tile = droppedTile(event);
      if (tile !== null) onTile(tile, event);
    },
  };
  return { isOver, handlers };
}
