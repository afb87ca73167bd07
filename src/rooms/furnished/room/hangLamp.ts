import { DoubleSide, Group, type Mesh, SpotLight } from 'three';
import type { PendantLamp } from '@/core/wire/den';
import { OLD_BRASS } from '@/rooms/three/metals';
import type { DenTools } from '../tools/types';

/** The lamp over the middle of the room. */
export function hangLamp(
  den: DenTools,
  ceiling: Group,
  { x, z, hidden, brightness }: PendantLamp,
  fill: number,
) {
  if (hidden) return undefined;
  const { cylinder, ellipsoid, halo, light, ownMaterial, settle, track } = den;
  const hung = settle(new Group(), ceiling);
  hung.name = 'hanging-lamp';
  hung.position.set(x, 0, z);
  cylinder(0.007, 0.007, 0.9, [0, 2.95, 0], '#2a2018', hung);
  cylinder(0.06, 0.07, 0.03, [0, 3.385, 0], OLD_BRASS, hung);
  cylinder(0.035, 0.11, 0.09, [0, 2.55, 0], OLD_BRASS, hung);
  const tin = ownMaterial('polish', '#c98a2e');
  Object.assign(tin, { side: DoubleSide, roughness: 0.45 });
  const cone = cylinder(0.12, 0.42, 0.3, [0, 2.38, 0], '#c98a2e', hung);
  cone.geometry = track(withoutLids(cone.geometry));
  cone.material = tin;
  cone.castShadow = false;
  ellipsoid([0, 2.28, 0], [0.06, 0.065, 0.06], '#fff1cc', hung, false, true).castShadow = false;
  halo(hung, [0, 2.26, 0], 1.5, '#ffd79a', 0.5);

  const lamp = new SpotLight('#ffd79a', 26 * fill * (brightness ?? 1), 7, 0.9, 0.7, 2);
  lamp.position.set(x, 2.25, z);
  lamp.target.position.set(x, 0, z);
  settle(lamp);
  settle(lamp.target);
  light.lamp(x, z, 4.2, 0.42 * fill);
  // It owns the picture of its shadows.
  return track(lamp);
}

/**
 * Draws the shadows that a lamp throws once and keeps them: nothing that was merged ever moves. Drawing them
 * in every frame would double the cost of the room.
 */
export function keepShadows(lamp: SpotLight, still: Mesh[], watched: Mesh) {
  lamp.castShadow = true;
  lamp.shadow.mapSize.set(2048, 2048);
  lamp.shadow.camera.near = 0.3;
  Object.assign(lamp.shadow, {
    autoUpdate: false,
    needsUpdate: true,
    bias: -0.002,
    normalBias: 0.025,
    radius: 4,
  });
  for (const part of still) part.castShadow = true;
  watched.onAfterRender = () => {
    for (const part of still) part.castShadow = false;
    watched.onAfterRender = () => undefined;
  };
}

function withoutLids(geometry: Mesh['geometry']) {
  const open = geometry.clone();
  const side = geometry.groups[0];
  if (side) open.setDrawRange(side.start, side.count);
  open.clearGroups();
  return open;
}
