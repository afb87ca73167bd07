import { canvasOf, radialFade, type Stops } from '@/core/three/paint';

export const WIDTH = 1024;
export const HEIGHT = 768;

type Context = CanvasRenderingContext2D;
type Range = readonly [from: number, to: number];
/** Red, green and blue, as `rgb()` takes them. */
type Rgb = string;
export type Brush = ReturnType<typeof createBrush>;

/** Every painting comes out the same each time: the state starts anew with it. */
function paintersRandom(): () => number {
  let state = 11;
  return () => {
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
}

export function ellipse(
  context: Context,
  colour: string,
  x: number,
  y: number,
  radiusX: number,
  radiusY: number,
) {
  context.fillStyle = colour;
  context.beginPath();
  context.ellipse(x, y, radiusX, radiusY, 0, 0, Math.PI * 2);
  context.fill();
}

/** What all paintings are made with. */
export function createBrush(context: Context) {
  const random = paintersRandom();
  const within = ([from, to]: Range) => from + random() * (to - from);

  /** Fades to the same colour without any, since the way to a clear black would show a grey rim. */
  function glow(x: number, y: number, radius: number, rgb: Rgb, alpha = 1) {
    context.fillStyle = radialFade(
      context,
      [x, y],
      [0, radius],
      [
        [0, `rgba(${rgb},${alpha})`],
        [1, `rgba(${rgb},0)`],
      ],
    );
    context.fillRect(x - radius, y - radius, radius * 2, radius * 2);
  }

  function gradient(stops: Stops, top = 0, bottom = HEIGHT) {
    const fill = context.createLinearGradient(0, top, 0, bottom);
    for (const [at, colour] of stops) fill.addColorStop(at, colour);
    context.fillStyle = fill;
    context.fillRect(0, top, WIDTH, bottom - top);
  }

  return {
    context,
    random,
    within,
    glow,
    gradient,
    floor(upper: string, lower: string, start: number) {
      gradient(
        [
          [0, upper],
          [1, lower],
        ],
        start * HEIGHT,
      );
    },
    /** Soft spots of light that add up. */
    sparkles(
      count: number,
      colours: readonly Rgb[],
      strength: number,
      y: Range,
      radius: Range,
      alpha: Range,
    ) {
      context.save();
      context.globalCompositeOperation = 'lighter';
      for (let i = 0; i < count; i++) {
        const size = within(radius);
        const at = [within([0, WIDTH]), within(y)] as const;
        const colour = colours[Math.floor(random() * colours.length)] ?? '255,255,255';
        glow(...at, size, colour, strength * within(alpha));
      }
      context.restore();
    },
    /** As if it stood out of focus behind the figure. Blurred in one go: one by one, shelves full of books take seconds. */
    blurred(pixels: number, draw: (layer: Context) => void) {
      const layer = canvasOf(WIDTH, HEIGHT, draw);
      context.save();
      context.filter = `blur(${pixels}px)`;
      context.drawImage(layer, 0, 0);
      context.restore();
    },
  };
}
