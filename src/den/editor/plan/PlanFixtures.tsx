/*
 * Draws the television and the hanging lamp of the plan. The bare drawings are centred on 0 0 and
 * know nothing of the store, so the plan and the selection layer can share them. The store-bound
 * versions put them in their place in the room and disappear while that fixture is dragged, when
 * the selection layer draws it instead.
 */
import { denHalfSize, denPendant, denTvPlacement } from '@/core/den/denParts';
import { DEFAULT_TV_COLOR } from '@/core/den/styles';
import type { TvPlacement } from '@/core/wire/den';
import { shade } from '@/den/pieces/drawings/shapes';
import { denAtRest } from '../denEditorStore';
import { useDenEditor } from '../useDenEditor';
import styles from './FloorPlan.module.css';
import { moveTo, UNITS } from './planScale';

/**
 * Metres turned into units of the plan, for a television that is not turned: 2.6 m wide and 0.3 m
 * deep.
 */
const TV = { width: 2.6 * UNITS, depth: 0.3 * UNITS };
export const LAMP_RADIUS = 0.28 * UNITS;

/**
 * Size on the plan after turning. At an odd quarter turn the long side runs from top to bottom, so
 * the two numbers swap.
 */
export const tvSize = ({ rot }: TvPlacement): [width: number, height: number] =>
  rot % 2 ? [TV.depth, TV.width] : [TV.width, TV.depth];

/**
 * The frame is a rectangle that already has its turned size, whereas the line of the screen is
 * drawn for turn 0 and then rotated. Rotating the frame too would turn it twice. The line leaves
 * 2.4 units free at both ends, hence 4.8 off its length, and lies at the front: below at turn 0,
 * on the right at turn 1.
 */
export function DrawnTv({ tv, color }: { tv: TvPlacement; color?: string | null }) {
  const [width, height] = tvSize(tv);
  // Null and undefined both lead to the default colour, and the outline is derived from whichever
  // is used.
  const frame = color ?? DEFAULT_TV_COLOR;
  return (
    <>
      <rect
        x={-width / 2}
        y={-height / 2}
        width={width}
        height={height}
        rx="1.5"
        fill={frame}
        stroke={shade(frame, -0.6)}
      />
      <path
        d={`M${2.4 - TV.width / 2} ${TV.depth / 2 - 1.6}h${TV.width - 4.8}`}
        transform={`rotate(${-90 * tv.rot})`}
        stroke="#8fd0ff"
        strokeWidth="1.4"
        opacity=".8"
      />
    </>
  );
}

/**
 * The glow and the puff are fills found by id in the page, so their names must match the
 * definitions there.
 */
export const DrawnLamp = () => (
  <>
    <circle className={styles.glow} r="50" fill="url(#piece-glow-warm)" />
    <circle r={LAMP_RADIUS} fill="#c98a2e" stroke="#7d5215" strokeWidth=".6" />
    <circle r={LAMP_RADIUS} fill="url(#piece-puff)" />
    <text className={styles.sign} fontSize="7">
      💡
    </text>
  </>
);

/** The television, except while it is dragged. */
export function PlanTv() {
  // True for the whole drag, held or dropped, so that the television is not drawn twice while the
  // selection layer still shows it.
  const isDragged = useDenEditor((state) => state.drag?.target.kind === 'tv');
  const den = useDenEditor(denAtRest);
  const tv = denTvPlacement(den);
  return (
    !isDragged && (
      <g className={styles.fixture} data-piece="tv" transform={moveTo(tv, denHalfSize(den))}>
        <title>TV: drag to another wall</title>
        <DrawnTv tv={tv} color={den.tvColor} />
      </g>
    )
  );
}

/** The hanging lamp, except while it is dragged. It hangs over the furniture. */
export function PlanLamp() {
  const isDragged = useDenEditor((state) => state.drag?.target.kind === 'lamp');
  const den = useDenEditor(denAtRest);
  // A lamp can be hidden in the Den; then nothing is drawn, and there is nothing to press either.
  const lamp = denPendant(den);
  return (
    !isDragged &&
    !lamp.hidden && (
      <g className={styles.fixture} data-piece="lamp" transform={moveTo(lamp, denHalfSize(den))}>
        <title>Hanging lamp: drag to move</title>
        <DrawnLamp />
      </g>
    )
  );
}

/** Shows where the television is also behind a fireplace. Presses go through it. */
export function TvSign() {
  const isDragged = useDenEditor((state) => state.drag?.target.kind === 'tv');
  // Reads the current Den rather than the one at rest; the sign is hidden during a drag of the
  // television anyway.
  const place = useDenEditor(({ den }) => moveTo(denTvPlacement(den), denHalfSize(den)));
  return (
    !isDragged && (
      <text className={styles.sign} transform={place} fontSize="6">
        📺
      </text>
    )
  );
}
