import type { ARCADE_GAMES } from '@/core/den/itemOptions';
import { linearFade, polygon } from '@/core/three/paint';

export type ArcadeGame = keyof typeof ARCADE_GAMES;

export const ARCADE_COLOURS: Record<ArcadeGame, [primary: string, secondary: string]> = {
  galaxy: ['#3fd0ff', '#ff5fa3'],
  maze: ['#3f6bff', '#ffcf3f'],
  racer: ['#ff4f9a', '#ffb347'],
  blocks: ['#58f08c', '#9b7fd6'],
};

type Context = CanvasRenderingContext2D;

const words = (context: Context, text: string, x: number, y: number, size: number, most: number) => {
  context.font = `italic 900 ${size}px system-ui, sans-serif`;
  context.textAlign = 'center';
  context.textBaseline = 'middle';
  context.lineJoin = 'round';
  context.strokeText(text, x, y, most);
  context.fillText(text, x, y, most);
};

const upright = (context: Context, height: number, from: string, to: string) => {
  const fade = linearFade(
    context,
    [0, 0, 0, height],
    [
      [0, from],
      [1, to],
    ],
  );
  return fade;
};

/** The lit sign on top, on a 256 x 88 field. */
export function paintArcadeMarquee(context: Context, title: string, primary: string, secondary: string) {
  context.fillStyle = upright(context, 88, '#0b0820', '#3a1668');
  context.fillRect(0, 0, 256, 88);
  for (let ray = -6; ray <= 6; ray++) {
    polygon(
      context,
      `${primary}${ray % 2 ? '2a' : '14'}`,
      128,
      96,
      128 + ray * 34 - 14,
      0,
      128 + ray * 34 + 14,
      0,
    );
  }
  for (let star = 0; star < 40; star++) {
    context.fillStyle = `rgba(255,255,255,${0.25 + 0.15 * (star % 4)})`;
    context.fillRect((67 * star) % 256, (29 * star) % 88, 1.5, 1.5);
  }
  context.shadowColor = primary;
  context.strokeStyle = secondary;
  context.lineWidth = 6;
  context.fillStyle = '#ffffff';
  // Once with its glow and once without: the glow alone would drown the outline.
  for (const blur of [9, 0]) {
    context.shadowBlur = blur * context.getTransform().a;
    words(context, title.toUpperCase(), 128, 46, 31, 228);
  }
}

/** Slanting bands and the title read upwards, on a 160 x 212 field. */
export function paintArcadeSideArt(context: Context, title: string, primary: string, secondary: string) {
  context.fillStyle = '#0d0b18';
  context.fillRect(0, 0, 160, 212);
  context.fillStyle = linearFade(
    context,
    [0, 0, 160, 212],
    [
      [0, primary],
      [1, secondary],
    ],
  );
  context.globalAlpha = 0.9;
  for (let band = 0; band < 4; band++) {
    context.beginPath();
    for (const [x, y] of [
      [-40, 212],
      [10, 212],
      [120, 0],
      [70, 0],
    ] as const)
      context.lineTo(x + 46 * band - (band % 2 ? 8 : 0), y);
    context.fill();
  }
  context.globalAlpha = 1;
  context.save();
  context.translate(80, 106);
  context.rotate(-Math.PI / 2);
  context.strokeStyle = '#0d0b18';
  context.lineWidth = 6;
  context.fillStyle = '#ffffff';
  words(context, title.toUpperCase(), 0, 0, 26, 196);
  context.restore();
}

/** What lies under sticks and buttons, on a 256 x 88 field. */
export function paintArcadeControlPanel(context: Context, primary: string, secondary: string) {
  context.fillStyle = upright(context, 88, '#1d1a2e', '#100e1a');
  context.fillRect(0, 0, 256, 88);
  context.strokeStyle = primary;
  context.lineWidth = 3;
  context.beginPath();
  context.roundRect(4, 4, 248, 80, 8);
  context.stroke();
  context.fillStyle = secondary;
  context.font = 'bold 14px system-ui, sans-serif';
  context.textAlign = 'center';
  context.fillText('1P', 36, 76);
  context.fillText('2P', 150, 76);
  context.strokeStyle = 'rgba(255,255,255,.18)';
  context.lineWidth = 2;
  for (const x of [32, 146]) {
    context.beginPath();
    context.arc(x, 44, 18, 0, 7);
    context.stroke();
  }
}

const spot = (context: Context, x: number, y: number, a: number, b: number, colour: string) => {
  context.fillStyle = colour;
  context.beginPath();
  context.ellipse(x, y, a, b, 0, 0, 7);
  context.fill();
};
const bar = (
  context: Context,
  x: number,
  y: number,
  wide: number,
  high: number,
  colour: string | CanvasGradient,
) => {
  context.fillStyle = colour;
  context.fillRect(x, y, wide, high);
};
const say = (context: Context, text: string, x: number, y: number, colour = '#ffffff') => {
  context.font = 'bold 7px monospace';
  context.textAlign = 'left';
  context.textBaseline = 'alphabetic';
  context.fillStyle = colour;
  context.fillText(text, x, y);
};
const score = (value: number) => String(value % 100000).padStart(5, '0');

/** Where something that runs through the maze is after so many steps. */
function onLoop(steps: number): [x: number, y: number] {
  const at = ((steps % 380) + 380) % 380;
  if (at < 108) return [13 + at, 17];
  if (at < 174) return [121, at - 91];
  if (at < 282) return [295 - at, 83];
  return [13, 83 - ((at - 282) * 66) / 98];
}

const STACK = ['11011111', '11111011', '01111111', '11101101', '00110110'];
const BLOCKS = ['#58f08c', '#9b7fd6', '#ffcf3f', '#3fd0ff', '#ff5fa3'];

const SCREENS: Record<ArcadeGame, (context: Context, frame: number) => void> = {
  racer(context, n) {
    bar(context, 0, 0, 128, 48, upright(context, 48, '#1a0533', '#ff4f9a'));
    context.save();
    context.beginPath();
    context.rect(0, 0, 128, 48);
    context.clip();
    spot(context, 64, 46, 18, 18, '#ffb347');
    for (const y of [34, 38, 42, 46]) bar(context, 44, y, 40, 1.5, '#ff4f9a');
    context.restore();
    bar(context, 0, 48, 128, 48, '#0a0018');
    for (let line = 0; line < 6; line++)
      bar(context, 0, 48 + ((8 * line + 2 * n) % 48), 128, 1, 'rgba(255,79,154,.6)');
    context.fillStyle = '#2a2140';
    context.beginPath();
    for (const [x, y] of [
      [58, 48],
      [70, 48],
      [112, 96],
      [16, 96],
    ] as const)
      context.lineTo(x, y);
    context.fill();
    for (let dash = 0; dash < 4; dash++) {
      const near = ((12 * dash + 3 * n) % 48) / 48;
      bar(context, 63.5 - 2 * near, 48 + 48 * near, 1 + 4 * near, 2 + 6 * near, '#ffffff');
    }
    const x = 54 + 14 * Math.sin(0.12 * n);
    bar(context, x, 80, 20, 9, '#e8384f');
    bar(context, x + 3, 75, 14, 6, '#7a1a2a');
    for (const light of [1, 15]) bar(context, x + light, 86, 4, 2, '#ffcf3f');
    say(context, score(7 * n), 4, 9);
  },
  maze(context, n) {
    bar(context, 0, 0, 128, 96, '#05061a');
    context.strokeStyle = '#3f6bff';
    context.lineWidth = 3;
    for (const [x, y, wide, high] of [
      [6, 10, 116, 80],
      [20, 24, 26, 14],
      [58, 24, 12, 26],
      [82, 24, 26, 14],
      [20, 52, 26, 24],
      [58, 62, 12, 14],
      [82, 52, 26, 24],
    ] as const)
      context.strokeRect(x, y, wide, high);
    for (const y of [17, 45, 83]) for (let x = 13; x < 120; x += 7) bar(context, x, y, 2, 2, '#ffd9a0');
    const [px, py] = onLoop(2 * n);
    spot(context, px, py, 4, 4, '#58f08c');
    const [gx, gy] = onLoop(2 * n - 40);
    spot(context, gx, gy, 4, 4, '#ff5fa3');
    bar(context, gx - 4, gy, 8, 4, '#ff5fa3');
    for (const eye of [-2, 1]) bar(context, gx + eye, gy - 1, 1.5, 1.5, '#05061a');
    say(context, '1UP', 6, 7, '#ffcf3f');
  },
  blocks(context, n) {
    bar(context, 0, 0, 128, 96, '#0b0b14');
    context.strokeStyle = '#8c8ca6';
    context.lineWidth = 1;
    context.strokeRect(43, 5, 42, 86);
    for (const [k, row] of STACK.entries())
      for (const [i, cell] of [...row].entries())
        if (cell === '1') bar(context, 44 + 5 * i, 86 - 5 * k, 4, 4, BLOCKS[(k + i) % 5] as string);
    const row = Math.floor(n / 2) % 12;
    for (const [x, y] of [
      [3, 0],
      [4, 0],
      [5, 0],
      [4, 1],
    ] as const)
      bar(context, 44 + 5 * x, 6 + 5 * (row + y), 4, 4, '#ff5fa3');
    say(context, 'NEXT', 96, 14);
    for (let x = 0; x < 4; x++) bar(context, 96 + 5 * x, 20, 4, 4, '#3fd0ff');
    say(context, 'LINES', 4, 14);
    say(context, String(12 + (Math.floor(n / 40) % 80)), 4, 24, '#58f08c');
  },
  galaxy(context, n) {
    bar(context, 0, 0, 128, 96, '#03040a');
    for (let star = 0; star < 34; star++)
      bar(
        context,
        (37 * star) % 128,
        (53 * star + n * (1 + (star % 3))) % 96,
        1,
        1,
        star % 3 ? '#5a6a8a' : '#ffffff',
      );
    for (const [k, colour] of ['#ff5fa3', '#ffcf3f', '#58f08c'].entries())
      for (let a = 0; a < 6; a++) {
        const [x, y] = [22 + 15 * a + 12 * Math.sin(0.1 * n), 16 + 11 * k];
        spot(context, x, y, 5, 3, colour);
        bar(context, x - 5 + (n % 2), y + 2, 2, 2, colour);
        bar(context, x + 3 - (n % 2), y + 2, 2, 2, colour);
        for (const eye of [-2, 1]) bar(context, x + eye, y - 1, 1.5, 1.5, '#03040a');
      }
    const ship = 64 + 40 * Math.sin(0.07 * n);
    polygon(context, '#3fd0ff', ship, 80, ship - 6, 89, ship + 6, 89);
    bar(context, ship - 0.5, 74 - ((6 * n) % 60), 1.5, 4, '#ffffff');
    say(context, `SCORE ${score(10 * n)}`, 4, 8);
  },
};

/** One frame of a game, on a 128 x 96 field. */
export function paintArcadeScreen(context: Context, game: ArcadeGame, frame: number) {
  SCREENS[game](context, frame);
}
