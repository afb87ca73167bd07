import { memo } from 'react';
import { kindOf } from '@/core/den/itemCatalog';
import type { DenItem } from '@/core/wire/den';
import { drawPiece, isRound, liesFlat } from '@/den/pieces/drawPiece';
import styles from './FloorPlan.module.css';
import { footprint, moveTo, UNITS_PER_CM } from './planScale';

/** Flat pieces on walls would otherwise be too thin to press, in centimetres. */
const MIN_PRESS_CM = 34;

/** How far the chairs of a game table stand out from it. */
const CHAIRS_CM = 51;

interface FootprintProps {
  item: DenItem;
  /** Centimetres beyond the piece on each side. */
  grow?: number;
  /** Centimetres to the east and south. */
  shift?: [x: number, y: number];
  className?: string;
  fillOpacity?: number;
}

export function Footprint({ item, grow = 0, shift: [x, y] = [0, 0], ...shape }: FootprintProps) {
  const [width, height] = footprint(item);
  if (isRound(item.type)) return <circle cx={x} cy={y} r={width / 2 + grow} {...shape} />;
  return (
    <rect
      x={x - width / 2 - grow}
      y={y - height / 2 - grow}
      width={width + 2 * grow}
      height={height + 2 * grow}
      rx={Math.max(14, 14 + grow)}
      {...shape}
    />
  );
}

/** The light comes from the upper left, however the piece is turned. */
function Shadow({ item, lift }: { item: DenItem; lift: number }) {
  if (liesFlat(item.type)) return <Footprint item={item} shift={[5 * lift, 7 * lift]} fillOpacity={0.2} />;
  const under = item.type === 'gameTable' ? CHAIRS_CM : 0;
  return (
    <>
      <Footprint item={item} shift={[5 * lift, 7 * lift]} grow={1 - under} fillOpacity={0.26} />
      <Footprint item={item} shift={[8 * lift, 12 * lift]} grow={8 - under} fillOpacity={0.13} />
    </>
  );
}

/** A piece and its shadow, in centimetres around its middle. */
export const DrawnItem = memo(function DrawnItem({ item, lift = 1 }: { item: DenItem; lift?: number }) {
  return (
    <>
      <g className={styles.shadow}>
        <Shadow item={item} lift={lift} />
      </g>
      <g
        transform={item.rot ? `rotate(${-90 * item.rot})` : undefined}
        dangerouslySetInnerHTML={{ __html: drawPiece(item.type, item) }}
      />
    </>
  );
});

interface PlanItemProps {
  item: DenItem;
  index: number;
  half: number;
}

export const PlanItem = memo(function PlanItem({ item, index, half }: PlanItemProps) {
  const kind = kindOf(item.type);
  if (!kind) return null;
  const [width, height] = footprint(item).map((side) => Math.max(side, MIN_PRESS_CM)) as [number, number];
  return (
    <g
      className={styles.piece}
      data-piece="item"
      data-index={index}
      transform={`${moveTo(item, half)} scale(${UNITS_PER_CM})`}
    >
      <title>{kind.label}</title>
      <DrawnItem item={item} />
      <rect className={styles.press} x={-width / 2} y={-height / 2} width={width} height={height} />
      <FrontDot item={item} />
    </g>
  );
});

/** Lies where the piece's front ends, in centimetres. */
export function FrontDot({ item }: { item: DenItem }) {
  const turn = (item.rot * Math.PI) / 2;
  const reach = (kindOf(item.type)?.d ?? 0) * 50;
  return <circle className={styles.front} cx={Math.sin(turn) * reach} cy={Math.cos(turn) * reach} r="11.4" />;
}
