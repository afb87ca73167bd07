import { type DragEvent, useState } from 'react';

/**
 * Lets things of a list be dragged onto each other's places. Each is dragged by its `handle`: inside one, the mouse can
 * neither select text nor pull a slider.
 */
export function useReordering(onMove: ((from: number, to: number) => void) | undefined) {
  const [dragged, setDragged] = useState<number | null>(null);
  return (index: number) => {
    if (!onMove) return {};
    return {
      handle: {
        draggable: true,
        onDragStart(event: DragEvent) {
          event.dataTransfer.setData('text/plain', String(index));
          event.dataTransfer.effectAllowed = 'move';
          setDragged(index);
        },
        onDragEnd: () => setDragged(null),
      },
      place: {
        'data-dragged': dragged === index || undefined,
        onDragOver(event: DragEvent) {
          if (dragged !== null) event.preventDefault();
        },
        onDrop(event: DragEvent) {
          event.preventDefault();
          if (dragged !== null && dragged !== index) onMove(dragged, index);
          setDragged(null);
        },
      },
    };
  };
}
