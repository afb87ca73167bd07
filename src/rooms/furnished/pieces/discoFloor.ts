/*
 * Builds a lit dance floor of 4 x 4 tiles with a mirror ball hung above it, and enlists one step
 * function that moves them. Tiles, their glow on the ground and the wandering spots are instanced
 * meshes over one flat unit plane; the step rewrites their colours, and the matrices of the spots
 * alone. Tile patterns are computed from the beat number rather than stored, so the step can look
 * back one beat. One colour object and one matrix are reused throughout, which works because the
 * instance setters copy the values out.
 */
import {
  AdditiveBlending,
  Color,
  Group,
  InstancedMesh,
  Matrix4,
  MeshBasicMaterial,
  Object3D,
  PlaneGeometry,
  RepeatWrapping,
} from 'three';
import { ease } from '@/core/numbers';
import { radialFade } from '@/core/three/paint';
import { seededRandom } from '@/core/three/random';
import { STEEL } from '@/rooms/three/metals';
import { animated, hslColor, motionOf, softDot } from '../tools/motion';
import type { Piece } from '../tools/types';

const CEILING = 3.4;
const MIRRORS = 460;
const SPOTS = 26;
/** Tiles change twice a second at most, and glide: faster light can harm people with epilepsy. */
const BEATS_PER_SECOND = 2;

/**
 * Gives a repeatable number from 0 up to 1 for a tile and a beat: the large factor scrambles the
 * sine and only the fraction is kept. The same input must give the same answer, because each beat
 * is asked for again as the previous one.
 */
const chance = (i: number, j: number, beat: number) => {
  const value = 43758.5453 * Math.sin(12.9 * i + 78.2 * j + 37.7 * beat);
  return value - Math.floor(value);
};

export const discoFloor: Piece = (den) => (group, item, colour) => {
  const { box, cylinder, halo, mesh, metal, metalBox, ownMaterial, track } = den;
  const dark = ownMaterial('metal', '#1a1b20');
  dark.roughness = 0.35;
  box([2.1, 0.04, 2.1], [0, 0.02, 0], '#1a1b20', 0.006, group).material = dark;
  for (const at of [-1, -0.5, 0, 0.5, 1]) {
    metalBox([2.08, 0.008, 0.022], [0, 0.06, at], '#8d939c', 0.3, group);
    // Slightly thicker than the strips it crosses, so the two top faces do not flicker where they
    // meet.
    metalBox([0.022, 0.0084, 2.08], [at, 0.06, 0], '#8d939c', 0.3, group);
  }

  // One unit wide and already lying down, so an instance needs just a scale in x and z and a
  // position.
  const flat = track(new PlaneGeometry(1, 1).rotateX(-Math.PI / 2));
  const many = (count: number, look: MeshBasicMaterial) => {
    const made = animated(new InstancedMesh(flat, track(look), count));
    track(made);
    // Culling bounds would not follow the instances as they move, and lights could vanish while
    // still in view.
    made.frustumCulled = false;
    group.add(made);
    return made;
  };
  // Each tile is brightest in its middle, where its bulb sits, under rows of small dots.
  const pane = den.srgbTexture(128, 128, (context) => {
    const bulb = radialFade(
      context,
      [64, 64],
      [6, 92],
      [
        [0, '#ffffff'],
        [0.55, '#b4b4b4'],
        [1, '#4a4a4a'],
      ],
    );
    context.fillStyle = bulb;
    context.fillRect(0, 0, 128, 128);
    context.fillStyle = 'rgba(0,0,0,.26)';
    for (let x = 8; x < 128; x += 16)
      for (let y = 8; y < 128; y += 16) {
        context.beginPath();
        context.arc(x, y, 3.6, 0, 7);
        context.fill();
      }
  });
  pane.wrapS = pane.wrapT = RepeatWrapping;
  // Light adds up and writes no depth, so overlapping glows do not cut each other out.
  const added = { map: softDot(den), transparent: true, blending: AdditiveBlending, depthWrite: false };
  const tops = many(16, new MeshBasicMaterial({ map: pane }));
  const spill = many(16, new MeshBasicMaterial({ ...added, opacity: 0.5 }));
  const spots = many(SPOTS, new MeshBasicMaterial({ ...added, opacity: 0.75 }));
  const cover = mesh(new PlaneGeometry(2.04, 2.04), den.glass('#20222c', 0.22), [0, 0.0615, 0], group);
  cover.rotation.x = -Math.PI / 2;
  cover.castShadow = false;
  halo(group, [0, 0.35, 0], 3.4, colour, 0.22);

  // The origin is at the ceiling, so heights inside are negative: the ball at -0.85 hangs 2.55
  // above the floor.
  const hung = new Group();
  hung.position.y = CEILING;
  group.add(hung);
  den.enlist(motionOf(den).overhead, hung);
  cylinder(0.07, 0.08, 0.03, [0, -0.015, 0], STEEL, hung).material = metal(STEEL, 0.3);
  den.metalCylinder(0.006, 0.7, [0, -0.35, 0], '#dfe3e8', 0.1, hung);
  const ball = animated(new Group());
  ball.position.y = -0.85;
  hung.add(ball);
  den.ellipsoid([0, 0, 0], [0.2, 0.2, 0.2], '#23252b', ball);
  const glint = ownMaterial('metal', '#ffffff');
  Object.assign(glint, { roughness: 0.06, envMapIntensity: 1.6 });
  const mirrors = new InstancedMesh(track(new PlaneGeometry(0.043, 0.043)), glint, MIRRORS);
  // White vertex colours leave the colour of each mirror unchanged when a material multiplies them
  // in. The clone gives an array of the right size without overwriting the plane's positions.
  mirrors.geometry.setAttribute('color', tops.geometry.getAttribute('position').clone());
  mirrors.geometry.getAttribute('color').array.fill(1);
  track(mirrors);
  const random = seededRandom(404);
  const aim = new Object3D();
  const tone = new Color();
  for (let k = 0; k < MIRRORS; k++) {
    // Equal steps in height with a golden angle between neighbours spread the mirrors evenly over
    // the sphere, without rows or crowded poles.
    const y = 1 - (2 * k) / (MIRRORS - 1);
    const angle = k * Math.PI * (3 - Math.sqrt(5));
    // At the poles rounding could push the value just below zero, and the root would be NaN.
    const ring = Math.sqrt(Math.max(0, 1 - y * y));
    aim.position.set(Math.cos(angle) * ring, y, Math.sin(angle) * ring).multiplyScalar(0.203);
    // The target lies on the same ray from the centre, so the mirror faces straight outwards. The
    // small random tilts come after this, because lookAt would erase them.
    aim.lookAt(aim.position.clone().multiplyScalar(2));
    aim.rotateX((random() - 0.5) * 0.35);
    aim.rotateY((random() - 0.5) * 0.35);
    // The matrix is not refreshed by the calls above; without this line each mirror would get the
    // pose of the one before.
    aim.updateMatrix();
    mirrors.setMatrixAt(k, aim.matrix);
    mirrors.setColorAt(
      k,
      hslColor(0.58 + 0.1 * random(), 0.15 + 0.2 * random(), 0.35 + 0.6 * random(), tone),
    );
  }
  ball.add(mirrors);
  halo(hung, [0, -0.85, 0], 1.1, '#cfe0ff', 0.3);

  const half = den.light.half;
  // How far the spots roam, shorter near the edge of the room: with half = 3 and the item at x =
  // 1, z = 0.5 it is 3 - 0.35 - 1 = 1.65. The result is held between 1.2 and 3.4.
  const reach = Math.min(3.4, Math.max(1.2, half - 0.35 - Math.max(Math.abs(item.x), Math.abs(item.z))));
  const matrix = new Matrix4();
  const put = (to: InstancedMesh, n: number, x: number, y: number, z: number, wide: number, deep = wide) =>
    to.setMatrixAt(n, matrix.makeScale(wide, 1, deep).setPosition(x, y, z));
  for (let n = 0; n < 16; n++) {
    // The upper two bits of n pick the column and the lower two the row: n = 6 gives column 1, row
    // 2, so x = -0.25 and z = 0.25.
    const [x, z] = [-0.75 + 0.5 * (n >> 2), -0.75 + 0.5 * (n & 3)];
    put(tops, n, x, 0.042, z, 0.46);
    // Lower than the top of the base at 0.04, so the glow shows just where it spreads past the
    // edge.
    put(spill, n, x * 1.35, 0.026, z * 1.35, 1.3);
  }
  let turned = 0;
  den.enlist(motionOf(den).steps, (time, step, music) => {
    // The angle is summed step by step, so a change of speed when music starts or stops does not
    // make the ball jump.
    turned += step * (music ? 1.1 : 0.3);
    ball.rotation.y = turned;
    const beat = Math.floor(BEATS_PER_SECOND * time);
    const since = BEATS_PER_SECOND * time - beat;
    // The change takes the first half of a beat and then holds: at time 1.3 the beat is 2, since
    // is 0.6 and the glide is already complete.
    const glide = ease(Math.min(1, since * 2));
    for (let n = 0; n < 16; n++) {
      const [i, j] = [n >> 2, n & 3];
      // The state of this beat is the starting state of the next, so brightness carries on without
      // a jump at the boundary.
      const [before, now] = [beat - 1, beat].map((b) => (chance(i, j, b) > 0.45 ? 1 : 0)) as [number, number];
      const lit = before + (now - before) * glide;
      const level = music ? 0.16 + 0.84 * lit : 0.62 + 0.12 * Math.sin(0.8 * time + 0.7 * i + j);
      const hue = music ? 0.1 * time + 0.09 * (i + j) : 0.03 * time + 0.06 * (i + j);
      hslColor(hue, 0.95, 0.52, tone).multiplyScalar(1.9 * level);
      tops.setColorAt(n, tone);
      // The tile has already copied the full colour, so halving it in place here dims just the
      // glow. The order of these two calls matters.
      spill.setColorAt(n, tone.multiplyScalar(0.5));
    }
    for (let k = 0; k < SPOTS; k++) {
      const far = 0.5 + ((k % 9) / 9) * (reach - 0.5);
      const angle = time * (0.25 + 0.07 * (k % 5)) * (music ? 1.6 : 1) + 2.4 * k;
      const size = 1.7 * (0.16 + 0.05 * (k % 3));
      // The factor 1.13 puts the two axes out of step, so a spot wanders instead of circling.
      put(spots, k, Math.cos(angle) * far, 0.066, Math.sin(1.13 * angle) * far, size, size * 0.62);
      spots.setColorAt(k, hslColor(0.05 * time + 0.13 * k, 0.7, 0.62, tone).multiplyScalar(music ? 1 : 0.5));
    }
    spots.instanceMatrix.needsUpdate = true;
    // The colour buffer does not exist until the first setColorAt, hence the check.
    for (const part of [tops, spill, spots]) if (part.instanceColor) part.instanceColor.needsUpdate = true;
  });
};
