/*
 * Paints invented trading cards on a 2D canvas. `paintGradedSlab` draws the holder and its label,
 * then has `paintTradingCard` fill the window; that one scales a fixed 100 x 140 layout to the
 * wanted size and calls `paintCardSymbol` for the picture. One index chooses the creature and also
 * yields the printed figures. Painters change the context's styles, so what they draw depends on
 * order and on the saves and restores around them.
 */
import { block, linearFade, radialFade } from '@/core/three/paint';

type Context = CanvasRenderingContext2D;
type Symbol = 'fire' | 'water' | 'grass' | 'bolt' | 'orb' | 'moon' | 'star' | 'flake';

interface Creature {
  name: string;
  light: string;
  dark: string;
  symbol: Symbol;
}

/**
 * The order counts, because the printed figures come from the index: the first card reads HP 80
 * and 004/102, the last HP 220 and 095/102. Moving an entry changes its card.
 */
export const TRADING_CARD_CREATURES: Creature[] = [
  { name: 'Emberfox', light: '#ff9a4d', dark: '#b83a1a', symbol: 'fire' },
  { name: 'Tidalume', light: '#5ec8ff', dark: '#1d5fb8', symbol: 'water' },
  { name: 'Verdantail', light: '#8be06a', dark: '#2e8a3d', symbol: 'grass' },
  { name: 'Voltspark', light: '#ffe45c', dark: '#d99a14', symbol: 'bolt' },
  { name: 'Mindrift', light: '#e49bff', dark: '#7a3bb8', symbol: 'orb' },
  { name: 'Umbraveil', light: '#8a8fb3', dark: '#2a2d4a', symbol: 'moon' },
  { name: 'Aurodrake', light: '#ffd86b', dark: '#c0561f', symbol: 'star' },
  { name: 'Frostmere', light: '#c8f1ff', dark: '#5a8fc9', symbol: 'flake' },
];

/**
 * Draws around the origin with `n` as rough half height, so the caller moves the context first.
 * The moon leaves a clip behind; call this between `save` and `restore`.
 */
export function paintCardSymbol(c: Context, symbol: Symbol, n: number): void {
  // Ten corners, 36 degrees apart and starting at the top, alternate between radius `n` and the
  // inner one. On an empty path the first `lineTo` only sets the starting point.
  const star = (inner: number) => {
    for (let i = 0; i < 10; i++) {
      const r = i % 2 ? inner * n : n;
      c.lineTo(r * Math.sin((i * Math.PI) / 5), -r * Math.cos((i * Math.PI) / 5));
    }
  };
  c.beginPath();
  if (symbol === 'fire') {
    c.moveTo(0, -n);
    c.bezierCurveTo(0.2 * n, -0.4 * n, 0.8 * n, -0.1 * n, 0.65 * n, 0.5 * n);
    c.bezierCurveTo(0.5 * n, n, -0.5 * n, n, -0.65 * n, 0.5 * n);
    c.bezierCurveTo(-0.75 * n, 0.1 * n, -0.35 * n, -0.1 * n, -0.3 * n, -0.4 * n);
    c.bezierCurveTo(-0.1 * n, -0.3 * n, 0, -0.6 * n, 0, -n);
  } else if (symbol === 'water') {
    c.moveTo(0, -n);
    c.bezierCurveTo(0.3 * n, -0.4 * n, 0.7 * n, 0, 0.7 * n, 0.35 * n);
    c.bezierCurveTo(0.7 * n, 1.2 * n, -0.7 * n, 1.2 * n, -0.7 * n, 0.35 * n);
    c.bezierCurveTo(-0.7 * n, 0, -0.3 * n, -0.4 * n, 0, -n);
  } else if (symbol === 'grass') {
    c.moveTo(-0.7 * n, 0.8 * n);
    c.bezierCurveTo(-n, -0.3 * n, 0, -n, 0.85 * n, -0.85 * n);
    c.bezierCurveTo(n, 0.1 * n, 0.3 * n, n, -0.7 * n, 0.8 * n);
  } else if (symbol === 'bolt')
    for (const [x, y] of [
      [0.2, -1],
      [-0.6, 0.1],
      [-0.05, 0.1],
      [-0.25, 1],
      [0.6, -0.15],
      [0.05, -0.15],
    ] as const)
      c.lineTo(x * n, y * n);
  else if (symbol === 'moon') {
    c.arc(0, 0, 0.9 * n, 0, 2 * Math.PI);
    // Jumps to where the next arc begins, 0.4 + 0.75 = 1.15; without it a straight line would join
    // the two circles.
    c.moveTo(1.15 * n, -0.2 * n);
    c.arc(0.4 * n, -0.2 * n, 0.75 * n, 0, 2 * Math.PI);
    c.clip('evenodd');
  } else if (symbol === 'orb') {
    c.arc(0, 0, 0.9 * n, 0, 2 * Math.PI);
    c.moveTo(0.45 * n, 0);
    c.arc(0, 0, 0.45 * n, 0, 2 * Math.PI);
  } else star(symbol === 'star' ? 0.45 : 0.3);
  if (symbol === 'moon') {
    // The second circle reaches over the first; only what both rules leave is the crescent.
    c.beginPath();
    c.arc(0, 0, 0.9 * n, 0, 2 * Math.PI);
  } else c.closePath();
  c.fillStyle = 'rgba(255,255,255,.92)';
  // The even-odd rule keeps the middle of the orb open, where its two circles overlap.
  c.fill('evenodd');
  c.strokeStyle = 'rgba(0,0,0,.3)';
  c.lineWidth = 2;
  c.stroke();
}

export function paintTradingCard(
  c: Context,
  index: number,
  x: number,
  y: number,
  w: number,
  h: number,
): void {
  // An index outside the list throws here, before the context has been changed.
  const { name, light, dark, symbol } = TRADING_CARD_CREATURES[index] as Creature;
  c.save();
  c.translate(x, y);
  c.scale(w / 100, h / 140);
  block(c, '#e9c85a', 0, 0, 100, 140, 6);
  const face = linearFade(
    c,
    [0, 4, 0, 136],
    [
      [0, light],
      [1, dark],
    ],
  );
  block(c, face, 4, 4, 92, 132, 4);
  const write = (text: string, at: [number, number], font: string, align: CanvasTextAlign) => {
    c.fillStyle = '#fffbe8';
    c.font = font;
    c.textAlign = align;
    c.fillText(text, ...at);
  };
  write(name, [8, 15], 'bold 9px sans-serif', 'left');
  write(`HP ${80 + 20 * index}`, [92, 15], 'bold 9px sans-serif', 'right');
  const art = radialFade(
    c,
    [50, 47],
    [4, 46],
    [
      [0, '#ffffff'],
      [0.45, light],
      [1, dark],
    ],
  );
  block(c, art, 9, 20, 82, 56, 3);
  c.strokeStyle = '#f6e7a1';
  c.lineWidth = 2;
  // No path is begun here, so the stroke follows the one that `block` has left and has to come
  // straight after it.
  c.stroke();
  // Without this pair the moon's clip would also cut the text bars, the number and the sheen that
  // follow.
  c.save();
  c.translate(50, 48);
  paintCardSymbol(c, symbol, 20);
  c.restore();
  for (let k = 0; k < 4; k++) block(c, 'rgba(0,0,0,.35)', 10, 84 + 9 * k, k % 2 ? 58 : 80, 3);
  write(`★ ${String(13 * index + 4).padStart(3, '0')}/102`, [8, 131], '6px sans-serif', 'left');
  const rainbow = ['#ff4d6d', '#ffd24d', '#4dff9a', '#4dc8ff', '#c24dff'];
  const sheen = linearFade(
    c,
    [4, 4, 96, 136],
    rainbow.map((colour, k) => [k / 4, colour]),
  );
  // Adding light instead of covering lets the rainbow tint everything painted so far, so it comes
  // last. The final `restore` resets mode and opacity for the next painter.
  c.globalCompositeOperation = 'lighter';
  c.globalAlpha = 0.22;
  block(c, sheen, 4, 4, 92, 132, 4);
  c.restore();
}

/** A card in its sealed holder, on 128 x 192. */
export function paintGradedSlab(c: Context, index: number): void {
  block(c, '#d7dfe6', 0, 0, 128, 192, 8);
  block(c, '#f7f7f2', 8, 8, 112, 34);
  block(c, '#d23b3b', 8, 8, 10, 34);
  c.fillStyle = '#222222';
  c.textAlign = 'left';
  c.font = 'bold 11px sans-serif';
  c.fillText('GEM MINT 10', 24, 22);
  c.font = '7px sans-serif';
  c.fillText(`${(TRADING_CARD_CREATURES[index] as Creature).name.toUpperCase()} · 1ST ED`, 24, 34);
  block(c, 'rgba(80,100,120,.25)', 10, 48, 108, 138);
  paintTradingCard(c, index, 14, 52, 100, 132);
}
