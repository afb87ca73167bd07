import { type PointerEvent, type RefObject, useEffect, useState } from 'react';
import { useDrag } from './useDrag';

const DRAG_AFTER_PX = 6;
const EDGE_PX = 12;
const BELOW_TOP_PX = 8;

interface Place {
  x: number;
  y: number;
  isSnapping: boolean;
}

const clamp = (value: number, max: number) => Math.max(0, Math.min(value, max));

/** Where the strip is drawn to. On phones it comes to rest in the nearest corner. */
export function useStripDrag(strip: RefObject<HTMLElement | null>, isPhone: boolean) {
  const [place, setPlace] = useState<Place | null>(null);
  const drag = useDrag();

  useEffect(() => {
    const goHome = () => setPlace(null);
    window.addEventListener('resize', goHome);
    return () => window.removeEventListener('resize', goHome);
  }, []);

  function onPointerDown(event: PointerEvent): void {
    const element = strip.current;
    const main = element?.closest('.cv-main');
    if (!element || !main || (event.target as Element).closest('.cv-strip-btns')) return;
    const area = main.getBoundingClientRect();
    const box = element.getBoundingClientRect();
    const room = { x: area.width - box.width, y: area.height - box.height };
    let at = { x: box.x - area.x, y: box.y - area.y };
    const from = at;
    drag.start(event, {
      afterPx: DRAG_AFTER_PX,
      onMove(dx, dy) {
        at = { x: clamp(from.x + dx, room.x), y: clamp(from.y + dy, room.y) };
        setPlace({ ...at, isSnapping: false });
      },
      onEnd(wasDrag) {
        if (!wasDrag || !isPhone) return;
        const heightOf = (part: string) => main.querySelector(part)?.getBoundingClientRect().height ?? 0;
        setPlace({
          x: at.x < room.x / 2 ? EDGE_PX : room.x - EDGE_PX,
          y:
            at.y < room.y / 2
              ? heightOf('.cv-top') + BELOW_TOP_PX
              : room.y - heightOf('.cv-controls') - EDGE_PX,
          isSnapping: true,
        });
      },
    });
  }

  return {
    handlers: { ...drag.handlers, onPointerDown },
    className: place ? (place.isSnapping ? 'moved snapping' : 'moved') : undefined,
    style: place ? { translate: `${place.x}px ${place.y}px` } : undefined,
  };
}
