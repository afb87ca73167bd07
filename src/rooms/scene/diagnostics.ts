/** Says on the canvas what it shows: other views wait for some of it, and tests look at the rest. */
export function createDiagnostics(canvas: HTMLCanvasElement) {
  const written: Record<string, string> = {};
  return (values: Record<string, string | number | boolean>) => {
    for (const [name, value] of Object.entries(values)) {
      const text = String(value);
      if (written[name] === text) continue;
      written[name] = text;
      canvas.dataset[name] = text;
    }
  };
}
