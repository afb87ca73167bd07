/*
 * Builds a lawn, a belt of trees and a painted sky around the room. The meshes are added at once
 * in plain colours, and the returned function fetches the pictures later, so the caller has to run
 * it for the grass to appear. All the trees draw on a few shared geometries and leaf materials,
 * and a running number varies them.
 */
import {
  BackSide,
  type BufferGeometry,
  CircleGeometry,
  Color,
  CylinderGeometry,
  type Material,
  Mesh,
  MeshBasicMaterial,
  ShaderMaterial,
  SphereGeometry,
} from 'three';
import { crown, leafMaterials, loadPicture } from '../furniture/foliage';
import type { RoomKit } from '../kit/bakedRoomKit';

// Lighter than the crowns should look, because the leaf picture darkens them.
const LEAVES = ['#7b9160', '#93a169', '#a3a878'];

/** Boughs of one tree: sideways, height, forwards, radius. The first three alone still make a tree. */
const CROWN = [
  [0, 5.3, 0, 1.75],
  [-1.2, 4.2, 0.4, 1.5],
  [1.25, 4.4, -0.4, 1.45],
  [0.3, 3.7, 1.2, 1.15],
  [-0.4, 3.9, -1.3, 1.2],
  [0.9, 6.1, 0.5, 1.05],
] as const;

/** What stands outside the windows: lawn, trees, far hills and sky. Nothing of it throws shadows into the room. */
export function buildPark(kit: RoomKit) {
  const lawn = kit.track(new MeshBasicMaterial({ color: '#9fb384' }));
  const ground = new Mesh(kit.track(new CircleGeometry(600, 48).rotateX(-Math.PI / 2)), lawn);
  ground.name = 'lounge-ground';
  ground.position.y = -0.3;
  kit.root.add(ground);

  const { materials, ready } = leafMaterials(kit, 'foliage', LEAVES);
  // Three crown shapes are made once and shared by all the boughs.
  const crowns = [0, 1, 2].map(() => kit.track(crown(kit.random, 44, 0.56)));
  const trunk = kit.track(new CylinderGeometry(0.13, 0.22, 3.5, 9));
  // Plants one tree. The number k picks the leaf colour, turns the boughs about the trunk and
  // shifts their height by up to 0.3.
  const place = (x: number, z: number, k: number) => {
    const wood = kit.mesh(trunk, kit.material('#65503d'), [x, 1.65, z]);
    Object.assign(wood.userData, { noShade: true, lightStep: 4 });
    // Behind the walls a tree is only seen from above.
    for (const [i, [dx, y, dz, size]] of CROWN.slice(0, x < -15 ? 6 : 3).entries()) {
      // Turns the bough's offset about the trunk. For k = 1, an offset of -1.2 and 0.4 becomes
      // about 0.95 and 0.83, at the same distance.
      const turn = k * 2.1;
      const ball = kit.mesh(crowns[i % 3] as BufferGeometry, materials[k % 3] as Material, [
        x + dx * Math.cos(turn) + dz * Math.sin(turn),
        y + 0.3 * Math.sin(k),
        z + dz * Math.cos(turn) - dx * Math.sin(turn),
      ]);
      ball.scale.set(size, size * 0.86, size);
      ball.rotation.y = k + i * 2;
      ball.userData.noShade = true;
    }
  };
  // Staggered rows on both sides, 17, 21 and 25 out. The different k values keep opposite trees
  // from matching.
  for (let i = 0; i < 17; i++) {
    place(-17 - 4 * (i % 3), -23 + 3 * i, i);
    place(17 + 4 * (i % 3), -23 + 3 * i, i + 1);
  }
  for (let i = 0; i < 12; i++) {
    place(-16 + 3 * i, -17 - 4 * (i % 2), i + 2);
    place(-16 + 3 * i, 17 + 4 * (i % 2), i);
  }

  // Seen from inside, hence BackSide. The colour depends only on the direction from the sphere's
  // centre. The waves in hills use whole multiples of the angle, so the ridges join without a seam
  // where atan jumps, and their sum stays between -1 and 1: the far ridge varies by at most 0.022
  // around 0.074.
  const sky = new Mesh(
    kit.track(new SphereGeometry(170, 32, 16)),
    kit.track(
      new ShaderMaterial({
        side: BackSide,
        depthWrite: false,
        uniforms: { haze: { value: new Color('#cfdcdf') }, high: { value: new Color('#6ea3cf') } },
        vertexShader:
          'varying vec3 way; void main() { way = position; gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.); }',
        fragmentShader: `
          varying vec3 way; uniform vec3 haze; uniform vec3 high;
          float hills(float turn, float seed) { return .5 * sin(turn * 3. + seed) + .3 * sin(turn * 7. + seed * 2.) + .2 * sin(turn * 13. + seed * 5.); }
          void main() {
            vec3 d = normalize(way);
            float turn = atan(d.z, d.x);
            vec3 c = mix(haze, high, smoothstep(.0, .5, d.y)) * 1.35;
            // Three ranges of hills, each paler than the one before it.
            c = mix(c, vec3(.50, .62, .66), smoothstep(.0, .004, .074 + .022 * hills(turn, 1.) - d.y));
            c = mix(c, vec3(.38, .52, .50), smoothstep(.0, .004, .048 + .016 * hills(turn, 4.) - d.y));
            c = mix(c, vec3(.28, .42, .36), smoothstep(.0, .003, .022 + .008 * hills(turn, 8.) - d.y));
            gl_FragColor = vec4(c, 1.);
            #include <tonemapping_fragment>
            #include <colorspace_fragment>
          }`,
      }),
    ),
  );
  // Last, so that only the sky that shows is painted.
  sky.renderOrder = 2;
  kit.root.add(sky);

  return async () => {
    await ready();
    const grass = kit.track(await loadPicture('campground/meadow-diff.jpg'));
    // The disc is 1200 across, so 300 repeats make each tile 4 wide.
    grass.repeat.set(300, 300);
    lawn.map = grass;
    // The material started without a map, and three.js must rebuild its shader before a newly
    // added one shows.
    lawn.needsUpdate = true;
  };
}
