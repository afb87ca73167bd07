import { mulberry32 } from '@/core/mulberry32';

/** Hills and trees, drawn from a seed: always the same, and no picture to load. */

export const LAND = { width: 1340, height: 312 };

const POINTS = 120;
const HILLS = 5;

/** Halves every slope again and again, each time a little off the middle. */
function ridge(seed: number, foot: number, height: number, roughness: number): string {
  const random = mulberry32(seed);
  let line = [random(), random()];
  for (let step = 1; line.length < POINTS; step *= roughness) {
    line = line.flatMap((here, index) => {
      const next = line[index + 1];
      return next === undefined ? [here] : [here, (here + next) / 2 + (random() - 0.5) * step];
    });
  }
  const points = line.map(
    (value, index) =>
      `${Math.round((index * LAND.width) / (line.length - 1))} ${Math.round(foot - value * height)}`,
  );
  return `M0 ${LAND.height}L${points.join('L')}L${LAND.width} ${LAND.height}z`;
}

function trees(seed: number): string {
  const random = mulberry32(seed);
  let path = '';
  for (let x = -10; x < LAND.width + 10; x += 12 + random() * 34) {
    // Taller towards both sides, so that they frame the view.
    const height = Math.round((10 + random() * 34) * (0.5 + Math.abs(x / LAND.width - 0.5) * 2.4));
    const half = Math.max(3, Math.round(height * 0.16));
    path += `M${Math.round(x)} ${LAND.height - height}l${half} ${height}h${-2 * half}z`;
  }
  return path;
}

/** The farthest first. */
export const hills = Array.from({ length: HILLS }, (_, index) =>
  ridge(29 + index, 330 + index * 14, 300 - index * 56, 0.5 + index * 0.02),
);
export const treeLine = trees(11);
