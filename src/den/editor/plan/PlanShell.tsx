/*
 * Draws the fixed backdrop of the plan as SVG, reading the layout from the editor store and
 * converting metres to plan units. Everything hangs on one half size: it places each window
 * through windowFrame, and planSide turns it into the side of the square room. Each window is used
 * twice, first as a patch of light clipped to the floor and later as Glass, which sticks out past
 * the room's edge and so stays outside the clip. The clip path defined here is also used by
 * PlanWalls, so both must be in the same page.
 */
import { useShallow } from 'zustand/react/shallow';
import { denHalfSize, denWindows, type PlacedWindow } from '@/core/den/denParts';
import { DEN_MOODS, type DenMood } from '@/core/den/styles';
import { windowToRoom } from '@/core/den/walls';
import { cx } from '@/core/ui/cx';
import { shade } from '@/den/pieces/drawings/shapes';
import { drawFloor } from '@/den/pieces/floors';
import { useDenEditor } from '../useDenEditor';
import styles from './FloorPlan.module.css';
import { moveTo, planSide, UNITS, UNITS_PER_CM } from './planScale';

/**
 * Degrees for SVG rotate, which turns clockwise, chosen so that down in the window's frame points
 * out of the room. For E, -90 carries the point 0 1 to 1 0, which is right on the plan.
 */
const WALL_TURNS = { S: 0, N: 180, E: -90, W: 90 } as const;

/**
 * A mood without an entry in DEN_MOODS falls back to warm, so sky and fill can be read without a
 * check.
 */
const moodOf = (mood: string): DenMood => DEN_MOODS[mood as keyof typeof DEN_MOODS] ?? DEN_MOODS.warm;

/** Draws in the window's own frame: the outside is below, the room above. */
const windowFrame = (window: PlacedWindow, half: number) =>
  `${moveTo(windowToRoom(window.wall, window.x, half), half)} rotate(${WALL_TURNS[window.wall]})`;

/**
 * Takes its width in plan units, centred on 0, so the caller's transform can put the window's
 * middle on the wall line. The frame reaches 8 units outward (positive y) and the strip with the
 * glass class 5 units into the room.
 */
function Glass({ width }: { width: number }) {
  return (
    <>
      <rect x={-width / 2} width={width} height="8" fill="#f6ead2" />
      <rect x={1 - width / 2} y="3" width={width - 2} height="3" rx="1" fill="#bfe3ea" />
      <rect className={styles.glass} x={-width / 2} y="-5" width={width} height="5" rx="1" />
      <path d="M0-5v5" stroke="#f6ead2" />
    </>
  );
}

/** The empty room: floor, outer walls, windows and the light that falls through them. */
export function PlanShell() {
  // A position in the denWindows list below, compared with the map index, so the order of that
  // list matters.
  const selectedWindow = useDenEditor((state) => state.selectedWindow);
  // The selector builds a new object on each call, so useShallow compares the fields instead;
  // without it any store change would look like a change of the room.
  const den = useDenEditor(
    useShallow(({ den: { size, wall, floor, floorStyle, mood, windows } }) => ({
      size,
      wall,
      floor,
      floorStyle,
      mood,
      windows,
    })),
  );
  // In metres, while side is in plan units: a half of 6 gives a side of 2 * 6 * 22 = 264.
  const half = denHalfSize(den);
  const side = planSide(den);
  // A higher fill strengthens the daylight and thins the darkness. With fill 1 the light starts at
  // 0.42 and the dark goes from 0 in the middle to 0.38 at the rim; with 0.5 these are 0.21, 0.175
  // and 0.54.
  const { sky, fill } = moodOf(den.mood);
  const windows = denWindows(den);
  // Later shapes cover earlier ones, so the order runs shadow, outer wall, floor, grid, evening,
  // daylight, inner edge shadow, glass. A floor tile is 200 cm, or 44 units, and a grid cell 11
  // units, half a metre. The light leans sideways as it enters: a 2 m window spans -22 to 22 at
  // the wall and -26 to 48 at 74 units in.
  return (
    <>
      <defs>
        <pattern
          id="den-floor"
          width="200"
          height="200"
          patternUnits="userSpaceOnUse"
          patternTransform={`scale(${UNITS_PER_CM})`}
          dangerouslySetInnerHTML={{ __html: drawFloor(den.floorStyle ?? 'planks', den.floor) }}
        />
        <pattern id="den-grid" width={UNITS / 2} height={UNITS / 2} patternUnits="userSpaceOnUse">
          <path d={`M${UNITS / 2} 0H0v${UNITS / 2}`} fill="none" stroke="#fff2dc" strokeWidth=".35" />
        </pattern>
        <linearGradient id="den-daylight" x2="0" y1="1" y2="0">
          <stop stopColor={shade(sky, 0.45)} stopOpacity={0.42 * fill} />
          <stop offset="1" stopColor={shade(sky, 0.45)} stopOpacity="0" />
        </linearGradient>
        <radialGradient id="den-evening">
          <stop offset=".3" stopColor="#1a0c14" stopOpacity={0.35 * (1 - Math.min(1, fill))} />
          <stop offset="1" stopColor="#1a0c14" stopOpacity={0.7 - 0.32 * fill} />
        </radialGradient>
        <clipPath id="den-inside">
          <rect width={side} height={side} />
        </clipPath>
      </defs>
      <g fill="#1a0c08" opacity=".16">
        <rect x="-7" y="-4" width={side + 14} height={side + 15} rx="6" />
        <rect x="-9" y="-5" width={side + 18} height={side + 19} rx="9" />
      </g>
      <rect x="-8" y="-8" width={side + 16} height={side + 16} rx="5" fill={den.wall} />
      <rect
        x="-7.3"
        y="-7.3"
        width={side + 14.6}
        height={side + 14.6}
        rx="4.5"
        fill="none"
        stroke={shade(den.wall, 0.22)}
        strokeWidth="1.2"
      />
      <rect x="-1.6" y="-1.6" width={side + 3.2} height={side + 3.2} fill="#f3e7d0" />
      <rect width={side} height={side} fill="url(#den-floor)" />
      <g clipPath="url(#den-inside)">
        <rect className={styles.grid} width={side} height={side} fill="url(#den-grid)" />
        <rect
          x={-side * 0.2}
          y={-side * 0.2}
          width={side * 1.4}
          height={side * 1.4}
          fill="url(#den-evening)"
        />
        {windows.map((window) => (
          <path
            key={`${window.wall}${window.x}`}
            transform={windowFrame(window, half)}
            d={`M${(-window.w * UNITS) / 2} 0h${window.w * UNITS}l26-74h${-window.w * UNITS - 30}z`}
            fill="url(#den-daylight)"
          />
        ))}
        {[9, 4].map((width) => (
          <path
            key={width}
            d={`M0 ${side}V0h${side}`}
            fill="none"
            stroke="#1a0c08"
            strokeWidth={width}
            opacity=".2"
          />
        ))}
      </g>
      {windows.map((window, index) => (
        <g
          key={`${window.wall}${window.x}`}
          className={cx(index === selectedWindow && styles.chosen)}
          transform={windowFrame(window, half)}
        >
          <Glass width={window.w * UNITS} />
        </g>
      ))}
    </>
  );
}
