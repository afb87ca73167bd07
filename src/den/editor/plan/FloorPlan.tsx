import { type CSSProperties, useRef } from 'react';
import { denHalfSize, denPendant, denTvPlacement } from '@/core/den/denParts';
import { cx } from '@/core/ui/cx';
import type { DragTarget } from '../denEditorStore';
import { useDenEditor } from '../useDenEditor';
import styles from './FloorPlan.module.css';
import { PlanLamp, PlanTv, TvSign } from './PlanFixtures';
import { PlanItem } from './PlanItem';
import { PlanLive } from './PlanLive';
import { PlanShell } from './PlanShell';
import { PlanWalls } from './PlanWalls';
import { planSide } from './planScale';
import { usePlanPointer } from './usePlanPointer';

const isItem = (target: DragTarget | null, index: number) =>
  target?.kind === 'item' && target.index === index;

/** The Den from above, to furnish it. What moves is drawn on a layer of its own, so that the rest needn't be. */
export function FloorPlan() {
  const plan = useRef<HTMLDivElement>(null);
  const den = useDenEditor((state) => state.den);
  const dragged = useDenEditor((state) => state.dragged);
  const dropped = useDenEditor((state) => state.dropped);
  const isPlacing = useDenEditor((state) => !!state.placing);
  const isDrawing = useDenEditor((state) => !!state.wallTool);
  const handlers = usePlanPointer(plan);
  const half = denHalfSize(den);
  const side = planSide(den);
  const lamp = denPendant(den);
  const tv = denTvPlacement(den);
  return (
    <div className={styles.area}>
      <div
        ref={plan}
        className={cx(styles.plan, isPlacing && styles.placing, isDrawing && styles.drawing)}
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
          {dragged?.kind !== 'tv' && <PlanTv tv={tv} color={den.tvColor} half={half} />}
          {dragged?.kind !== 'lamp' && !lamp.hidden && <PlanLamp lamp={lamp} half={half} />}
          {den.items.map(
            (item, index) =>
              !isItem(dragged, index) && (
                <PlanItem
                  key={index}
                  item={item}
                  index={index}
                  half={half}
                  settles={isItem(dropped, index)}
                />
              ),
          )}
          {dragged?.kind !== 'tv' && <TvSign tv={tv} half={half} />}
        </svg>
        <PlanLive />
      </div>
    </div>
  );
}
