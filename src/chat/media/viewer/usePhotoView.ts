import { type PointerEvent, useEffect, useRef, useState } from 'react';
import { FITTED, MIN_ZOOM, type PhotoView, type Point, pinch, ZOOM_STEP, zoomAt, zoomTo } from './viewerZoom';

interface Gesture {
  /** The view and the fingers, or the pointer, at the start. */
  view: PhotoView;
  from: Point[];
}

/** What a photo viewer shows, moved and zoomed by wheel, pointer and fingers on its stage. */
export function usePhotoView() {
  const [stage, setStage] = useState<HTMLElement | null>(null);
  const [view, setView] = useState(FITTED);
  const [isMoving, setMoving] = useState(false);
  const latest = useRef(view);
  latest.current = view;
  const pointers = useRef(new Map<number, Point>());
  const gesture = useRef<Gesture>(undefined);

  /** Relative to the stage's centre. */
  function placeOf({ clientX, clientY }: Pick<MouseEvent, 'clientX' | 'clientY'>): Point {
    const { left = 0, top = 0, width = 0, height = 0 } = stage?.getBoundingClientRect() ?? {};
    return { x: clientX - left - width / 2, y: clientY - top - height / 2 };
  }

  useEffect(() => {
    if (!stage) return;
    const onWheel = (event: WheelEvent) => {
      // React listens passively, which would leave the browser free to zoom the whole page.
      event.preventDefault();
      const pointer = placeOf(event);
      setView((now) => zoomAt(now, now.zoom - ZOOM_STEP * Math.sign(event.deltaY), pointer));
    };
    stage.addEventListener('wheel', onWheel, { passive: false });
    return () => stage.removeEventListener('wheel', onWheel);
  }, [stage]);

  /** Whenever a finger comes or goes, the others go on from where they are. */
  function begin() {
    gesture.current = { view: latest.current, from: [...pointers.current.values()] };
    setMoving(pointers.current.size > 0);
  }
  function end({ pointerId }: PointerEvent) {
    if (pointers.current.delete(pointerId)) begin();
  }

  return {
    view,
    isMoving,
    setStage,
    zoomBy: (steps: number) => setView((now) => zoomTo(now, now.zoom + steps * ZOOM_STEP)),
    toggleZoom: (zoom: number) => setView((now) => zoomTo(now, now.zoom > MIN_ZOOM ? MIN_ZOOM : zoom)),
    reset: () => setView(FITTED),
    stageHandlers: {
      onPointerDown(event: PointerEvent<HTMLElement>) {
        if (event.button !== 0 || (event.target as Element).closest('button')) return;
        event.currentTarget.setPointerCapture(event.pointerId);
        pointers.current.set(event.pointerId, placeOf(event));
        begin();
      },
      onPointerMove(event: PointerEvent) {
        if (!pointers.current.has(event.pointerId) || !gesture.current) return;
        pointers.current.set(event.pointerId, placeOf(event));
        setView(pinch(gesture.current.view, gesture.current.from, [...pointers.current.values()]));
      },
      onPointerUp: end,
      onPointerCancel: end,
      onLostPointerCapture: end,
    },
  };
}
