import { clamp } from '@/core/numbers';
import { useDenEditor } from '../useDenEditor';
import styles from './FloorPlan.module.css';
import { planSide } from './planScale';

/** Larger rooms are drawn smaller than this one, but their words are not. */
const USUAL_SIDE = 264;
const CHARACTER = 3.1;
const HEIGHT = 11;

interface PlanTagProps {
  /** The middle of the words' foot. */
  x: number;
  y: number;
  /** Where their head is instead when there is no room above; they would hide what they name. */
  below?: number;
  /** Where the plan's left edge and top are. */
  left?: number;
  top?: number;
  children: string;
}

/** Words that stay on the plan. */
export function PlanTag({ x, y, below, left = 0, top = 0, children }: PlanTagProps) {
  const side = useDenEditor((state) => planSide(state.den));
  const scale = side / USUAL_SIDE;
  const half = (children.length * CHARACTER) / 2 + 5;
  const inside = clamp(x, left + half * scale, left + side - half * scale);
  const height = HEIGHT * scale;
  const highest = top + height;
  const foot = y < highest ? (below ?? top) + height : y;
  return (
    <g className={styles.tag} transform={`translate(${inside} ${foot}) scale(${scale})`}>
      <rect x={-half} y={-HEIGHT} width={2 * half} height={HEIGHT} rx={HEIGHT / 2} />
      <text y={-HEIGHT / 2}>{children}</text>
    </g>
  );
}
