import { type DragEvent, useState } from 'react';

/**
 * Lets things of a list be dragged onto each other's places. Each is dragged by its `handle`: inside one, the mouse can
 * neither select text nor pull a slider.
 */
export function useReordering(
  /** One for each thing, which stays with it when others come or go during a drag. */
  keys: readonly string[],
  onMove: ((from: number, to: number) => void) | undefined,
) {
  const [draggedKey, setDragged] = useState('');
  const dragged = keys.indexOf(draggedKey);
  return (index: number) => {
    if (!onMove) return {};
    return {
      handle: {
        draggable: true,
        onDragStart(event: DragEvent) {
          event.dataTransfer.setData('text/plain', String(index));
          event.dataTransfer.effectAllowed = 'move';
          setDragged(keys[index] ?? '');
        },
        onDragEnd: () => setDragged(''),
      },
      place: {
        'data-dragged': dragged === index || undefined,
        onDragOver(event: DragEvent) {
          if (dragged >= 0) event.preventDefault();
        },
        onDrop(event: DragEvent) {
          event.preventDefault();
          if (dragged >= 0 && dragged !== index) onMove(dragged, index);
          setDragged('');
        },
      },
    };
  };
}
