import { type DragEvent, useState } from 'react';

/** Lets things of a list be dragged onto each other's places. */
export function useReordering(onMove: ((from: number, to: number) => void) | undefined) {
  const [dragged, setDragged] = useState<number | null>(null);
  return (index: number) => {
    if (!onMove) return {};
    return {
      draggable: true,
      'data-dragged': dragged === index || undefined,
      onDragStart(event: DragEvent) {
        event.dataTransfer.setData('text/plain', String(index));
        event.dataTransfer.effectAllowed = 'move';
        setDragged(index);
      },
      onDragOver(event: DragEvent) {
        if (dragged !== null) event.preventDefault();
      },
      onDrop(event: DragEvent) {
        event.preventDefault();
        if (dragged !== null && dragged !== index) onMove(dragged, index);
        setDragged(null);
      },
      onDragEnd: () => setDragged(null),
    };
  };
}
