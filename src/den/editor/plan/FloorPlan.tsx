/*
 * Draws the floor plan as one SVG inside a focusable box that takes pointer and keyboard input.
 * The room, its walls, the pieces and the fixtures are drawn in the SVG, while the selection and
 * the preview lie over it as separate layers. What is being dragged is left out of the lower
 * drawing, because the selection layer shows it. The editor store feeds these parts, and the
 * pointer hook returns the handlers for the box.
 */
import { type CSSProperties, useRef } from 'react';
import { denHalfSize } from '@/core/den/denParts';
import { cx } from '@/core/ui/cx';
import { type DragTarget, denAtRest } from '../denEditorStore';
import { useDenEditor } from '../useDenEditor';
import styles from './FloorPlan.module.css';
import { PlanLamp, PlanTv, TvSign } from './PlanFixtures';
import { PlanItem } from './PlanItem';
import { PlanPreview } from './PlanPreview';
import { PlanSelection } from './PlanSelection';
import { PlanShell } from './PlanShell';
import { PlanWalls } from './PlanWalls';
import { planSide } from './planScale';
import { usePlanPointer } from './usePlanPointer';

/**
 * Without a drag the target is null and this is false.
 */
const isItem = (target: DragTarget | null, index: number) =>
  target?.kind === 'item' && target.index === index;

/** All but the one being dragged, in the order of the list: later ones lie on top. */
function PlanItems() {
  // The list as it is at rest, not the one that changes with the pointer during a drag.
  const items = useDenEditor((state) => denAtRest(state).items);
  const half = useDenEditor((state) => denHalfSize(state.den));
  const dragged = useDenEditor((state) => state.drag?.target ?? null);
  // Skipped inside the map instead of filtered out before it: each index must stay the place in
  // the Den's list, because the piece carries it as its `data-index`.
  return items.map(
    (item, index) =>
      !isItem(dragged, index) && <PlanItem key={index} item={item} index={index} half={half} />,
  );
}

/** The Den from above, to furnish it. */
export function FloorPlan() {
  // The pointer hook gets this box as well as returning its handlers, so the ref has to stay on
  // the same element as the handlers.
  const plan = useRef<HTMLDivElement>(null);
  // The length of the plan's side in its own units, used both for the view box and as a variable
  // for the styles.
  const side = useDenEditor((state) => planSide(state.den));
  const isPlacing = useDenEditor((state) => !!state.placing);
  const isDrawing = useDenEditor((state) => !!state.wallTool);
  // True only while the thing is held; a drag whose motion is 'dropped' no longer counts here.
  const isDragging = useDenEditor((state) => state.drag?.motion === 'held');
  const handlers = usePlanPointer(plan);
  // In an SVG, later elements cover earlier ones. The television comes before the pieces, so
  // furniture can hide it; the lamp comes after them, and the sign of the television comes last to
  // remain visible.
  return (
    <div className={styles.area}>
      <div
        ref={plan}
        className={cx(
          styles.plan,
          isPlacing && styles.placing,
          isDrawing && styles.drawing,
          isDragging && styles.dragging,
        )}
        style={{ '--side': side } as CSSProperties}
        role="application"
        aria-label="Den floor plan"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: its keys move what is selected
        tabIndex={0}
        {...handlers}
      >
        <svg viewBox={`0 0 ${side} ${side}`} aria-hidden="true">
          <PlanShell />
          <PlanWalls />
          <PlanTv />
          <PlanItems />
          <PlanLamp />
          <TvSign />
        </svg>
        <PlanSelection />
        <PlanPreview />
      </div>
    </div>
  );
}
