/*
 * Draws, in one SVG over the plan, the mark round the selection, the ghost of a piece to be placed
 * and the draft of an inner wall. The outer component reads the Den and the tools from the store
 * and hands them down; the part for the selection reads that itself. Positions go from metres to
 * units of the plan, and drawings made in centimetres are scaled down inside their groups. Drafts
 * and ghosts use the same grid and placement functions as the edits, so what is shown agrees with
 * what those produce.
 */
import type { ReactNode } from 'react';
import { denHalfSize, denPendant, denTvPlacement, wallLength } from '@/core/den/denParts';
import { kindOf } from '@/core/den/itemCatalog';
import { placeDenItem } from '@/core/den/placement';
import type { FloorPoint } from '@/core/rooms/seatLayout';
import { cx } from '@/core/ui/cx';
import type { DenItem, DenLayout } from '@/core/wire/den';
import { drawPiece } from '@/den/pieces/drawPiece';
import { gridPoint, type WallTool, wallEnd } from '../edits/innerWalls';
import { useDenEditor } from '../useDenEditor';
import styles from './FloorPlan.module.css';
import { LAMP_RADIUS, PlanLamp, PlanTv, tvSize } from './PlanFixtures';
import { DrawnItem, Footprint, FrontDot } from './PlanItem';
import { wallPath } from './PlanWalls';
import { footprint, moveTo, onPlan, planSide, UNITS_PER_CM } from './planScale';

/** In units of a plan of the usual size; larger rooms are drawn smaller, but words stay as large. */
const USUAL_SIDE = 264;

/**
 * Positions and `side` are in units of the plan.
 */
interface TagProps {
  x: number;
  /** Where the words stand. */
  y: number;
  side: number;
  children: string;
}

/**
 * A label in a rounded box, kept between the left and right edges of the plan.
 */
function Tag({ x, y, side, children }: TagProps) {
  const scale = side / USUAL_SIDE;
  // Half the width of the box, estimated from the number of letters because the text is not
  // measured: five letters give 5 * 1.55 + 5 = 12.75. A change of the font size needs other
  // numbers here.
  const half = children.length * 1.55 + 5;
  // The middle stays half a box from either edge. With a side of 264 and a half of 12.75, an x of
  // 4 becomes 12.75 and an x of 260 becomes 251.25. If the words are wider than the plan, the
  // right edge wins.
  const inside = Math.min(side - half * scale, Math.max(half * scale, x));
  return (
    <g className={styles.tag} transform={`translate(${inside} ${y}) scale(${scale})`}>
      <rect x={-half} y="-5.5" width={2 * half} height="11" rx="5.5" />
      <text>{children}</text>
    </g>
  );
}

/** Both lines of the mark round what is selected; `draw` gets how far each stands off. */
function Halo({ draw }: { draw: (grow: number) => ReactNode }) {
  // The wider outline comes first, so that the narrower one lies on top of it.
  return (
    <g className={styles.halo}>
      {draw(10)}
      {draw(9)}
    </g>
  );
}

function SelectedItem({ item, den, isDragged }: { item: DenItem; den: DenLayout; isDragged: boolean }) {
  const half = denHalfSize(den);
  const side = planSide(den);
  const [, height] = footprint(item);
  // The upper edge of the piece on the plan. The footprint is in centimetres and already allows
  // for the turn, so half its height is converted before it is subtracted.
  const top = onPlan(item.z, half) - (height / 2) * UNITS_PER_CM;
  // The name stands above the piece, but not higher than 11 units from the top. On a plan of the
  // usual size, an upper edge at 40 puts it at 29, and one at 15 would give 4 and so becomes 11.
  return (
    <>
      <g className={cx(isDragged && styles.gliding)} style={{ transform: moveToStyle(item, half) }}>
        <g transform={`scale(${UNITS_PER_CM})`}>
          <g className={cx(isDragged && styles.lifted)}>
            {isDragged && <DrawnItem item={item} lift={2.4} />}
            <Halo draw={(grow) => <Footprint item={item} grow={grow} />} />
          </g>
        </g>
        <FrontDot item={item} />
      </g>
      <Tag x={onPlan(item.x, half)} y={Math.max(11, top - 5 - (6 * side) / USUAL_SIDE)} side={side}>
        {kindOf(item.type)?.label ?? item.type}
      </Tag>
    </>
  );
}

/** As a style it can glide from one place to the next. */
const moveToStyle = (point: FloorPoint, half: number) =>
  `translate(${onPlan(point.x, half)}px, ${onPlan(point.z, half)}px)`;

function SelectedPiece({ den }: { den: DenLayout }) {
  const selection = useDenEditor((state) => state.selection);
  const dragged = useDenEditor((state) => state.dragged);
  const half = denHalfSize(den);
  if (selection?.kind === 'item') {
    // The selection holds an index, not the piece, so the entry may be gone; then nothing is
    // marked. A type that the catalog does not know gets no mark either.
    const item = den.items[selection.index];
    return item && kindOf(item.type) && <SelectedItem item={item} den={den} isDragged={!!dragged} />;
  }
  if (selection?.kind === 'wall') {
    // The list of walls is null in a Den without inner walls.
    const wall = den.walls?.[selection.index];
    return wall && <path className={styles.chosenWall} d={wallPath(wall, half)} />;
  }
  if (selection?.kind === 'lamp') {
    const lamp = denPendant(den);
    // A hidden lamp can still be selected in the store, but there is no place to mark.
    if (lamp.hidden) return null;
    return (
      <>
        {dragged && <PlanLamp lamp={lamp} half={half} />}
        <circle className={styles.mark} transform={moveTo(lamp, half)} r={LAMP_RADIUS + 2} />
      </>
    );
  }
  // Items, walls and the lamp have returned by now, so this leaves out an empty selection and lets
  // the television through.
  if (selection?.kind !== 'tv') return null;
  const tv = denTvPlacement(den);
  // The size already follows the turn, so the mark needs no rotation. It stands off 2 units on
  // every side, hence 4 more in width and height.
  const [width, height] = tvSize(tv);
  return (
    <>
      {dragged && <PlanTv tv={tv} color={den.tvColor} half={half} />}
      <rect
        className={styles.mark}
        transform={moveTo(tv, half)}
        x={-width / 2 - 2}
        y={-height / 2 - 2}
        width={width + 4}
        height={height + 4}
        rx="3"
      />
    </>
  );
}

/** Where a press would put the piece. */
function Ghost({ type, point, den }: { type: string; point: FloorPoint; den: DenLayout }) {
  const half = denHalfSize(den);
  // Asks for turn 0, as `placeItem` does by default, with the same room size and walls. The two
  // must stay alike, or the ghost would show another place than the press gives. The turn that
  // comes back is used for the drawing.
  const item = placeDenItem(type, point.x, point.z, 0, half, den.walls);
  return (
    <g className={styles.ghost} transform={`${moveTo(item, half)} scale(${UNITS_PER_CM})`}>
      <g
        opacity=".62"
        transform={`rotate(${-90 * item.rot})`}
        dangerouslySetInnerHTML={{ __html: drawPiece(type) }}
      />
      <Footprint item={item} grow={6} />
    </g>
  );
}

/**
 * `start` is the corner already chosen; `point` is where the pointer is, or null when there is
 * none.
 */
interface WallDraftProps {
  tool: WallTool;
  start: FloorPoint;
  point: FloorPoint | null;
  den: DenLayout;
}

function WallDraft({ tool, start, point, den }: WallDraftProps) {
  const half = denHalfSize(den);
  // The pointer goes to the grid first and is then brought onto a straight line. From 0 0, a
  // corner at 2 1 gives an end at 2 0, because the longer direction wins; at 2 2 the tie goes to
  // x. Without a pointer the wall ends where it starts.
  const end = point ? wallEnd(den, tool, start, gridPoint(den, point)) : start;
  const wall = { x1: start.x, z1: start.z, x2: end.x, z2: end.z };
  // At length 0 the line and the label are left out, and the dot at the start remains.
  const length = wallLength(wall);
  return (
    <g className={styles.draft}>
      {length > 0 && <path d={wallPath(wall, half)} />}
      <circle transform={moveTo(start, half)} r="4" />
      {length > 0 && (
        <Tag
          x={(onPlan(start.x, half) + onPlan(end.x, half)) / 2}
          y={(onPlan(start.z, half) + onPlan(end.z, half)) / 2 - 11}
          side={planSide(den)}
        >
          {`${length} m`}
        </Tag>
      )}
    </g>
  );
}

/** Everything on the plan that follows the pointer or the selection. Presses go through it. */
export function PlanLive() {
  const den = useDenEditor((state) => state.den);
  const placing = useDenEditor((state) => state.placing);
  const wallTool = useDenEditor((state) => state.wallTool);
  const wallStart = useDenEditor((state) => state.wallStart);
  const hover = useDenEditor((state) => state.hover);
  // The view box has the same side as the plan below, so both drawings share their coordinates.
  const side = planSide(den);
  // The dot on the nearest corner appears before a wall is begun; once there is a start, the draft
  // takes its place.
  return (
    <svg className={styles.live} viewBox={`0 0 ${side} ${side}`} aria-hidden="true">
      <SelectedPiece den={den} />
      {placing && hover && <Ghost type={placing} point={hover} den={den} />}
      {wallTool && wallStart && <WallDraft tool={wallTool} start={wallStart} point={hover} den={den} />}
      {wallTool && !wallStart && hover && (
        <circle className={styles.corner} transform={moveTo(gridPoint(den, hover), denHalfSize(den))} r="3" />
      )}
    </svg>
  );
}
