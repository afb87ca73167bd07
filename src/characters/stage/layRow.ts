const GAP = 0.04;

/** Puts round stands side by side, around the middle. */
export function layRow(radii: readonly number[]): { centres: number[]; span: number } {
  const span = radii.reduce((sum, radius) => sum + radius * 2, 0) + GAP * Math.max(0, radii.length - 1);
  let left = -span / 2;
  const centres = radii.map((radius) => {
    const centre = left + radius;
    left = centre + radius + GAP;
    return centre;
  });
  return { centres, span };
}
