/*
 * Builds an arched jukebox and keeps it moving. The cabinet comes first, then the lit rack with a
 * record behind glass, the tubes and bubble columns, the buttons and the grille. What has to
 * change later is held in local variables: materials, a texture offset, the record's group, the
 * halo and the lamp. The function enlisted at the end closes over them and updates them from time,
 * step and whether music plays, so they must all exist before it is enlisted.
 */
import {
  CatmullRomCurve3,
  Color,
  CylinderGeometry,
  Group,
  MeshBasicMaterial,
  PlaneGeometry,
  RepeatWrapping,
  ShapeGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { disc } from '@/core/three/paint';
import { GOLD } from '@/rooms/three/metals';
import { arch, cutOut } from '@/rooms/three/shapes';
import { paintBubbles, paintNameplate, paintRack } from '../painters/jukebox';
import { paintGrille, paintRecord } from '../painters/record';
import { animated, hslColor, motionOf } from '../tools/motion';
import type { DenTools, Piece } from '../tools/types';

const CHROME = '#dfe3e8';
const WARM = new Color('#ffb070');

/** Straight up from `foot`, over a half circle and down again: the line that every tube of the front follows. */
const bow = (radius: number, foot: number, z: number) =>
  new CatmullRomCurve3([
    new Vector3(-radius, foot, z),
    new Vector3(-radius, (foot + 1.01) / 2, z),
    ...Array.from({ length: 29 }, (_, n) => {
      // The angle falls from half a turn to 0, so the line runs left to right around a centre at
      // height 1.01. At radius 0.418 the middle point, n = 14, lies at 1.428. The extra point
      // halfway up each leg keeps the lower half of the leg straight, since the spline bends only
      // near the arch.
      const angle = Math.PI - (n / 28) * Math.PI;
      return new Vector3(radius * Math.cos(angle), 1.01 + radius * Math.sin(angle), z);
    }),
    new Vector3(radius, (foot + 1.01) / 2, z),
    new Vector3(radius, foot, z),
  ]);

/** A flat arch whose picture fills it from edge to edge. */
function archFace(den: DenTools, width: number, height: number) {
  return den.cachedGeometry(`arch face ${width} ${height}`, () => {
    const face = new ShapeGeometry(arch(width, height), 30);
    const [at, uv] = [face.getAttribute('position'), face.getAttribute('uv')];
    // A shape's texture coordinates start out as its plain x and y. Here x from -0.35 to 0.35 and
    // y from 0 to 0.8 both become 0 to 1.
    for (let i = 0; i < at.count; i++) uv.setXY(i, at.getX(i) / width + 0.5, at.getY(i) / height);
    return face;
  });
}

export const jukebox: Piece = (den) => (group, _item, colour) => {
  const { box, glow, halo, knob, mesh, metal, metalBox, metalCylinder, ownMaterial, shade, track } = den;
  box([0.98, 0.07, 0.56], [0, 0.035, 0], '#16161a', 0.012, group);
  metalBox([0.94, 0.03, 0.012], [0, 0.045, 0.282], CHROME, 0.1, group);
  const body = (width: number, height: number, depth: number, y: number, z: number, tint: string) => {
    // Deep lacquer: the full reflections of `polish` would bleach so large a front.
    const lacquer = ownMaterial('polish', tint);
    lacquer.envMapIntensity = 0.22;
    mesh(cutOut(arch(width, height), depth, 0.03, 28), lacquer, [0, y, z], group);
  };
  body(0.92, 1.53, 0.5, 0.07, 0, shade(colour, 0.72));
  body(0.8, 1.36, 0.06, 0.12, 0.235, shade(colour, 0.4));
  // Wooden cheeks give the bright middle a quiet edge.
  for (const x of [-0.469, 0.469]) den.woodBox([0.03, 0.9, 0.44], [x, 0.55, -0.01], '#4a2a1a', group, 0.012);

  // An unlit picture, raised above its painted brightness so that it seems lit from behind. The
  // painter keeps its own units: 256 by 256 is drawn on a canvas of 512 by 512 through the scale.
  const lit = (
    paint: (context: CanvasRenderingContext2D) => void,
    width: number,
    height: number,
    times = 2,
  ) =>
    track(
      new MeshBasicMaterial({
        map: den.srgbTexture(width * times, height * times, (context) => {
          context.scale(times, times);
          paint(context);
        }),
        color: new Color(1.25, 1.25, 1.25),
      }),
    );
  // Hands the part back, so it can be wrapped around a mesh call.
  const still = (part: ReturnType<typeof mesh>) => {
    part.castShadow = false;
    return part;
  };
  still(mesh(archFace(den, 0.7, 0.8), lit(paintRack, 256, 256), [0, 0.56, 0.268], group));
  // The record gets a group centred on its middle, so that a turn about z spins it in place. The
  // platter behind it stays outside and does not turn.
  const spin = animated(new Group());
  spin.position.set(0, 0.74, 0.285);
  group.add(spin);
  const platter = den.cylinder(0.185, 0.185, 0.008, [0, 0.74, 0.276], '#1a1513', group);
  platter.rotation.x = Math.PI / 2;
  const vinyl = ownMaterial('polish');
  // The plane is square; alphaTest drops its transparent pixels. The two bars on the label break
  // the symmetry, which makes the spin visible.
  Object.assign(vinyl, {
    map: den.srgbTexture(256, 256, (context) => {
      paintRecord(context, den.random);
      disc(context, '#c9362b', 128, 128, 44);
      context.fillStyle = '#f3e6cc';
      context.fillRect(100, 112, 56, 5);
      context.fillRect(108, 138, 40, 4);
      context.beginPath();
      // An end angle of 7 is more than a full turn, which canvas draws as a whole circle.
      context.arc(128, 128, 5, 0, 7);
      context.fill();
    }),
    alphaTest: 0.5,
    roughness: 0.35,
  });
  mesh(new PlaneGeometry(0.34, 0.34), vinyl, [0, 0, 0], spin);
  const arm = metalCylinder(0.005, 0.2, [0.19, 0.83, 0.3], CHROME, 0.1, group);
  arm.rotation.z = 0.95;
  metalCylinder(0.018, 0.03, [0.27, 0.888, 0.29], CHROME, 0.1, group).rotation.x = Math.PI / 2;
  still(mesh(archFace(den, 0.7, 0.8), den.glass('#fff3e0', 0.08), [0, 0.56, 0.315], group));

  // One material for the neon tube, recoloured in place at every step.
  const neon = track(new MeshBasicMaterial({ color: '#ff3fa8' }));
  const tube = (radius: number, foot: number, z: number, thick: number, look: Parameters<typeof mesh>[1]) =>
    still(mesh(new TubeGeometry(bow(radius, foot, z), 72, thick, 8), look, [0, 0, 0], group));
  tube(0.372, 0.545, 0.29, 0.012, metal(CHROME, 0.1));
  animated(tube(0.418, 0.46, 0.276, 0.013, neon));
  tube(0.45, 0.42, 0.262, 0.01, metal(GOLD, 0.25));

  const bubbles = den.srgbTexture(64, 256, (context) => {
    context.scale(2, 2);
    paintBubbles(context);
  });
  // The offset keeps falling for as long as the piece runs, so the picture has to repeat.
  bubbles.wrapS = bubbles.wrapT = RepeatWrapping;
  // Around the column the count must be whole, or the pattern breaks at the cylinder's seam; along
  // its height any number will do.
  bubbles.repeat.set(2, 2.4);
  const rising = track(new MeshBasicMaterial({ map: bubbles, color: '#ff3fa8' }));
  for (const x of [-0.438, 0.438]) {
    animated(
      still(
        mesh(
          den.cachedGeometry('bubble column', () => new CylinderGeometry(0.03, 0.03, 0.86, 18, 1, true)),
          rising,
          [x, 0.6, 0.265],
          group,
        ),
      ),
    );
    // The column has no caps and spans 0.17 to 1.03, so the outer two collars cover its open ends.
    for (const y of [0.165, 0.6, 1.035]) metalCylinder(0.038, 0.03, [x, y, 0.265], CHROME, 0.1, group);
  }

  metalBox([0.72, 0.1, 0.05], [0, 0.49, 0.285], CHROME, 0.15, group);
  // The list holds the materials, not the meshes. Each button has its own, as each gets a
  // different brightness below.
  const buttons = Array.from({ length: 8 }, (_, k) => {
    const look = ownMaterial('glow', k % 2 ? '#ffd9a0' : '#fff0cf');
    const made = animated(
      box([0.05, 0.035, 0.022], [-0.245 + 0.07 * k, 0.49, 0.313], '#e8d9b0', 0.005, group),
    );
    made.material = look;
    return look;
  });
  const cloth = ownMaterial('plain');
  cloth.map = den.srgbTexture(64, 64, paintGrille);
  cloth.map.wrapS = cloth.map.wrapT = RepeatWrapping;
  cloth.map.repeat.set(5, 2.4);
  mesh(new PlaneGeometry(0.7, 0.31), cloth, [0, 0.28, 0.269], group);
  // The bars shorten away from the middle: 0.31, then 0.28, then 0.25.
  for (const [n, x] of [-0.28, -0.14, 0, 0.14, 0.28].entries())
    metalBox([0.016, 0.31 - 0.03 * Math.abs(n - 2), 0.02], [x, 0.28, 0.278], CHROME, 0.12, group);
  for (const y of [0.12, 0.435]) metalBox([0.76, 0.016, 0.03], [0, y, 0.275], CHROME, 0.12, group);
  // A fan of brass rays in the middle of the grille, as these cabinets wear.
  for (let ray = -2; ray <= 2; ray++) {
    // Position and lean both grow with the ray's number, so the bars spread towards the top.
    const bar = metalBox([0.012, 0.15, 0.012], [0.045 * ray, 0.285, 0.293], GOLD, 0.25, group);
    bar.rotation.z = -0.28 * ray;
  }
  knob(group, [0, 0.21, 0.295], 0.024);
  still(mesh(new PlaneGeometry(0.3, 0.066), lit(paintNameplate, 256, 56), [0, 1.475, 0.268], group));
  const front = halo(group, [0, 0.95, 0.35], 1.7, '#ff8a6c', 0.14);
  const lamp = glow(group, [0, 1, 0.6], '#ff9a5c', 1.4, 3.6);

  // One colour object serves every step, so nothing new is allocated; the others copy from it.
  const tone = new Color();
  den.enlist(motionOf(den).steps, (time, step, music) => {
    // Two swells a second: lively, and slow enough for everybody's eyes.
    const swell = Math.abs(Math.sin(6.2 * time));
    // The hue goes once around in 5 seconds with music and in 25 without. The swell moves the
    // brightness between 0.85 and 1.3.
    hslColor(time * (music ? 0.2 : 0.04) + 0.48, 1, 0.5, tone).multiplyScalar(
      music ? 0.85 + 0.45 * swell : 1,
    );
    neon.color.copy(tone);
    rising.color.copy(tone);
    // Lowering the offset makes the bubbles climb.
    bubbles.offset.y -= step * (music ? 0.8 : 0.22);
    // 3.5 radians a second is about 33 turns a minute, clockwise from the front. Without music the
    // record stops where it is.
    if (music) spin.rotation.z -= 3.5 * step;
    front.material.color.copy(tone).lerp(WARM, 0.5);
    // There may be no lamp; the tubes, bubbles and halo then carry the colour alone.
    if (lamp) {
      lamp.color.copy(tone).lerp(WARM, 0.6);
      lamp.intensity = music ? 1.5 + 0.8 * swell : 1.2;
    }
    // Each button runs 0.8 radians ahead of the one before, so about one whole wave spans the
    // eight and travels along the row, between 0.2 and 1.1.
    for (const [k, button] of buttons.entries())
      button.emissiveIntensity = music ? 0.2 + 0.9 * (0.5 + 0.5 * Math.sin(5 * time + 0.8 * k)) : 0.15;
  });
};
