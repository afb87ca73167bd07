/*
 * Paints a sky with stars, a moon and four rows of buildings on one wide canvas and wraps it round
 * part of a cylinder that is seen from within. The painting goes from back to front, so whatever
 * comes later covers what lies behind it. Stars and rows draw from one seeded stream of random
 * numbers: one more draw anywhere changes the picture from there on. The moon takes nothing from
 * that stream.
 */
import { BackSide, CylinderGeometry, Mesh, MeshBasicMaterial, SRGBColorSpace } from 'three';
import { disc, linearFade, radialFade } from '@/core/three/paint';
import { seededRandom } from '@/core/three/random';
import type { RoomKit } from '../kit/bakedRoomKit';

const [WIDE, HIGH] = [3072, 1024];
const HORIZON = 0.62 * HIGH;

/** A city at night, painted once on a bent screen far outside the window, so that it shifts as people walk. */
export function buildCity(kit: RoomKit): Mesh {
  const random = seededRandom(2402);
  const picture = kit.canvasTexture(
    WIDE,
    (c) => {
      const night = linearFade(
        c,
        [0, 0, 0, HIGH],
        [
          [0, '#0a1030'],
          [0.35, '#1d2152'],
          [0.55, '#4a3a74'],
          [0.66, '#8a5a80'],
          [0.75, '#2a2448'],
        ],
      );
      c.fillStyle = night;
      c.fillRect(0, 0, WIDE, HIGH);
      for (let i = 0; i < 220; i++) {
        disc(
          c,
          `rgba(214,214,255,${0.25 + 0.6 * random()})`,
          WIDE * random(),
          0.42 * HIGH * random(),
          0.7 + 1.1 * random(),
        );
      }
      moon(c, 0.63 * WIDE, 0.17 * HIGH);
      // Four rows, each nearer, darker and with larger windows than the one behind it.
      row(c, random, {
        body: '#5a4a80',
        lit: 0.12,
        window: 3,
        wide: [26, 60],
        tall: [10, 170],
        foot: HORIZON + 60,
        haze: 0.35,
      });
      row(c, random, {
        body: '#3a3263',
        lit: 0.22,
        window: 4,
        wide: [40, 90],
        tall: [10, 230],
        foot: HORIZON + 110,
        haze: 0.22,
      });
      row(c, random, {
        body: '#211d41',
        lit: 0.26,
        window: 5,
        wide: [70, 130],
        tall: [10, 240],
        foot: HORIZON + 170,
        haze: 0.12,
      });
      row(c, random, {
        body: '#12122a',
        lit: 0.26,
        window: 7,
        wide: [100, 230],
        tall: [10, 170],
        foot: HORIZON + 240,
        haze: 0,
      });
    },
    HIGH,
  );
  picture.colorSpace = SRGBColorSpace;
  picture.anisotropy = 4;
  const arc = 2.7;
  // The arc is centred on +x and spans 2.7 radians, about 155 degrees. It is 60 * 2.7 = 162 long
  // and 52 high, close to the canvas's 3 to 1, so the picture is hardly stretched. BackSide shows
  // the inner face, and without fog and tone mapping the painted colours stay as they are at that
  // distance.
  const screen = new Mesh(
    kit.track(new CylinderGeometry(60, 60, 52, 48, 1, true, Math.PI / 2 - arc / 2, arc)),
    kit.track(new MeshBasicMaterial({ map: picture, side: BackSide, fog: false, toneMapped: false })),
  );
  screen.position.set(0, 9, 0);
  // Last, so that only what shows through the window is painted.
  screen.renderOrder = 2;
  kit.root.add(screen);
  return screen;
}

function moon(c: CanvasRenderingContext2D, x: number, y: number) {
  c.fillStyle = radialFade(
    c,
    [x, y],
    [20, 190],
    [
      [0, 'rgba(214,204,255,.4)'],
      [1, 'rgba(160,150,230,0)'],
    ],
  );
  // The square is twice the outer radius of 190, so the glow fades out fully before its edges.
  c.fillRect(x - 190, y - 190, 380, 380);
  disc(c, '#f3ead8', x, y, 34);
}

interface Row {
  body: string;
  /** Share of windows with light in them. */
  lit: number;
  window: number;
  wide: [number, number];
  tall: [number, number];
  /**
   * Heights count from 100 pixels above this line, while the walls run on to the bottom of the
   * canvas.
   */
  foot: number;
  haze: number;
}

function row(
  c: CanvasRenderingContext2D,
  random: () => number,
  { body, lit, window: size, wide, tall, foot, haze }: Row,
) {
  const between = ([low, high]: [number, number]) => low + (high - low) * random();
  // Starting left of the canvas lets the first building be cut off by the edge.
  for (let x = -40; x < WIDE; ) {
    const width = between(wide);
    const height = between(tall) * (random() < 0.12 ? 1.45 : 1);
    const top = foot - height - 100;
    c.fillStyle = body;
    c.fillRect(x, top, width, HIGH - top);
    if (random() < 0.4) c.fillRect(x + width * 0.25, top - size * 3, width * 0.5, size * 3);
    if (random() < 0.25) c.fillRect(x + width / 2, top - size * 9, Math.max(1.5, size / 4), size * 9);
    // Whole floors and offices share a light, which is what makes it look lived in.
    const warm = random() < 0.7;
    for (let y = top + size * 1.5; y < HIGH; y += size * 2.6) {
      // A quarter of the floors are busy and the rest quiet, and 0.25 * 1.9 + 0.75 * 0.7 = 1, so
      // the average share stays at lit.
      const busy = lit * (random() < 0.25 ? 1.9 : 0.7);
      // The limit keeps at least 0.4 of a window's width as wall on the right.
      for (let u = x + size; u < x + width - size * 1.4; u += size * 1.9) {
        if (random() > busy) continue;
        const bright = 0.45 + 0.55 * random();
        // A warm building has warm windows throughout; in a cold one about a fifth are warm.
        c.fillStyle =
          warm || random() < 0.2
            ? `rgba(255,${190 + Math.floor(40 * random())},128,${bright})`
            : `rgba(168,196,255,${bright * 0.8})`;
        c.fillRect(u, y, size, size * 1.4);
      }
    }
    x += width + (random() < 0.3 ? size * 3 : 0);
  }
  if (!haze) return;
  // The haze lies over this row and those behind it, and the next row is painted on top, so
  // distant rows gather more of it.
  c.fillStyle = linearFade(
    c,
    [0, foot - 260, 0, foot + 60],
    [
      [0, 'rgba(176,112,150,0)'],
      [1, `rgba(190,120,150,${haze})`],
    ],
  );
  c.fillRect(0, foot - 260, WIDE, HIGH);
}
