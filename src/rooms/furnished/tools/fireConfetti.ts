/*
 * Throws paper scraps, foil scraps and ribbons out of a muzzle, with a short flash. The setup
 * creates the meshes and adds them to the room's root; after that the caller drives the burst by
 * calling move for each frame, which steps the flight and writes the new instance matrices and
 * ribbon points. When its time is up, move disposes of the burst and returns false, and it must
 * not be called again. Calling dispose ends a burst early. The scratch objects at module level are
 * shared by all bursts, so their values hold only until the next use.
 */
import {
  BufferAttribute,
  BufferGeometry,
  Color,
  DoubleSide,
  InstancedMesh,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  Object3D,
  PlaneGeometry,
  Quaternion,
  Sprite,
  SpriteMaterial,
  Vector3,
} from 'three';
import { studioReflections } from '@/rooms/three/studioReflections';
import { softDot } from './motion';
import { aboveRugs } from './rugs';
import type { DenTools } from './types';

export const CONFETTI_COLORS = ['#ff4d6d', '#4dd2ff', '#ffe14d', '#7dff6a', '#c77dff', '#ff9f1c'] as const;
/**
 * Has seven entries, the number by which the colour picks below take their remainder.
 */
const PALETTE = [...CONFETTI_COLORS, '#ffffff'];
const SECONDS = 10;
const STREAMERS = 14;
const TRAIL = 16;

const UP = new Vector3(0, 1, 0);
const put = new Object3D();
const flat = new Quaternion();

/**
 * One piece of paper or foil: its flight state here, its picture as instance number index of
 * sheet. In the air, angle turns it about axis; once landed, the same angle is its heading on the
 * floor.
 */
interface Scrap {
  sheet: InstancedMesh;
  index: number;
  foil: boolean;
  at: Vector3;
  speed: Vector3;
  axis: Vector3;
  spin: number;
  angle: number;
  landed: boolean;
}

export interface Burst {
  /** Takes the seconds since the last frame. Says false when the last scrap has gone. */
  move: (seconds: number) => boolean;
  dispose: () => void;
}

/** One burst from the muzzle of a cannon. Never seeded: every screen throws its own. */
export function fireConfetti(den: DenTools, muzzle: Object3D): Burst {
  const { random } = Math;
  const from = muzzle.getWorldPosition(new Vector3());
  const way = UP.clone().applyQuaternion(muzzle.getWorldQuaternion(new Quaternion()));
  // Gives a starting speed along the barrel plus a random spread. With 4.8, 3.6, 3.2 and 1.2 that
  // is 4.8 to 8.4 along the barrel, up to 1.6 either way in x and z, and up to 1.2 extra upward.
  const throwAt = (least: number, more: number, wide: number, lift: number) =>
    way
      .clone()
      .multiplyScalar(least + more * random())
      .add(new Vector3(wide * (random() - 0.5), lift * random(), wide * (random() - 0.5)));
  // What this burst must free itself. The dot texture and the studio reflections are not listed,
  // so they outlive it.
  const owned: { dispose: () => void }[] = [];
  const parts: Object3D[] = [];
  const scraps: Scrap[] = [];
  for (const [count, wide, high, foil] of [
    [120, 0.05, 0.03, false],
    [60, 0.04, 0.04, true],
  ] as const) {
    const look = new MeshStandardMaterial({
      side: DoubleSide,
      roughness: foil ? 0.22 : 0.7,
      metalness: foil ? 0.9 : 0,
    });
    if (foil) Object.assign(look, { envMap: studioReflections(), envMapIntensity: 1.4 });
    const sheet = new InstancedMesh(new PlaneGeometry(wide, high), look, count);
    owned.push(look, sheet, sheet.geometry);
    parts.push(sheet);
    for (let index = 0; index < count; index++) {
      sheet.setColorAt(index, new Color(PALETTE[(7 * index + (index % 5) + (foil ? 3 : 0)) % 7]));
      scraps.push({
        sheet,
        index,
        foil,
        at: from.clone(),
        speed: throwAt(4.8, 3.6, 3.2, 1.2),
        axis: new Vector3(random() - 0.5, random() - 0.5, random() - 0.5).normalize(),
        spin: 4 + 10 * random(),
        angle: 6 * random(),
        landed: false,
      });
    }
  }

  // Each trail point has two vertices, one for each edge of the ribbon: 14 × 16 × 2 makes 448.
  const points = STREAMERS * TRAIL * 2;
  const band = new BufferGeometry();
  const place = new BufferAttribute(new Float32Array(points * 3), 3);
  const tint = new BufferAttribute(new Float32Array(points * 3), 3);
  const index: number[] = [];
  const ribbons = Array.from({ length: STREAMERS }, (_, k) => {
    const colour = new Color(PALETTE[k % 7]);
    for (let m = 0; m < TRAIL * 2; m++) colour.toArray(tint.array, (k * TRAIL * 2 + m) * 3);
    for (let m = 0; m < TRAIL - 1; m++) {
      // Vertices a and a + 1 are the two edges at this point, a + 2 and a + 3 those at the next.
      // Two triangles fill the piece between. No piece joins one ribbon to the next, as m stops
      // one short.
      const a = (k * TRAIL + m) * 2;
      index.push(a, a + 1, a + 2, a + 1, a + 3, a + 2);
    }
    return {
      at: from.clone(),
      speed: throwAt(5, 3, 2.6, 1.4),
      trail: Array.from({ length: TRAIL }, () => from.clone()),
      phase: 6 * random(),
      landed: false,
    };
  });
  band.setAttribute('position', place).setAttribute('color', tint).setIndex(index);
  const silk = new MeshBasicMaterial({ vertexColors: true, side: DoubleSide });
  const streamers = new Mesh(band, silk);
  owned.push(band, silk);
  const puff = new SpriteMaterial({
    map: softDot(den),
    color: '#fff6e8',
    transparent: true,
    depthWrite: false,
  });
  const flash = new Sprite(puff);
  flash.position.copy(from).addScaledVector(way, 0.1);
  owned.push(puff);
  parts.push(streamers, flash);
  for (const part of parts) {
    // The pieces fly far from where they began, and three.js would go on culling by bounds worked
    // out earlier, so the burst could vanish while in view.
    part.frustumCulled = false;
    den.root.add(part);
  }

  const floor = aboveRugs(den);
  let spent = 0;
  const side = new Vector3();
  const dispose = () => {
    for (const part of parts) part.removeFromParent();
    for (const thing of owned) thing.dispose();
  };
  const move = (seconds: number) => {
    // A page that slept goes on where it stopped.
    const step = Math.min(0.05, seconds);
    // Adds up the capped steps, not real time: ten seconds take at least 200 calls.
    spent += step;
    for (const [n, scrap] of scraps.entries()) {
      if (!scrap.landed) {
        // Exponential drag slows a piece equally over one long step or two half ones. Drag and
        // pull together set the falling speed it nears: 5 / 1 = 5 for foil, 3.6 / 1.5 = 2.4 for
        // paper.
        scrap.speed.multiplyScalar(Math.exp(-(scrap.foil ? 1 : 1.5) * step));
        scrap.speed.y -= (scrap.foil ? 5 : 3.6) * step;
        scrap.at.addScaledVector(scrap.speed, step);
        // The sway moves the place and not the speed, so it never builds up. Adding n keeps
        // neighbours out of step.
        scrap.at.x += 0.004 * Math.sin(8 * spent + n);
        scrap.at.z += 0.004 * Math.cos(7 * spent + n);
        scrap.angle += scrap.spin * step;
        scrap.landed = scrap.at.y <= floor;
        // Five heights, 0.0004 apart, keep most overlapping scraps from flickering in one plane.
        if (scrap.landed) scrap.at.y = floor + 0.0004 * (n % 5);
      }
      put.position.copy(scrap.at);
      // The sheet is modelled upright, facing z. The right-hand turn acts first and lays it flat,
      // then the turn about UP gives its heading.
      if (scrap.landed)
        put.quaternion
          .setFromAxisAngle(UP, scrap.angle)
          .multiply(flat.setFromAxisAngle(side.set(1, 0, 0), -Math.PI / 2));
      else put.quaternion.setFromAxisAngle(scrap.axis, scrap.angle);
      put.updateMatrix();
      scrap.sheet.setMatrixAt(scrap.index, put.matrix);
      scrap.sheet.instanceMatrix.needsUpdate = true;
    }
    for (const [k, ribbon] of ribbons.entries()) {
      if (!ribbon.landed) {
        ribbon.speed.multiplyScalar(Math.exp(-1.2 * step));
        ribbon.speed.y -= 2.6 * step;
        ribbon.at.addScaledVector(ribbon.speed, step);
        ribbon.landed = ribbon.at.y <= floor;
        if (ribbon.landed) ribbon.at.y = floor;
        // Drops the oldest point and puts the newest first, so the length stays at TRAIL. The
        // clone matters, since ribbon.at goes on changing.
        ribbon.trail.pop();
        ribbon.trail.unshift(ribbon.at.clone());
      }
      for (const [m, point] of ribbon.trail.entries()) {
        // The path direction crossed with UP gives a level vector across the ribbon. It is zero at
        // the last point, where points coincide as they all do at the start, and on a vertical
        // path; the x axis then steps in, or the ribbon would have no width there.
        side.copy(point).sub(ribbon.trail[m + 1] ?? point);
        side.cross(UP);
        if (side.lengthSq() < 1e-10) side.set(1, 0, 0);
        side.setLength(0.011);
        // The ripple is nothing at the head and grows towards the tail. It also runs on after
        // landing.
        const lift = 0.014 * (m / TRAIL) * Math.sin(9 * spent + ribbon.phase + 0.9 * m);
        const at = (k * TRAIL + m) * 2;
        place.setXYZ(at, point.x + side.x, point.y + lift, point.z + side.z);
        place.setXYZ(at + 1, point.x - side.x, point.y + lift, point.z - side.z);
      }
    }
    place.needsUpdate = true;
    // The flash fades out after about 0.39 seconds, since 0.85 / 2.2 = 0.386.
    puff.opacity = Math.max(0, 0.85 - 2.2 * spent);
    flash.visible = puff.opacity > 0;
    flash.scale.setScalar(0.12 + 1.1 * spent);
    if (spent < SECONDS) return true;
    dispose();
    return false;
  };
  return { move, dispose };
}
