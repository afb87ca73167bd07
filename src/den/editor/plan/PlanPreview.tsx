/*
 * Shows the outcome of a press before it happens: a ghost of the piece to place, the draft of a
 * wall, or the corner where a wall would begin. The tool chosen in the store decides which, and
 * the pointer's position decides where. The same grid and placement functions as in the edits are
 * used, so that preview and result agree. Each preview sits in its own layer over the plan and
 * leaves the plan itself alone.
 */
import { denHalfSize, wallLength } from '@/core/den/denParts';
import { placeDenItem } from '@/core/den/placement';
import type { FloorPoint } from '@/core/rooms/seatLayout';
import type { DenLayout } from '@/core/wire/den';
import { drawPiece } from '@/den/pieces/drawPiece';
import { gridPoint, type WallTool, wallEnd } from '../edits/innerWalls';
import { useDenEditor } from '../useDenEditor';
import styles from './FloorPlan.module.css';
import { Footprint } from './PlanItem';
import { PlanLayer } from './PlanLayer';
import { PlanTag } from './PlanTag';
import { wallPath } from './PlanWalls';
import { moveTo, onPlan, UNITS_PER_CM } from './planScale';

/**
 * `hover` is where the pointer is, in the metres of the room, or null when there is no such point.
 */
interface PreviewProps {
  den: DenLayout;
  hover: FloorPoint | null;
}

function Ghost({ type, den, hover }: PreviewProps & { type: string }) {
  // Without a pointer there is no place to show, even though a piece has been chosen.
  if (!hover) return null;
  const half = denHalfSize(den);
  // The same call as for a real placement at turn 0, so the ghost follows the limits and walls
  // that the press will meet. Its position moves the layer, and its turn is applied to the drawing
  // inside.
  const item = placeDenItem(type, hover.x, hover.z, 0, half, den.walls);
  return (
    <PlanLayer x={onPlan(item.x, half)} y={onPlan(item.z, half)}>
      <g className={styles.ghost} transform={`scale(${UNITS_PER_CM})`}>
        <g
          opacity=".62"
          transform={`rotate(${-90 * item.rot})`}
          dangerouslySetInnerHTML={{ __html: drawPiece(type) }}
        />
        <Footprint item={item} grow={6} />
      </g>
    </PlanLayer>
  );
}

/**
 * Unlike the ghost, this layer is not moved: the path, the dot and the label use coordinates of
 * the whole plan, as both ends of the wall matter.
 */
function WallDraft({ tool, start, den, hover }: PreviewProps & { tool: WallTool; start: FloorPoint }) {
  const half = denHalfSize(den);
  // Grid first, then straight: from 0 0, a pointer near 1 3 gives an end at 0 3. Without a pointer
  // the end equals the start, the length is 0, and just the starting dot is drawn.
  const end = hover ? wallEnd(den, tool, start, gridPoint(den, hover)) : start;
  const wall = { x1: start.x, z1: start.z, x2: end.x, z2: end.z };
  const length = wallLength(wall);
  return (
    <PlanLayer>
      <g className={styles.draft}>
        {length > 0 && <path d={wallPath(wall, half)} />}
        <circle transform={moveTo(start, half)} r="4" />
        {length > 0 && (
          <PlanTag
            x={(onPlan(start.x, half) + onPlan(end.x, half)) / 2}
            y={(onPlan(start.z, half) + onPlan(end.z, half)) / 2 - 6}
          >
            {`${length} m`}
          </PlanTag>
        )}
      </g>
    </PlanLayer>
  );
}

/** What the next press on the plan would do. */
export function PlanPreview() {
  const den = useDenEditor((state) => state.den);
  const placing = useDenEditor((state) => state.placing);
  const wallTool = useDenEditor((state) => state.wallTool);
  const wallStart = useDenEditor((state) => state.wallStart);
  const hover = useDenEditor((state) => state.hover);
  // Placing comes first, so a wall tool that is still set would not show beside a ghost.
  if (placing) return <Ghost type={placing} den={den} hover={hover} />;
  if (!wallTool) return null;
  // A start turns the preview from a corner into a wall. The start counts only with a tool, which
  // is why the tool is checked before it.
  if (wallStart) return <WallDraft tool={wallTool} start={wallStart} den={den} hover={hover} />;
  return (
    hover && (
      <PlanLayer>
        <circle className={styles.corner} transform={moveTo(gridPoint(den, hover), denHalfSize(den))} r="3" />
      </PlanLayer>
    )
  );
}
