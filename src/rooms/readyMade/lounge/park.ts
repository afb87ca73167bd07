/*
 * Sets the scenery around the room and returns a loader for its pictures. The lawn starts with a
 * plain picture; trees and shrubs are then put together from three shared crown shapes and a small
 * set of leaf materials. Each tree also adds a flat patch to a common list, which is merged into
 * one shade mesh after the last tree stands. A sky dome closes the view. The meadow picture is
 * fetched only when the caller runs the returned function.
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
  PlaneGeometry,
  ShaderMaterial,
  SphereGeometry,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { softDisc } from '@/core/three/softDisc';
import { loadPicture, plainPicture } from '@/rooms/three/pictures';
import { crown, leafMaterials } from '../furniture/foliage';
import type { RoomKit } from '../kit/bakedRoomKit';

// Lighter than the crowns should look, because the leaf picture darkens them.
const LEAVES = ['#7b9160', '#93a169', '#a3a878', '#d9b3ac'];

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
  // Starting with a picture already in the map slot means the meadow can replace it later without
  // the material's shader having to be rebuilt.
  const lawn = kit.track(new MeshBasicMaterial({ map: plainPicture, color: '#c9cc9c' }));
  const ground = new Mesh(kit.track(new CircleGeometry(600, 48).rotateX(-Math.PI / 2)), lawn);
  ground.name = 'lounge-ground';
  ground.position.y = -0.3;
  kit.root.add(ground);

  const { materials, ready } = leafMaterials(kit, 'foliage', LEAVES);
  const crowns = [0, 1, 2].map(() => kit.track(crown(kit.random, 44, 0.56)));
  const trunk = kit.track(new CylinderGeometry(0.13, 0.22, 3.5, 9));
  const shade: BufferGeometry[] = [];
  // The index k varies the trees without further random draws: it sets the turn of the crown, a
  // small lift and the leaf colour.
  const place = (x: number, z: number, k: number) => {
    // Trees of one size, all equally high, would look like a fence.
    const grown = 0.82 + 0.42 * kit.random();
    // The stretched trunk is 4.2 * grown tall, so its foot comes out at -0.2 - 0.1 * grown, close
    // to the lawn at -0.3 for small and large trees alike.
    const wood = kit.mesh(trunk, kit.material('#6b5a48'), [x, 2 * grown - 0.2, z]);
    wood.scale.set(grown * 1.25, grown * 1.2, grown * 1.25);
    Object.assign(wood.userData, { noShade: true, lightStep: 1.3 });
    // The patch lies 0.03 above the lawn so that the two don't flicker, and is shifted sideways as
    // if the light fell at a slant.
    shade.push(new PlaneGeometry(7, 7).rotateX(-Math.PI / 2).translate(x + 1.2, -0.27, z - 0.8));
    // Behind the walls a tree is only seen from above.
    for (const [i, [dx, y, dz, size]] of CROWN.slice(0, x < -15 ? 6 : 3).entries()) {
      // Boughs turn together about the trunk, 2.1 radians further for each k, so the same list of
      // offsets doesn't show as a repeated tree. At k = 0 they stand just as listed.
      const turn = k * 2.1;
      // k % 3 keeps trees to the first three leaf colours; the fourth is left to the shrubs.
      const ball = kit.mesh(crowns[i % 3] as BufferGeometry, materials[k % 3] as Material, [
        x + grown * (dx * Math.cos(turn) + dz * Math.sin(turn)),
        grown * y + 0.3 * Math.sin(k),
        z + grown * (dz * Math.cos(turn) - dx * Math.sin(turn)),
      ]);
      ball.scale.set(size * grown, size * grown * 0.86, size * grown);
      ball.rotation.y = k + i * 2;
      ball.userData.noShade = true;
    }
  };
  // Rows along both sides at x = 17, 21 and 25 either way, with z from -23 to 25. The right side
  // uses i + 1, so trees facing each other differ in turn and colour.
  for (let i = 0; i < 17; i++) {
    place(-17 - 4 * (i % 3), -23 + 3 * i, i);
    place(17 + 4 * (i % 3), -23 + 3 * i, i + 1);
  }
  // These close the other two sides. Only the first pair, at x = -16, falls under the -15 limit
  // and gets all six boughs.
  for (let i = 0; i < 12; i++) {
    place(-16 + 3 * i, -17 - 4 * (i % 2), i + 2);
    place(-16 + 3 * i, 17 + 4 * (i % 2), i);
  }

  // Shrubs in loose groups close the view between the trunks; some are in blossom.
  for (let i = 0; i < 42; i++) {
    const size = 0.45 + 0.65 * kit.random();
    // Seven groups of six start 5.7 apart but spread over 3.4 at most, which leaves gaps of at
    // least 2.3 between group areas. The height follows the size, so small shrubs sit lower
    // instead of floating.
    const at = [
      -15.5 - 9 * kit.random(),
      0.5 * size - 0.35,
      -20 + 5.7 * Math.floor(i / 6) + 3.4 * kit.random(),
    ] as const;
    const shrub = kit.mesh(
      crowns[i % 3] as BufferGeometry,
      materials[i % 5 === 2 ? 3 : i % 3] as Material,
      at,
    );
    shrub.scale.set(size * 1.25, size, size * 1.25);
    shrub.rotation.y = i;
    shrub.userData.noShade = true;
  }
  // This has to come after both tree loops, since patches added later would miss the merge.
  // Writing no depth keeps the faint patches from hiding whatever is drawn after them.
  kit.root.add(
    new Mesh(
      kit.track(mergeGeometries(shade)),
      kit.track(
        new MeshBasicMaterial({
          map: kit.canvasTexture(
            64,
            softDisc(64, [
              [0, 'rgba(24,38,20,.28)'],
              [0.6, 'rgba(24,38,20,.28)'],
              [1, 'rgba(24,38,20,0)'],
            ]),
          ),
          transparent: true,
          depthWrite: false,
        }),
      ),
    ),
  );

  // Colour depends on the direction from the dome's centre, with d.y as the sine of the elevation.
  // Each mix paints over the one before it, so the order runs from far to near. The waves use
  // whole multiples of turn, so the outline meets itself where atan jumps from pi to -pi. The lawn
  // reaches out to 600, but the dome at 170 covers what lies beyond it.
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
            // The wood at the end of the park, crown by crown.
            float crowns = abs(sin(turn * 47. + 2. * sin(turn * 19.))) * .007 + abs(sin(turn * 113.)) * .003;
            float top = .046 + .012 * hills(turn, 11.) + crowns;
            c = mix(c, mix(vec3(.27, .36, .22), vec3(.47, .56, .34), smoothstep(top - .03, top, d.y)), smoothstep(.0, .002, top - d.y));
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

  // Both loads must succeed before the lawn changes; if either fails, the plain picture stays. The
  // disc is 1200 across, so 300 repeats make each tile 4 units wide.
  return async () => {
    const [grass] = await Promise.all([loadPicture('campground/meadow-diff.jpg'), ready()]);
    kit.track(grass).repeat.set(300, 300);
    lawn.map = grass;
  };
}
