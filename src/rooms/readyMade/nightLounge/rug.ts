/**
 * Paints a 1024 pixel square from the centre outwards in rings, with 24 signs on the border and 16
 * rays inside. Each sign or ray is drawn upright in turned coordinates, which restore then undoes.
 */
const QUARTER = Math.PI / 2;

/** Rings of night sky: moons in all their shapes walk round the border. */
export function paintRug(
  c: CanvasRenderingContext2D,
  [ground, pale, gold]: readonly [string, string, string],
) {
  const ring = (radius: number, width: number, colour: string) => {
    c.strokeStyle = colour;
    c.lineWidth = width;
    c.beginPath();
    c.arc(512, 512, radius, 0, 7);
    c.stroke();
  };
  c.fillStyle = ground;
  c.fillRect(0, 0, 1024, 1024);
  ring(500, 26, pale);
  ring(478, 5, gold);
  ring(360, 3, gold);
  ring(352, 2, pale);
  for (let k = 0; k < 24; k++) {
    c.save();
    c.translate(512, 512);
    c.rotate((k * Math.PI) / 12);
    // 419 is midway between the rings at 478 and 360.
    c.translate(0, -419);
    c.fillStyle = k % 2 ? pale : gold;
    c.beginPath();
    if (k % 2)
      for (let i = 0; i < 8; i++)
        c.lineTo(
          (i % 2 ? 5 : 17) * Math.sin((i * Math.PI) / 4),
          (i % 2 ? 5 : 17) * Math.cos((i * Math.PI) / 4),
        );
    else {
      // The right half of a disc is closed by a half ellipse: k = 0 leaves nothing, k = 6 a half
      // moon and k = 12 a full one.
      const phase = Math.cos((k / 24) * 2 * Math.PI);
      c.arc(0, 0, 25, -QUARTER, QUARTER);
      c.ellipse(0, 0, 25 * Math.abs(phase), 25, 0, QUARTER, -QUARTER, phase > 0);
    }
    c.fill();
    c.restore();
  }
  for (let k = 0; k < 16; k++) {
    c.save();
    c.translate(512, 512);
    c.rotate((k * Math.PI) / 8);
    c.fillStyle = k % 2 ? pale : gold;
    c.globalAlpha = 0.75;
    c.beginPath();
    c.moveTo(-9, -150);
    c.lineTo(0, k % 2 ? -270 : -325);
    c.lineTo(9, -150);
    c.fill();
    c.restore();
  }
  ring(140, 4, gold);
}
