/*
 * Draws each table game as a small SVG picture. The pictures are built once, when the module
 * loads, and the icon just looks up the one for its game. They share one coordinate space, 26 wide
 * and 24 high, so a new picture has to fit in that.
 */
import type { ReactNode } from 'react';
import type { TableGameId } from '@/core/wire/lounge';
import styles from './TableGameIcon.module.css';

interface TileGlyphProps {
  x: number;
  width: number;
  children: number;
}

/** A small numbered tile. */
function TileGlyph({ x, width, children }: TileGlyphProps) {
  // The figure is placed at the middle of the tile: x 14 and width 11 put it at 19.5.
  return (
    <>
      <rect x={x} y={4.5} width={width} height={15} rx={1.8} fill="#f1e6cf" stroke="#9d8a68" />
      <text className={styles.figure} x={x + width / 2} y={15.2}>
        {children}
      </text>
    </>
  );
}

/**
 * Height, top colour and side colour of each disc, from the lowest up. SVG paints later shapes
 * over earlier ones, so the order makes the upper discs cover the lower.
 */
const STACK = [
  [17, '#7a2320', '#4f1715'],
  [12, '#b5382f', '#76241f'],
  [7, '#e0604c', '#923e31'],
] as const;

/**
 * Column and row of each square on a 4 by 4 board: square 6 becomes [2, 1]. Their sum, 3, is odd,
 * which gives it the darker fill.
 */
const SQUARES = Array.from({ length: 16 }, (_, square) => [square % 4, Math.floor(square / 4)] as const);

/**
 * The Record type demands a picture for each game id. Places are worked out to fit the width: the
 * three tiles of okey101 start at 0.5, 9.2 and 17.9, and the last ends at 25.5, just inside 26.
 */
const PICTURES: Record<TableGameId, ReactNode> = {
  okey: (
    <>
      <TileGlyph x={1} width={11}>
        {7}
      </TileGlyph>
      <TileGlyph x={14} width={11}>
        {8}
      </TileGlyph>
    </>
  ),
  okey101: [1, 0, 1].map((figure, place) => (
    <TileGlyph key={place} x={place * 8.7 + 0.5} width={7.6}>
      {figure}
    </TileGlyph>
  )),
  chess: (
    <g transform="translate(1 0)" fill="#f1e6cf" stroke="#6b5138" strokeWidth={0.8}>
      <path d="M7.8 18c-.2-3 1.5-5 3.7-7-1.8.6-3 2-4.7 2-1.3 0-2.2-1-1.9-2.3.2-1 1.4-1.7 2-2.9.9-1.5 1.1-3 2.7-4.1l.2-2 2.1 1.4c4.1.3 6.6 3.7 6.6 8.3 0 2.5-.6 4.5-.8 6.6z" />
      <path d="M5 21.6v-1.7c0-1 .8-1.9 1.9-1.9h10.2c1.1 0 1.9.9 1.9 1.9v1.7z" />
    </g>
  ),
  'turkish-draughts': STACK.map(([y, top, side]) => (
    <g key={y}>
      <ellipse cx={13} cy={y + 1.4} rx={9.5} ry={4.2} fill={side} />
      <ellipse cx={13} cy={y} rx={9.5} ry={4.2} fill={top} />
    </g>
  )),
  draughts: (
    <g transform="translate(13 12) rotate(45)">
      {SQUARES.map(([column, row]) => (
        <rect
          key={column * 4 + row}
          x={column * 4 - 8}
          y={row * 4 - 8}
          width={4}
          height={4}
          fill={(column + row) % 2 ? '#a8784c' : '#f1e6cf'}
        />
      ))}
    </g>
  ),
  backgammon: (
    <>
      <rect x={1} y={2} width={24} height={20} rx={2} fill="#6b4429" />
      <path d="M3 4h5l-2.5 9zM8 4h5l-2.5 9z" fill="#d9c296" />
      <path d="M13 20h5l-2.5-9zM18 20h5l-2.5-9z" fill="#a63a2b" />
      <circle cx={7} cy={18} r={2.6} fill="#f6ecd8" />
      <circle cx={20} cy={6} r={2.6} fill="#1e1410" />
    </>
  ),
};

/** A game as a small picture, which grows with the text around it. */
export function TableGameIcon({ game }: { game: TableGameId }) {
  return (
    <svg className={styles.icon} viewBox="0 0 26 24" width={26} height={24} aria-hidden="true">
      {PICTURES[game]}
    </svg>
  );
}
