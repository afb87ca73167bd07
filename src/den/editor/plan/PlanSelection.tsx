/*
 * Marks the selected piece, wall, lamp or television in a layer that is moved to its place. During
 * a drag the layer also holds the drawing of the thing itself, because the plan below leaves it
 * out; at rest it holds just the mark. The Den read here is the current one, so the mark follows
 * the drag, and the motion is passed on to the layer for its styles.
 */
import type { ReactNode } from 'react';
import { denHalfSize, denPendant, denTvPlacement } from '@/core/den/denParts';
import { kindOf } from '@/core/den/itemCatalog';
import type { FloorPoint } from '@/core/rooms/seatLayout';
import type { DenItem, DenWall } from '@/core/wire/den';
import type { Drag } from '../denEditorStore';
import { useDenEditor } from '../useDenEditor';
import styles from './FloorPlan.module.css';
import { DrawnLamp, DrawnTv, LAMP_RADIUS, tvSize } from './PlanFixtures';
import { DrawnItem, Footprint, FrontDot } from './PlanItem';
import { PlanLayer } from './PlanLayer';
import { PlanTag } from './PlanTag';
import { footprint, onPlan, UNITS, UNITS_PER_CM } from './planScale';

/**
 * `motion` is undefined when nothing is dragged, and that is what decides whether the thing itself
 * is drawn. `half` is half the room's side, needed to turn metres into places on the plan.
 */
interface SelectedProps {
  motion?: Drag['motion'];
  half: number;
}

/** The layer of a selected thing; its middle is 0 0 there. */
const At = ({
  point,
  motion,
  half,
  children,
}: SelectedProps & { point: FloorPoint; children: ReactNode }) => (
  <PlanLayer x={onPlan(point.x, half)} y={onPlan(point.z, half)} motion={motion}>
    {children}
  </PlanLayer>
);

function SelectedItem({ item, ...selected }: SelectedProps & { item: DenItem }) {
  const { motion, half } = selected;
  // From the middle of the piece to 5 units beyond its upper or lower edge. The footprint is in
  // centimetres, the label in units of the plan.
  const edge = (footprint(item)[1] / 2) * UNITS_PER_CM + 5;
  // A held piece casts a longer shadow, 2.4 instead of 1, and falls back to the usual one when
  // dropped. The label lies outside the scaled group, or its words would shrink. Its `left` and
  // `top` are the edges of the plan seen from the middle of the piece: at 40 units from the left,
  // `left` is -40.
  return (
    <At point={item} {...selected}>
      <g transform={`scale(${UNITS_PER_CM})`}>
        {motion && <DrawnItem item={item} lift={motion === 'held' ? 2.4 : 1} />}
        <g className={styles.halo}>
          <Footprint item={item} grow={10} />
          <Footprint item={item} grow={9} />
        </g>
        <FrontDot item={item} />
      </g>
      <PlanTag x={0} y={-edge} below={edge} left={-onPlan(item.x, half)} top={-onPlan(item.z, half)}>
        {kindOf(item.type)?.label ?? item.type}
      </PlanTag>
    </At>
  );
}

/** Round it, so that its own colour can still be seen. */
function SelectedWall({ wall: { x1, z1, x2, z2 }, half }: { wall: DenWall; half: number }) {
  // A wall may have been drawn in either direction, so its smaller coordinates give the upper left
  // corner and the lengths are absolute. One of the lengths is 0 for a straight wall, and the 5
  // units on each side still make a box of 10 across.
  return (
    <PlanLayer x={onPlan(Math.min(x1, x2), half)} y={onPlan(Math.min(z1, z2), half)}>
      <rect
        className={styles.mark}
        x="-5"
        y="-5"
        width={Math.abs(x2 - x1) * UNITS + 10}
        height={Math.abs(z2 - z1) * UNITS + 10}
        rx="3"
      />
    </PlanLayer>
  );
}

/** Marks what is selected, and shows it while it is dragged. */
export function PlanSelection() {
  const den = useDenEditor((state) => state.den);
  const selection = useDenEditor((state) => state.selection);
  // Belongs to the drag, not to the selection, and is there for both 'held' and 'dropped'.
  const motion = useDenEditor((state) => state.drag?.motion);
  const half = denHalfSize(den);
  const selected = { motion, half };

  if (selection?.kind === 'item') {
    // The index can outlive its piece, for instance after a deletion; then there is nothing to
    // mark.
    const item = den.items[selection.index];
    return item && kindOf(item.type) && <SelectedItem item={item} {...selected} />;
  }
  if (selection?.kind === 'wall') {
    const wall = den.walls?.[selection.index];
    // Walls get no motion, so their mark is placed without gliding.
    return wall && <SelectedWall wall={wall} half={half} />;
  }
  if (selection?.kind === 'lamp') {
    const lamp = denPendant(den);
    // Ends here and does not fall through, or the mark would go to the television.
    if (lamp.hidden) return null;
    return (
      <At point={lamp} {...selected}>
        {motion && <DrawnLamp />}
        <circle className={styles.mark} r={LAMP_RADIUS + 2} />
      </At>
    );
  }
  // The other kinds have returned above, so what is left is the television.
  if (!selection) return null;
  const tv = denTvPlacement(den);
  // Already turned, so the mark is a plain rectangle with 2 units to spare on every side.
  const [width, height] = tvSize(tv);
  return (
    <At point={tv} {...selected}>
      {motion && <DrawnTv tv={tv} color={den.tvColor} />}
      <rect
        className={styles.mark}
        x={-width / 2 - 2}
        y={-height / 2 - 2}
        width={width + 4}
        height={height + 4}
        rx="3"
      />
    </At>
  );
}
