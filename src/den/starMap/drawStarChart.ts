/*
 * Paints the whole chart anew at each call, from the back to the front: disc, background stars,
 * constellations, Polaris, and the moon in its corner. Star positions come from the sky module as
 * places in a unit circle and are scaled here to canvas units. The steps share one context, so
 * each relies on the alpha, font and alignment that were set before it.
 */
import { seededRandom } from '@/core/three/random';
import {
  CONSTELLATIONS,
  type Constellation,
  localSiderealTime,
  moonPhase,
  moonTurn,
  POLARIS,
  projectStar,
  type Star,
  zoneLongitude,
} from './sky';

export const STAR_CHART_SIZE = 560;
const MIDDLE = STAR_CHART_SIZE / 2;
/**
 * The margin of 18 leaves room for the N above the rim, whose top is at y = 18.
 */
const RADIUS = MIDDLE - 18;
const BACKGROUND_STARS = 520;
const TURN = 2 * Math.PI;

type Context = CanvasRenderingContext2D;

/** Spread evenly over the whole sphere, and the same for everybody. */
export function makeBackgroundStars(): Star[] {
  // The seed and the order of the calls below fix every star; another order would give another
  // sky.
  const random = seededRandom(90210);
  return Array.from({ length: BACKGROUND_STARS }, () => {
    const ra = random() * 24;
    // Even steps in the sine of the declination give even areas on the sphere. A draw of 0.75
    // becomes 0.5, which is 30 degrees. Drawing the degrees evenly would crowd the poles.
    const dec = (Math.asin(random() * 2 - 1) * 180) / Math.PI;
    return { ra, dec, mag: 2.5 + random() * 3.5 };
  });
}

const backgroundStars = makeBackgroundStars();

function dot(context: Context, x: number, y: number, radius: number): void {
  context.beginPath();
  context.arc(x, y, radius, 0, TURN);
  context.fill();
}

function ring(context: Context, x: number, y: number, radius: number): void {
  context.beginPath();
  context.arc(x, y, radius, 0, TURN);
  context.stroke();
}

function drawDisc(context: Context): void {
  // This opaque square covers the previous drawing, so nothing else has to clear the canvas.
  context.fillStyle = '#03050b';
  context.fillRect(0, 0, STAR_CHART_SIZE, STAR_CHART_SIZE);
  const night = context.createRadialGradient(MIDDLE, MIDDLE, 10, MIDDLE, MIDDLE, RADIUS + 20);
  night.addColorStop(0, '#101a38');
  night.addColorStop(1, '#05070f');
  context.fillStyle = night;
  dot(context, MIDDLE, MIDDLE, RADIUS);
  context.lineWidth = 1.5;
  context.strokeStyle = 'rgba(150,170,220,.35)';
  ring(context, MIDDLE, MIDDLE, RADIUS);
  context.strokeStyle = 'rgba(150,170,220,.1)';
  for (const share of [0.33, 0.66]) ring(context, MIDDLE, MIDDLE, RADIUS * share);
}

/** `seconds` moves the twinkling on. */
export function drawStarChart(context: Context, date: Date, seconds: number): void {
  const hours = localSiderealTime(date, zoneLongitude(date));
  const placeOf = (star: Star) => {
    const point = projectStar(star, hours);
    // Null is passed on for a star that is off the chart. The minus is there because canvas y
    // grows downwards.
    return point && { x: MIDDLE + RADIUS * point.x, y: MIDDLE - RADIUS * point.y };
  };

  function drawConstellation({ name, stars, lines }: Constellation): void {
    const places = stars.map(placeOf);
    context.strokeStyle = 'rgba(140,170,255,.5)';
    context.lineWidth = 1.2;
    for (const [a, b] of lines) {
      const [from, to] = [places[a], places[b]];
      // A line with one end off the chart is left out whole, not cut at the rim.
      if (!from || !to) continue;
      context.beginPath();
      context.moveTo(from.x, from.y);
      context.lineTo(to.x, to.y);
      context.stroke();
    }
    context.fillStyle = '#fff';
    stars.forEach(({ mag }, n) => {
      const place = places[n];
      // Magnitude 1.8 gives a radius of 2.7; from 2.4 on, stars stay at 1.8.
      if (place) dot(context, place.x, place.y, Math.max(1.8, (3.6 - mag) * 1.5));
    });
    const seen = places.filter((place) => place !== null);
    // With no star on the chart the mean below would divide by zero.
    if (!seen.length) return;
    const mean = (axis: 'x' | 'y') => seen.reduce((sum, place) => sum + place[axis], 0) / seen.length;
    context.fillStyle = 'rgba(190,205,255,.85)';
    context.fillText(name, mean('x'), mean('y') - 14);
  }

  drawDisc(context);
  backgroundStars.forEach((star, n) => {
    const place = placeOf(star);
    if (!place) return;
    // Magnitudes from 2.5 to 6 keep this between about 0.27 and 0.85. Adding n puts neighbours in
    // the list out of step, so they don't pulse together.
    context.globalAlpha = 0.35 + (6 - star.mag) * 0.12 + Math.sin(2 * seconds + n) * 0.08;
    context.fillStyle = n % 7 ? '#dfe8ff' : '#ffe9c4';
    dot(context, place.x, place.y, Math.max(0.5, (6.2 - star.mag) * 0.45));
  });
  // The last star's alpha would otherwise dim everything after it, and the next drawing's
  // background too.
  context.globalAlpha = 1;
  context.font = '600 12px system-ui, sans-serif';
  context.textAlign = 'center';
  for (const constellation of CONSTELLATIONS) drawConstellation(constellation);

  const polaris = placeOf(POLARIS);
  if (polaris) {
    context.strokeStyle = '#ffd98a';
    context.fillStyle = '#ffd98a';
    context.lineWidth = 1.5;
    ring(context, polaris.x, polaris.y, 7);
    context.fillText('Polaris', polaris.x + 30, polaris.y + 4);
  }
  context.fillStyle = 'rgba(190,205,255,.6)';
  context.fillText('N', MIDDLE, 14);
  drawMoon(context, 508, 52, 28, date);
}

export function drawMoon(context: Context, x: number, y: number, radius: number, date: Date): void {
  const turn = moonTurn(date);
  const waxing = turn < 0.5;
  // Goes from 1 at new moon through 0 at the quarters to -1 at full moon: its size is the width of
  // the shadow's edge, its sign the side that edge curves to.
  const bulge = Math.cos(TURN * turn);
  context.fillStyle = '#262b3a';
  dot(context, x, y, radius);
  if (moonPhase(date).illumination > 0.01) {
    const [top, bottom] = [-Math.PI / 2, Math.PI / 2];
    context.fillStyle = '#f2ecd8';
    context.beginPath();
    // The lit half of the rim, and back along the edge of the shadow.
    context.arc(x, y, radius, top, bottom, !waxing);
    // At turn 0.125 the rim runs down the right side, and the edge returns on the right as well,
    // which leaves a crescent. Past the first quarter bulge is negative, so the edge returns on
    // the left and the shape is gibbous.
    context.ellipse(x, y, radius * Math.abs(bulge), radius, 0, bottom, top, waxing === bulge > 0);
    context.fill();
  }
  context.strokeStyle = 'rgba(255,255,255,.25)';
  context.lineWidth = 1;
  ring(context, x, y, radius);
}
