import { type PointerEvent, type RefObject, useRef } from 'react';
import { denHalfSize } from '@/core/den/denParts';
import type { DragTarget, Selection } from '../denEditorStore';
import { useDenEditorStore } from '../useDenEditor';
import { roomPoint } from './planScale';

/** A press that moves less is a click, which must not push a finely placed piece back to the grid. */
const DRAG_BEGINS_PX = 4;

interface Press {
  target: DragTarget;
  pointerId: number;
  x: number;
  y: number;
  isDrag: boolean;
}

/** The pieces of the plan carry what they are as data. */
function pressedPiece(target: EventTarget): Selection | null {
  const piece = (target as Element).closest<SVGElement>('[data-piece]')?.dataset;
  if (!piece) return null;
  const kind = piece.piece as Selection['kind'];
  return kind === 'item' || kind === 'wall' ? { kind, index: Number(piece.index) } : { kind };
}

export function usePlanPointer(plan: RefObject<HTMLDivElement | null>) {
  const store = useDenEditorStore();
  const press = useRef<Press | null>(null);

  const pointOf = (event: PointerEvent) =>
    roomPoint(event, plan.current ?? event.currentTarget, denHalfSize(store.getState().den));

  function release() {
    if (press.current?.isDrag) store.getState().drop();
    press.current = null;
  }

  return {
    onPointerDown(event: PointerEvent) {
      // The second finger of a pinch, or the button of a menu.
      if (!event.isPrimary || event.button !== 0) return;
      const { select, pressFloor } = store.getState();
      const target = pressedPiece(event.target);
      if (!target) return pressFloor(pointOf(event));
      select(target);
      if (target.kind === 'wall') return;
      plan.current?.setPointerCapture(event.pointerId);
      const { pointerId, clientX: x, clientY: y } = event;
      press.current = { target: target as DragTarget, pointerId, x, y, isDrag: false };
    },

    onPointerMove(event: PointerEvent) {
      const { placing, wallTool, selection, dragTo } = store.getState();
      if (event.pointerType === 'mouse' && (placing || wallTool)) store.setState({ hover: pointOf(event) });
      const held = press.current;
      if (held?.pointerId !== event.pointerId) return;
      // Undone, deleted or let go by a key.
      if (!selection) return release();
      held.isDrag ||= Math.hypot(event.clientX - held.x, event.clientY - held.y) >= DRAG_BEGINS_PX;
      if (held.isDrag) dragTo(held.target, pointOf(event));
    },

    onPointerUp: release,
    onPointerCancel: release,
    onLostPointerCapture: release,
    onPointerLeave: () => store.getState().hover && store.setState({ hover: null }),
  };
}
