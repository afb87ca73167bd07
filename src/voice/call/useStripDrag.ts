/*
 * Lets the strip of smaller tiles be dragged within the main call area, and on phones snaps it to
 * a corner on release. A press measures area and strip once, startDrag then reports distances from
 * that press, and the resulting offset goes out as a class and two CSS variables for the caller to
 * apply.
 */
import { type CSSProperties, type PointerEvent, type RefObject, useEffect, useState } from 'react';
import { clamp } from '@/core/numbers';
import { startDrag } from './startDrag';

const DRAG_AFTER_PX = 6;
const EDGE_PX = 12;
const BELOW_TOP_PX = 8;
/** The other tiles, and the buttons above them. */
const STRIP_PARTS = '.cv-strip-btns, .cv-strip > :not([data-large])';

interface Offset {
  x: number;
  y: number;
  isSnapping: boolean;
}

interface Edges {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/**
 * The smallest rectangle around all parts. With no parts it is infinite, as Math.min and Math.max
 * of nothing are.
 */
function edgesOf(parts: Iterable<Element>): Edges {
  const boxes = [...parts].map((part) => part.getBoundingClientRect());
  return {
    left: Math.min(...boxes.map(({ left }) => left)),
    top: Math.min(...boxes.map(({ top }) => top)),
    right: Math.max(...boxes.map(({ right }) => right)),
    bottom: Math.max(...boxes.map(({ bottom }) => bottom)),
  };
}

/** How far the strip is drawn from its own place. On phones it comes to rest in the nearest corner. */
export function useStripDrag(
  stage: RefObject<HTMLElement | null>,
  /** The size of the stage. */
  box: object | null,
  isPhone: boolean,
) {
  // Null means the strip is in its own place. The effect below compares box by identity, so the
  // caller must pass the same object until the size changes.
  const [offset, setOffset] = useState<Offset | null>(null);

  // On a smaller stage, as beside the chat, it would be out of sight.
  useEffect(() => setOffset(null), [box]);

  function onPointerDown(event: PointerEvent): void {
    const main = stage.current?.closest('.cv-main');
    if (!stage.current || !main || (event.target as Element).closest('[data-large]')) return;
    const area = main.getBoundingClientRect();
    const strip = edgesOf(stage.current.querySelectorAll(STRIP_PARTS));
    // The strip was measured with its present offset already applied, so the new distance is added
    // to that offset and not to zero.
    const from = { x: offset?.x ?? 0, y: offset?.y ?? 0 };
    let dx = 0;
    let dy = 0;
    const place = (isSnapping: boolean) => setOffset({ x: from.x + dx, y: from.y + dy, isSnapping });
    startDrag(event, {
      afterPx: DRAG_AFTER_PX,
      onMove(x, y) {
        // With an area from 0 to 1000 and a strip from 700 to 900, x may run from -700 to 100.
        dx = clamp(x, area.left - strip.left, area.right - strip.right);
        dy = clamp(y, area.top - strip.top, area.bottom - strip.bottom);
        place(false);
      },
      onEnd() {
        if (!isPhone) return;
        const heightOf = (part: string) => main.querySelector(part)?.getBoundingClientRect().height ?? 0;
        // Compares the centres, both doubled to spare the halving. Area 0 to 400, strip 250 to
        // 350, dx -150: 300 < 400, so it goes left, and dx becomes 0 + 12 - 250 = -238.
        const isLeft = strip.left + strip.right + 2 * dx < area.left + area.right;
        const isUpper = strip.top + strip.bottom + 2 * dy < area.top + area.bottom;
        dx = isLeft ? area.left + EDGE_PX - strip.left : area.right - EDGE_PX - strip.right;
        dy = isUpper
          ? area.top + heightOf('.cv-top') + BELOW_TOP_PX - strip.top
          : area.bottom - heightOf('.cv-controls') - EDGE_PX - strip.bottom;
        place(true);
      },
    });
  }

  return {
    onPointerDown,
    className: offset && (offset.isSnapping ? 'moved snapping' : 'moved'),
    style: offset
      ? ({ '--strip-x': `${offset.x}px`, '--strip-y': `${offset.y}px` } as CSSProperties)
      : undefined,
  };
}
