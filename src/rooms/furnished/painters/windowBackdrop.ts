/*
 * Paints the still picture behind a window from far to near: sky, stars, sun or moon, clouds, then
 * the land. The settings are gathered once in a Sight, which goes to the helpers and to the chosen
 * entry of LANDS, so that they agree on haze, weather and the sun's place. Each step paints over
 * the ones before, so their order matters. On a dry day with a low sun a tint goes over the whole.
 */
import { blend } from '@/core/three/colour';
import { disc, linearFade, radialFade } from '@/core/three/paint';
import { type DenView, LANDS, type Sight, WINDOW_VIEW_SIZE } from './windowLands';

const { width: WIDE, height: HIGH } = WINDOW_VIEW_SIZE;

/** What the windows look out on, on a 1024 x 420 field. */
export function paintWindowBackdrop(
  context: CanvasRenderingContext2D,
  view: DenView,
  sky: string,
  night: boolean,
  low: boolean,
  random: () => number,
) {
  const horizon = view === 'sea' ? 250 : 300;
  const rainy = view === 'rain';
  const haze = rainy ? '#7d8a97' : night ? '#3b3f6a' : view === 'city' ? '#f2b27a' : '#fbe3b8';
  const sight: Sight = {
    context,
    night,
    rainy,
    random,
    haze,
    // A low sun glows in the moving layer, at its own place: two suns would stand in the sky.
    sunX: WIDE * (low && !night ? 0.62 : 0.72),
    // Rain goes before night: a rainy night gets the wet colour.
    pick: (day, wet, dark) => (rainy ? wet : night ? dark : day),
  };
  const top = rainy ? (night ? '#1d2330' : '#4d5866') : sky;
  context.fillStyle = linearFade(
    context,
    [0, 0, 0, horizon],
    [
      [0, top],
      [0.7, blend(top, haze, 0.3)],
      [1, rainy && night ? '#39424f' : haze],
    ],
  );
  context.fillRect(0, 0, WIDE, HIGH);
  if (night)
    for (let star = 0; star < 140; star++) {
      // In rain the stars are painted with no opacity instead of being skipped, so random is
      // called as often as on a clear night and what follows gets the same numbers.
      context.fillStyle = `rgba(255,255,240,${(0.3 + 0.6 * random()) * (rainy ? 0 : 1)})`;
      const size = random() > 0.9 ? 1.8 : 0.9;
      context.fillRect(WIDE * random(), 0.7 * horizon * random(), size, size);
    }
  // The moon hangs at y = 70, the day's sun 70 above the horizon: at 230 over land and 180 over
  // the sea.
  if (!rainy && (night || !low)) paintSun(sight, night ? 70 : horizon - 70);
  farClouds(sight, horizon);
  LANDS[view](sight, horizon);
  if (night || !low || rainy) return;
  // A low sun colours the land as well as the sky.
  context.globalCompositeOperation = 'multiply';
  context.fillStyle = blend(sky, '#ffffff', 0.25);
  context.fillRect(0, 0, WIDE, HIGH);
  context.globalCompositeOperation = 'source-over';
}

function paintSun({ context, night, sunX }: Sight, y: number) {
  context.fillStyle = radialFade(
    context,
    [sunX, y],
    [4, 120],
    [
      [0, night ? 'rgba(240,240,255,.55)' : 'rgba(255,230,170,.75)'],
      [1, night ? 'rgba(240,240,255,0)' : 'rgba(255,230,170,0)'],
    ],
  );
  context.fillRect(0, 0, WIDE, HIGH);
  disc(context, night ? '#f1f0e6' : '#fff1c9', sunX, y, night ? 18 : 26);
  if (!night) return;
  context.fillStyle = 'rgba(150,155,180,.28)';
  // The three spots stay within 11 of the centre, well inside the moon's radius of 18.
  for (const [dx, dy, size] of [
    [-5, -4, 4.5],
    [6, 3, 3.5],
    [-2, 8, 2.6],
  ] as const) {
    context.beginPath();
    context.arc(sunX + dx, y + dy, size, 0, Math.PI * 2);
    context.fill();
  }
}

/** Long flat clouds that stand still far away; the near ones drift in the moving layer. */
function farClouds({ context, night, random, pick }: Sight, horizon: number) {
  for (let cloud = 0; cloud < 7; cloud++) {
    const [x, y] = [WIDE * random(), horizon * (0.35 + 0.5 * random())];
    context.fillStyle = pick('rgba(255,248,235,.3)', 'rgba(60,70,82,.25)', 'rgba(120,130,180,.1)');
    for (let puff = 0; puff < 6; puff++) {
      context.beginPath();
      // Lift and thickness follow the same sine: by day a middle puff rises by almost 4 and
      // thickens by almost 3, so its top goes up about 7 while its underside moves by 1. That
      // keeps the cloud flat below.
      context.ellipse(
        x + (puff - 2.5) * 19,
        y - (night ? 1 : 4) * Math.sin((puff / 5) * Math.PI),
        24 - 4 * Math.abs(puff - 2.5),
        5 + 3 * Math.sin((puff / 5) * Math.PI),
        0,
        0,
        Math.PI * 2,
      );
      context.fill();
    }
  }
}
