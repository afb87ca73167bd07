// @vitest-environment node
import { expect, it } from 'vitest';
import { makeBackgroundStars } from './drawStarChart';
import { localSiderealTime, moonAge, moonPhase, POLARIS, projectStar } from './sky';

/**
 * The same moment as the Julian date 2451550.1 that the moon's age is counted from.
 */
const NEW_MOON = Date.UTC(2000, 0, 6, 14, 24);
const DAY_MS = 86_400_000;

// The last two rows stand on either side of a change of name: 27.6 days is 7.48 eighths of a month
// and rounds to 7, while 27.7 is 7.504, rounds to 8 and wraps to the first name.
it.each([
  [0, 'New moon', 0],
  [1.85, 'Waxing crescent', 0.04],
  [14.765, 'Full moon', 1],
  [27.6, 'Waning crescent', 0.04],
  [27.7, 'New moon', 0.04],
])('%d days after a new moon: %s', (days, name, lit) => {
  const phase = moonPhase(new Date(NEW_MOON + days * DAY_MS));
  expect(phase.name).toBe(name);
  expect(phase.illumination).toBeCloseTo(lit, 1);
});

it('turns the sky by the real time', () => {
  // 1970 lies before the reference new moon, so a plain remainder would be negative.
  expect(moonAge(new Date(0))).toBeGreaterThanOrEqual(0);
  const j2000 = new Date(Date.UTC(2000, 0, 1, 12));
  expect(localSiderealTime(j2000, 0)).toBeCloseTo(18.697374558);
  expect(localSiderealTime(j2000, 30)).toBeCloseTo(20.697374558);
  const { x, y } = projectStar(POLARIS, 5) ?? { x: 1, y: 1 };
  // 262 is the chart's radius: 0.74 of 80 degrees from the pole makes 2.42 units.
  expect(Math.hypot(x, y) * 262).toBeCloseTo(2.42, 1);

  const stars = makeBackgroundStars();
  expect(stars[0]?.ra).toBeCloseTo(4.7321, 3);
  expect(stars[0]?.dec).toBeCloseTo(19.2958, 3);
  expect(stars.filter((star) => projectStar(star, 0))).toHaveLength(207);
});
