import { clamp } from '@/core/den/walls';
import { useDenEditor } from '../useDenEditor';
import styles from './FloorPlan.module.css';
import { planSide } from './planScale';

/** Larger rooms are drawn smaller than this one, but their words are not. */
const USUAL_SIDE = 264;
const CHARACTER = 3.1;

interface PlanTagProps {
  /** The middle of the words' foot. */
  x: number;
  y: number;
  /** Where the plan's left edge and top are. */
  left?: number;
  top?: number;
  children: string;
}

/** Words that stay on the plan. */
export function PlanTag({ x, y, left = 0, top = 0, children }: PlanTagProps) {
  const side = useDenEditor((state) => planSide(state.den));
  const scale = side / USUAL_SIDE;
  const half = (children.length * CHARACTER) / 2 + 5;
  const inside = clamp(x, left + half * scale, left + side - half * scale);
  return (
    <g
      className={styles.tag}
      transform={`translate(${inside} ${Math.max(top + 11 * scale, y)}) scale(${scale})`}
    >
      <rect x={-half} y="-11" width={2 * half} height="11" rx="5.5" />
      <text y="-5.5">{children}</text>
    </g>
  );
}
