interface Figure {
  name: string;
  samples: number[];
  unit: string;
  /** What the worst sample should stay within. */
  limit?: number;
}

/** Prints the median and the worst of what was measured. */
export function report({ name, samples, unit, limit }: Figure): void {
  const sorted = [...samples].sort((a, b) => a - b);
  const median = sorted[sorted.length >> 1] ?? Number.NaN;
  const worst = sorted.at(-1) ?? Number.NaN;
  const written = (value: number) => `${value.toFixed(1)} ${unit}`.padStart(10);
  const verdict = limit === undefined ? '' : worst <= limit ? `within ${limit}` : `OVER ${limit}`;
  console.log(`${name.padEnd(62)} median ${written(median)}   worst ${written(worst)}   ${verdict}`);
}
