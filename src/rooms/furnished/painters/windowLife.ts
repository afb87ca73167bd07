/*
 * Paints the moving parts of a window view onto a 2D canvas: clouds, small life that differs by
 * view, the glow of a low sun, and weather. Positions are worked out afresh from a particle's
 * starting values and the time, so nothing is stored between frames and a moment can be drawn
 * without the one before it. The particles are read and left unchanged. None of the painters
 * clears the canvas, so the caller must lay down a fresh background before calling them, or
 * see-through layers pile up.
 */
import type { DEN_WEATHER } from '@/core/den/styles';
import { linearFade, radialFade } from '@/core/three/paint';
import { type DenView, FLOWERS } from './windowLands';

export type DenWeather = keyof typeof DEN_WEATHER;

/**
 * A starting state, not a current one: painters add time to x and y and wrap the result back into
 * the canvas.
 */
export interface Particle {
  x: number;
  y: number;
  /** Size and speed. */
  s: number;
  /** Where in its own swing it starts. */
  p: number;
}

/**
 * The fixed heights and spans below, such as the rain rings at 200, are written for this size and
 * have to change with it.
 */
export const OVERLAY = { width: 512, height: 210 } as const;
const { width: WIDE, height: HIGH } = OVERLAY;
/**
 * The remainder operator keeps the sign of its left side, so a leftward mover would vanish below
 * zero. Adding the size first mends that: wrap(-30, 512) gives 482.
 */
const wrap = (value: number, size: number) => ((value % size) + size) % size;

const disc = (context: CanvasRenderingContext2D, x: number, y: number, a: number, b = a, turn = 0) => {
  context.beginPath();
  context.ellipse(x, y, a, b, turn, 0, Math.PI * 2);
  context.fill();
};

/** Slanting streaks that keep falling over the whole width, however long the room stays open. */
function streaks(
  context: CanvasRenderingContext2D,
  particles: Particle[],
  time: number,
  {
    fall,
    drift,
    lean,
    long,
    colour,
  }: Record<'fall' | 'drift' | 'lean' | 'long', number> & { colour: string },
) {
  context.strokeStyle = colour;
  context.lineWidth = 0.7;
  context.beginPath();
  for (const { x, y, s } of particles)
    for (const n of [0, 1, 2]) {
      // Each particle yields three streaks, about a third of the width apart: one starting at x 10
      // also falls at 183 and 356.
      const px = wrap(x + 173 * n - drift * time * s, WIDE);
      const py = wrap(y + 71 * n + fall * time * s, HIGH);
      context.moveTo(px, py);
      context.lineTo(px - lean, py + long);
    }
  // A single stroke for the whole path keeps the see-through colour even where streaks cross.
  context.stroke();
}

type Life = (context: CanvasRenderingContext2D, particles: Particle[], time: number, night: boolean) => void;

const LIFE: Record<DenView, Life> = {
  city(context, particles, time) {
    for (const { x, y, s, p } of particles.slice(0, 40)) {
      // With a positive s, a window is lit for about 44% of its swing, the stretch where the sine
      // is above 0.2.
      if (Math.sin(1.3 * time * s + p) <= 0.2) continue;
      context.fillStyle = p > 3 ? 'rgba(255,214,130,.9)' : 'rgba(160,210,255,.85)';
      // Whole pixels keep the tiny windows sharp. Halving y squeezes the particles into rows 95 to
      // 199.
      context.fillRect(Math.floor(x), 95 + Math.floor(y / 2), 2, 3);
    }
    for (let car = 0; car < 6; car++) {
      const right = car % 2 === 1;
      context.fillStyle = right ? 'rgba(255,240,200,.95)' : 'rgba(255,90,80,.9)';
      // Odd cars drive right and even ones left, in separate lanes. The leftward ones go negative,
      // which wrap has to handle.
      context.fillRect(wrap(97 * car + (right ? 30 : -30) * time, WIDE), right ? 199 : 202, 4, 1.5);
    }
  },
  rain(context, particles, time) {
    const colour = 'rgba(210,225,245,.45)';
    streaks(context, particles, time, { fall: 160, drift: 20, lean: 2, long: 9, colour });
    for (let ring = 0; ring < 6; ring++) {
      // A ring grows for 1.25 seconds and starts again, and 0.37 staggers the six. Ring 0 at 0.5
      // seconds has grown 0.4, so it is 6 wide in radius with an alpha of 0.21.
      const grown = (0.8 * time + 0.37 * ring) % 1;
      context.strokeStyle = `rgba(210,225,245,${0.35 * (1 - grown)})`;
      context.beginPath();
      const reach = 2 + 10 * grown;
      context.ellipse(((89 * ring) % WIDE) + 20, 200, reach, 0.3 * reach, 0, 0, Math.PI * 2);
      context.stroke();
    }
  },
  forest(context, particles, time, night) {
    if (night)
      for (const { x, y, s, p } of particles.slice(0, 30)) {
        // The negative half of the sine is cut to 0, so a firefly rests at an alpha of 0.4 and
        // swells to 1 without going out.
        context.fillStyle = `rgba(220,255,140,${0.4 + 0.6 * Math.max(0, Math.sin(2 * time * s + p))})`;
        disc(
          context,
          wrap(x + 12 * Math.sin(0.5 * time + p) + 2 * time * s, WIDE),
          120 + (y % 80) + 6 * Math.cos(time + p),
          0.9,
        );
      }
    else
      for (const { x, y, s, p } of particles.slice(0, 16)) {
        context.fillStyle = p > 3 ? '#c8743a' : '#d9a23f';
        // Sway can push x below zero, hence wrap for it later. The height only grows with time, so
        // a plain remainder is enough there.
        const [px, py] = [x + 12 * Math.sin(0.5 * time + p) + 14 * time * s, y + 12 * time * s];
        disc(context, wrap(px, WIDE), py % HIGH, 1.9, 0.9, time * s + p);
      }
  },
  sea(context, particles, time, night) {
    context.lineWidth = 1;
    for (const { x, y, s, p } of particles.slice(0, 45)) {
      const glint = Math.sin(2 * time * s + p);
      // Skipping weak glints makes the dashes come and go, and keeps negative alphas out of the
      // colour strings.
      if (glint < 0.3) continue;
      context.strokeStyle = night ? `rgba(230,235,255,${0.7 * glint})` : `rgba(255,250,225,${0.8 * glint})`;
      const [px, py] = [wrap(x + 4 * time, WIDE), 128 + (y % 70)];
      context.beginPath();
      context.moveTo(px, py);
      context.lineTo(px + 4 + 5 * s, py);
      context.stroke();
    }
    // Runs from -20 to 532, so the hull, 9 to either side, is wholly outside the canvas when it
    // jumps back. One crossing takes 92 seconds.
    const mast = ((6 * time) % 552) - 20;
    context.fillStyle = night ? '#1b2033' : '#5b4636';
    context.beginPath();
    // On an empty path the first lineTo merely sets the starting point, and fill closes the hull.
    for (const [dx, y] of [
      [-9, 124],
      [9, 124],
      [6, 128],
      [-6, 128],
    ] as const)
      context.lineTo(mast + dx, y);
    context.fill();
    context.fillStyle = night ? '#d8d8e8' : '#f6f1e6';
    context.beginPath();
    context.moveTo(mast, 108);
    context.quadraticCurveTo(mast + 6, 115, mast + 8, 123);
    context.lineTo(mast, 123);
    context.fill();
  },
  garden(context, particles, time, night) {
    // By moonlight petals are only a shimmer.
    context.globalAlpha = night ? 0.3 : 1;
    for (const [n, { x, y, s, p }] of particles.slice(0, 22).entries()) {
      context.fillStyle = FLOWERS[n % 4] as string;
      const px = wrap(x + 10 * time * s, WIDE);
      // The first six particles become fluttering pairs of wings, the others tumbling petals.
      if (n >= 6) {
        disc(context, px, (y + 10 * time * s) % HIGH, 1.4, 0.8, time + p);
        continue;
      }
      // The wings narrow and widen between 0.3 and 1.9, while their height stays the same.
      const open = Math.abs(Math.sin(9 * time + p));
      const py = 120 + 14 * Math.sin(1.4 * time + p) + (y % 40);
      for (const side of [-1.3, 1.3]) disc(context, px + side, py, 1.6 * open + 0.3, 1.5);
    }
    // The context outlives this call, so a lowered alpha would dim whatever is drawn next.
    context.globalAlpha = 1;
  },
};

/** Clouds that drift, and what else moves in the view. */
export function drawWindowLife(
  context: CanvasRenderingContext2D,
  view: DenView,
  particles: Particle[],
  time: number,
  night: boolean,
) {
  for (let cloud = 0; cloud < 4; cloud++) {
    // The 672 span is the canvas plus 80 on either side, enough to hide a whole cloud when it
    // jumps back. Later clouds are lower and faster, from 4 to 7 pixels a second.
    const x = ((150 * cloud + time * (4 + cloud)) % 672) - 80;
    const y = 18 + 13 * cloud;
    // One path for all four discs: where they overlap, a see-through cloud would show its parts.
    context.fillStyle = night ? 'rgba(180,190,230,.08)' : 'rgba(255,255,255,.3)';
    context.beginPath();
    for (const [dx, size] of [
      [0, 18],
      [16, 22],
      [34, 16],
      [-16, 13],
    ] as const) {
      // Starts a separate outline, since ellipse would otherwise draw a line from the previous
      // disc.
      context.moveTo(x + dx + 0.9 * size, y);
      context.ellipse(x + dx, y - 0.12 * size, 0.9 * size, 0.5 * size, 0, 0, Math.PI * 2);
    }
    context.fill();
  }
  // A view without an entry at run time gets the garden.
  (LIFE[view] ?? LIFE.garden)(context, particles, time, night);
}

/** How far the sun is in rising or setting, by the hour with its minutes as a fraction. */
export function sunGlowAt(hour: number) {
  // Peaks at 6.6 and reaches zero 1.1 hours to either side: at 6.05 the amount is 0.5. Sunset does
  // the same around 18.5 with 1.3 hours.
  const rise = Math.max(0, 1 - Math.abs(hour - 6.6) / 1.1);
  const set = Math.max(0, 1 - Math.abs(hour - 18.5) / 1.3);
  return set >= rise ? { amount: set, rising: false } : { amount: rise, rising: true };
}

export function drawDayGlow(context: CanvasRenderingContext2D, hour: number) {
  const { amount, rising } = sunGlowAt(hour);
  if (amount <= 0) return;
  const tone = rising ? '255,170,140' : '255,140,60';
  context.fillStyle = linearFade(
    context,
    [0, 40.2, 0, 140.2],
    [
      [0, `rgba(${tone},0)`],
      [1, `rgba(${tone},${0.5 * amount})`],
    ],
  );
  context.fillRect(0, 40.2, WIDE, 100);
  const [x, y] = [317.44, 130.2];
  context.fillStyle = radialFade(
    context,
    [x, y],
    [0, 46],
    [
      [0, `rgba(255,235,190,${0.95 * amount})`],
      [0.35, `rgba(255,190,110,${0.55 * amount})`],
      [1, 'rgba(255,150,80,0)'],
    ],
  );
  // The last stop has an alpha of 0, so the edges of this square do not show.
  context.fillRect(x - 46, y - 46, 92, 92);
}

export function drawWindowWeather(
  context: CanvasRenderingContext2D,
  weather: DenWeather,
  particles: Particle[],
  time: number,
) {
  if (weather === 'clear') return;
  if (weather === 'snow') {
    context.fillStyle = 'rgba(255,255,255,.9)';
    // Three flakes for each particle, smaller the farther away they fall.
    for (const { x, y, s, p } of particles)
      for (const [n, size] of [0.9, 0.65, 0.45].entries())
        disc(
          context,
          wrap(x + 173 * n + 14 * Math.sin(0.8 * time + p + n), WIDE),
          (y + 71 * n + 24 * time * s * size) % HIGH,
          (0.6 + 1.1 * s) * size,
        );
    return;
  }
  const storm = weather === 'storm';
  // Weather other than clear and snow comes here. The veil darkens what is already painted, so the
  // scene must be drawn first.
  context.fillStyle = storm ? 'rgba(20,28,45,.28)' : 'rgba(70,85,110,.14)';
  context.fillRect(0, 0, WIDE, HIGH);
  const colour = 'rgba(205,222,245,.55)';
  streaks(context, particles, time, { fall: storm ? 230 : 170, drift: 26, lean: 3, long: 11, colour });
  // One soft stroke of lightning every nine seconds: far below what can harm anybody.
  const since = time % 9;
  if (!storm || since >= 0.35) return;
  // The sine rises and falls once within 0.35 seconds, held down to 0.3 of itself in the middle.
  // At 0.1 seconds the final alpha is about 0.39, at 0.175 it is 0.15.
  const level = Math.max(0, Math.sin((Math.PI * since) / 0.35)) * (since >= 0.12 && since <= 0.2 ? 0.3 : 1);
  context.fillStyle = `rgba(235,240,255,${0.5 * level})`;
  context.fillRect(0, 0, WIDE, HIGH);
}
