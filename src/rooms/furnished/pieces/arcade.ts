/*
 * Builds an arcade cabinet out of two cut side boards, plain boxes between them and canvas
 * pictures for the art, and keeps its game running. The item's variant picks the game, which
 * settles the title, the two accent colours and what the screen shows. The slopes of deck, screen
 * and sign follow the side outline, so a change to those points must be carried over to the
 * numbers further down. After building, only the step function enlisted at the end goes on
 * working, repainting one small canvas.
 */
import {
  Color,
  CylinderGeometry,
  ExtrudeGeometry,
  Group,
  MeshBasicMaterial,
  NearestFilter,
  PlaneGeometry,
  Shape,
  SphereGeometry,
} from 'three';
import { ARCADE_GAMES } from '@/core/den/itemOptions';
import { contextOf } from '@/core/three/paint';
import { GOLD } from '@/rooms/three/metals';
import {
  ARCADE_COLOURS,
  type ArcadeGame,
  paintArcadeControlPanel,
  paintArcadeMarquee,
  paintArcadeScreen,
  paintArcadeSideArt,
} from '../painters/arcade';
import { animated, motionOf } from '../tools/motion';
import type { Piece } from '../tools/types';

/** The side seen from player 1's left: how far forward, how high. */
const OUTLINE = [
  [-0.4, 0],
  [0.3, 0],
  [0.3, 0.86],
  [0.44, 0.95],
  [0.44, 1],
  [0.2, 1.08],
  [0.08, 1.12],
  [-0.04, 1.6],
  [0.12, 1.64],
  [0.14, 1.95],
  [-0.4, 1.95],
] as const;
/** Seconds that each picture of the game stays. */
const FRAME = 0.09;

export const arcade: Piece = (den) => (group, item, colour) => {
  const { box, cachedGeometry, cylinder, finish, halo, mesh, metal, metalBox, ownMaterial, shade, track } =
    den;
  // Asking for an own key keeps out inherited names such as toString. A missing or unknown variant
  // becomes galaxy.
  const game = (
    item.variant && Object.hasOwn(ARCADE_GAMES, item.variant) ? item.variant : 'galaxy'
  ) as ArcadeGame;
  const { label: title } = ARCADE_GAMES[game];
  const [primary, secondary] = ARCADE_COLOURS[game];
  // The cached board depends on nothing from the item, so one shape can serve both sides and
  // differently coloured cabinets.
  const side = cachedGeometry('arcade side', () => {
    const shape = new Shape();
    // Depth is negated because the quarter turn below maps the shape's x to minus z: the point 0.3
    // forward is drawn at -0.3 and ends at 0.3.
    for (const [n, [z, y]] of OUTLINE.entries()) n ? shape.lineTo(-z, y) : shape.moveTo(-z, y);
    shape.closePath();
    const board = new ExtrudeGeometry(shape, {
      depth: 0.027,
      bevelSize: 0.004,
      bevelThickness: 0.004,
      bevelSegments: 2,
    });
    // The bevel sticks out 0.004 behind the drawing plane. Shifting by that much makes the board
    // fill exactly 0 to 0.035, so the two placed at -0.4 and 0.365 end flush at 0.4 on either
    // side.
    return board.translate(0, 0, 0.004).rotateY(Math.PI / 2);
  });
  const picture = (
    wide: number,
    high: number,
    paint: (context: CanvasRenderingContext2D) => void,
    times = 3,
  ) =>
    den.srgbTexture(wide * times, high * times, (context) => {
      context.scale(times, times);
      paint(context);
    });
  const art = ownMaterial('plain');
  art.map = picture(160, 212, (context) => paintArcadeSideArt(context, title, primary, secondary));
  const lacquer = ownMaterial('polish', colour);
  lacquer.envMapIntensity = 0.25;
  for (const x of [-1, 1]) {
    mesh(side, lacquer, [x > 0 ? 0.365 : -0.4, 0, 0], group);
    // Sits 0.0015 outside the board, because two faces in one plane would flicker. The quarter
    // turn makes each sheet face outwards.
    const sheet = mesh(new PlaneGeometry(0.5, 0.66), art, [x * 0.4015, 0.52, -0.06], group);
    sheet.rotation.y = (x * Math.PI) / 2;
    sheet.castShadow = false;
    // T-moulding that glows: the line by which people find the cabinet in a dark corner.
    box([0.012, 0.86, 0.006], [x * 0.3825, 0.43, 0.3045], primary, 0, group, false, true).castShadow = false;
    const lip = box([0.012, 0.17, 0.006], [x * 0.3825, 0.905, 0.372], primary, 0, group, false, true);
    // Matches the outline from (0.3, 0.86) to (0.44, 0.95): 0.14 forward over 0.09 up is about 1
    // radian from upright.
    lip.rotation.x = 0.999;
    lip.castShadow = false;
    box([0.012, 0.31, 0.006], [x * 0.3825, 1.795, 0.134], primary, 0, group, false, true).rotation.x = 0.065;
  }
  box([0.74, 1.9, 0.03], [0, 0.97, -0.38], shade(colour, 0.7), 0, group);
  box([0.74, 0.03, 0.5], [0, 1.935, -0.14], shade(colour, 0.7), 0, group);
  box([0.74, 0.8, 0.03], [0, 0.46, 0.27], shade(colour, 0.5), 0, group);
  metalBox([0.74, 0.09, 0.02], [0, 0.045, 0.288], '#3a3d42', 0.4, group);
  // Front faces step outwards, 0.285 for the panel, then 0.298, 0.301 and 0.309, so that no two of
  // these layers share a plane.
  metalBox([0.3, 0.36, 0.02], [0, 0.42, 0.288], '#8d9299', 0.35, group);
  metalBox([0.26, 0.32, 0.012], [0, 0.42, 0.295], '#60656c', 0.4, group);
  for (const x of [-0.06, 0.06]) {
    box([0.05, 0.07, 0.012], [x, 0.49, 0.303], '#1a0d06', 0.004, group);
    box([0.036, 0.05, 0.008], [x, 0.49, 0.308], '#ff8a2a', 0.003, group, false, true);
    box([0.006, 0.03, 0.006], [x, 0.49, 0.3125], '#3a1a06', 0, group);
  }
  box([0.12, 0.07, 0.012], [0, 0.33, 0.303], '#0c0d10', 0.004, group);
  den.metalCylinder(0.012, 0.012, [0.1, 0.4, 0.303], GOLD, 0.3, group).rotation.x = Math.PI / 2;

  const lip = box([0.73, 0.18, 0.02], [0, 0.905, 0.362], shade(colour, 0.8), 0, group);
  lip.rotation.x = 0.999;
  box([0.73, 0.05, 0.02], [0, 0.975, 0.43], '#16181c', 0.004, group);
  const deck = new Group();
  deck.position.set(0, 1.04, 0.32);
  // The outline climbs 0.08 over 0.24 here, and the group sits at the middle of that slope.
  // Controls inside it can then be placed as if the deck were level.
  deck.rotation.x = Math.atan(0.08 / 0.24);
  group.add(deck);
  box([0.73, 0.03, 0.255], [0, 0, 0], '#16181c', 0, deck);
  const panel = ownMaterial('polish');
  panel.map = picture(256, 88, (context) => paintArcadeControlPanel(context, primary, secondary));
  const cover = mesh(new PlaneGeometry(0.71, 0.245), panel, [0, 0.0155, 0], deck);
  cover.rotation.x = -Math.PI / 2;
  cover.castShadow = false;
  for (const x of [-0.25, 0.08]) {
    cylinder(0.03, 0.034, 0.012, [x, 0.021, 0], '#111216', deck);
    // The stick leans about its middle, so the ball below is shifted sideways by a few thousandths
    // to stay on its tip.
    mesh(
      cachedGeometry('joystick', () => new CylinderGeometry(0.006, 0.006, 0.075, 10)),
      metal('#c3c8cf', 0.2),
      [x, 0.055, 0],
      deck,
    ).rotation.z = x < 0 ? 0.14 : -0.08;
    mesh(
      cachedGeometry('joystick ball', () => new SphereGeometry(0.021, 16, 12)),
      finish('polish', '#d9342b'),
      [x + (x < 0 ? -0.006 : 0.004), 0.1, 0],
      deck,
    );
    for (const [n, cap] of ['#ffcf3f', '#3fd0ff', '#ff5fa3'].entries()) {
      // The middle button of three is set back by 0.02, which gives the row its bend.
      const at = [x + 0.1 + 0.05 * n, n === 1 ? -0.02 : 0] as const;
      cylinder(0.02, 0.021, 0.01, [at[0], 0.02, at[1]], '#0c0d10', deck);
      cylinder(0.014, 0.015, 0.012, [at[0], 0.027, at[1]], cap, deck).material = finish('polish', cap);
    }
  }

  const head = new Group();
  head.position.set(0, 1.36, 0.02);
  // The outline leans back 0.12 over 0.48 at the screen, about 14 degrees, and the group is
  // centred on that stretch.
  head.rotation.x = -Math.atan(0.12 / 0.48);
  group.add(head);
  box([0.73, 0.5, 0.02], [0, 0, -0.012], '#0b0c10', 0, head);
  // A rim between glass and bezel: a flat screen would look printed.
  for (const [size, at] of [
    [[0.62, 0.02, 0.02], 0.225],
    [[0.62, 0.02, 0.02], -0.225],
  ] as const)
    box([...size], [0, at, 0.004], '#1c1f27', 0.004, head);
  for (const x of [-0.3, 0.3]) box([0.02, 0.43, 0.02], [x, 0, 0.004], '#1c1f27', 0.004, head);
  // Left blank here: the step function at the end paints it through the context taken on the next
  // line.
  const screen = den.srgbTexture(128, 96, () => {});
  const context = contextOf(screen.image);
  // Enlarged pixels keep hard edges instead of being blurred together.
  screen.magFilter = NearestFilter;
  // Takes no light from the room, and the factor of 1.6 lifts the picture above its painted
  // brightness.
  const tube = track(new MeshBasicMaterial({ map: screen, color: new Color(1.6, 1.6, 1.6) }));
  mesh(new PlaneGeometry(0.57, 0.428), tube, [0, 0, 0.0005], head).castShadow = false;
  // Lies just in front of the rim, whose face is at 0.014, with the picture well behind it at
  // 0.0005.
  const glass = mesh(new PlaneGeometry(0.62, 0.46), den.glass('#cfe0ff', 0.07), [0, 0, 0.016], head);
  glass.castShadow = false;
  box([0.73, 0.02, 0.2], [0, 1.625, 0.03], '#111317', 0, group);

  const sign = new Group();
  sign.position.set(0, 1.795, 0.13);
  sign.rotation.x = 0.06;
  group.add(sign);
  box([0.73, 0.3, 0.02], [0, 0, -0.012], '#0b0c10', 0, sign);
  const marquee = track(
    new MeshBasicMaterial({
      map: picture(256, 88, (canvas) => paintArcadeMarquee(canvas, title, primary, secondary)),
      color: new Color(1.3, 1.3, 1.3),
    }),
  );
  mesh(new PlaneGeometry(0.72, 0.25), marquee, [0, 0, 0.001], sign).castShadow = false;
  halo(group, [0, 1.5, 0.3], 1.7, primary, 0.3);

  animated(head);
  let shown = 0;
  den.enlist(motionOf(den).steps, (time) => {
    // Frames count from 1 while shown starts at 0, so the first call paints even at time 0. At 0.2
    // seconds the frame is 2.
    const frame = Math.max(1, Math.floor(time / FRAME));
    // Steps may come more often than pictures change, and this saves both the painting and the
    // upload.
    if (frame === shown) return;
    shown = frame;
    paintArcadeScreen(context, game, frame);
    // Three.js sends a changed canvas to the graphics card only when told to.
    screen.needsUpdate = true;
  });
};
