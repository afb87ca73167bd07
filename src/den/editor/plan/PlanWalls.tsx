/*
 * Draws the inner walls and doorways over the floor and marks each one so that it can be pressed.
 * Every wall becomes one SVG path string, which is reused for its visible strokes and for a wider
 * press stroke on top. The group's data attributes are what usePlanPointer reads to turn a press
 * into a selection, so their names must agree with it.
 */
import { useShallow } from 'zustand/react/shallow';
import { denHalfSize, isDoorWall, wallLength } from '@/core/den/denParts';
import { DOOR_COLORS } from '@/core/den/styles';
import { standingWalls } from '@/core/den/walls';
import type { DenWall } from '@/core/wire/den';
import { shade } from '@/den/pieces/drawings/shapes';
import { useDenEditor } from '../useDenEditor';
import styles from './FloorPlan.module.css';
import { onPlan } from './planScale';

/**
 * The shift is added after conversion, so it is in plan units, not metres. With half 6, a wall
 * from -1 0 to 1 0 gives M110 132L154 132, and with SHADOW it moves to 111.8 134.6 and 155.8
 * 134.6.
 */
export const wallPath = ({ x1, z1, x2, z2 }: DenWall, half: number, [x, y] = [0, 0]): string =>
  `M${onPlan(x1, half) + x} ${onPlan(z1, half) + y}L${onPlan(x2, half) + x} ${onPlan(z2, half) + y}`;

/** Where the shadow of a wall falls. */
const SHADOW: [x: number, y: number] = [1.8, 2.6];

/**
 * The dashes let the stripe beneath show through, which sets a way through apart from a solid
 * wall. A door line is added just for walls that isDoorWall accepts, and an own doorColor wins
 * over the colour of the style.
 */
function Doorway({ wall, path }: { wall: DenWall; path: string }) {
  return (
    <>
      <path d={path} stroke="#c9986a" strokeWidth="5.2" strokeOpacity=".75" />
      <path
        d={path}
        stroke={wall.color ?? '#fff2dc'}
        strokeWidth="6"
        strokeDasharray="5 4"
        strokeOpacity=".8"
      />
      {isDoorWall(wall) && (
        <path d={path} stroke={wall.doorColor ?? DOOR_COLORS[wall.style ?? '']} strokeWidth="2.6" />
      )}
    </>
  );
}

/**
 * Square caps run half a stroke past each end, so walls that meet at a corner leave no notch. The
 * thin highlight goes back to butt caps to stay within the wall's ends.
 */
function SolidWall({ color, path, shadow }: { color: string; path: string; shadow: string }) {
  return (
    <g strokeLinecap="square">
      <path d={shadow} stroke="#1a0c08" strokeWidth="6.5" strokeOpacity=".28" />
      <path d={path} stroke={shade(color, 0.12)} strokeWidth="6" />
      <path d={path} stroke={shade(color, 0.4)} strokeWidth="1.2" strokeOpacity=".7" strokeLinecap="butt" />
    </g>
  );
}

/** The walls inside the room, and the ways through. */
export function PlanWalls() {
  // Walls without a colour of their own take the room's wall colour, which is why it is selected
  // too.
  const den = useDenEditor(useShallow(({ den: { size, wall, walls } }) => ({ size, wall, walls })));
  const half = denHalfSize(den);
  return (
    <g clipPath="url(#den-inside)">
      {standingWalls(den.walls).map(({ wall, index }, part) => {
        // The index that standingWalls gives goes into data-index for the selection, while the
        // React key is the place in the drawn list; the two need not be the same number.
        const path = wallPath(wall, half);
        return (
          <g key={part} className={styles.wall} data-piece="wall" data-index={index}>
            <title>{`${wall.door ? 'Doorway' : 'Wall'} · ${wallLength(wall)} m`}</title>
            {wall.door ? (
              <Doorway wall={wall} path={path} />
            ) : (
              <SolidWall color={wall.color ?? den.wall} path={path} shadow={wallPath(wall, half, SHADOW)} />
            )}
            <path className={styles.press} d={path} strokeWidth="16" />
          </g>
        );
      })}
    </g>
  );
}
