/*
 * Shapes one boulder, paints one mossy picture for it, and places both at each entry of `BOULDERS`
 * with its own size and turn. The picture's rows follow the stone's height, so moss painted at the
 * top of the canvas ends up on top of the stone. Each stone also gets a box collider.
 */
import { Float32BufferAttribute, IcosahedronGeometry, MeshStandardMaterial } from 'three';
import { mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { disc, type Paint } from '@/core/three/paint';
import { seededRandom } from '@/core/three/random';
import type { RoomKit } from '../kit/bakedRoomKit';
import { BOULDERS } from './clearing';

const PICTURE = { width: 512, height: 256 };
const MOSS = ['#4d5f38', '#57683f', '#647648', '#465833', '#6d7d4c'];
const STONE = ['#7d776a', '#989282', '#8a8475', '#a19b8b'];

/** Half sunk into the ground and grown over, or they look like things that somebody put there. */
export function layBoulders(kit: RoomKit): void {
  const shape = kit.track(boulder());
  const map = kit.srgbTexture(PICTURE.width, PICTURE.height, paintMossyStone);
  const surface = kit.track(new MeshStandardMaterial({ map, roughness: 1 }));
  for (const [x, z, size] of BOULDERS) {
    // Squashed to 0.65 and raised by 0.22, the stone meets ground level at about -0.34 of its own
    // height.
    const made = kit.mesh(shape, surface, [x, 0.22 * size, z]);
    made.scale.set(size, 0.65 * size, 0.85 * size);
    made.rotation.y = x;
    made.userData.lightStep = 0.9;
    kit.collider([1.6 * size, size, 1.4 * size], [x, 0.4 * size, z]);
  }
}

function boulder() {
  const flat = new IcosahedronGeometry(1, 4);
  // Vertices merge only where all their attributes agree. With normals and uv gone, position alone
  // decides, and the normals computed later run smoothly across the faces.
  flat.deleteAttribute('normal');
  flat.deleteAttribute('uv');
  const made = mergeVertices(flat, 1e-4);
  const at = made.getAttribute('position');
  const uv = new Float32Array(at.count * 2);
  for (let i = 0; i < at.count; i++) {
    const [x, y, z] = [at.getX(i), at.getY(i), at.getZ(i)];
    // Broad faces with worn edges between them.
    const chip =
      0.9 +
      0.1 * Math.sin(x * 3.1 + z * 2.3) +
      0.07 * Math.sin(y * 5.3 + x * 4.1) +
      0.05 * Math.abs(Math.sin(z * 4.7 + y * 3.9 + x * 2));
    // The cap cuts the crown into a slightly tilted flat top: at x 0.5 it lies at 0.81.
    at.setXYZ(i, x * chip, Math.min(y * chip, 0.78 + 0.06 * x), z * chip);
    // Once there and back round the stone, so that the picture has no seam.
    uv[i * 2] = Math.abs(Math.atan2(x, z)) / Math.PI;
    // Height 0.3 lands on the middle of the picture; the clamp keeps the ends off its borders.
    uv[i * 2 + 1] = Math.min(0.99, Math.max(0.01, (y + 0.4) / 1.4));
  }
  made.setAttribute('uv', new Float32BufferAttribute(uv, 2));
  made.computeVertexNormals();
  return made;
}

/** Moss lies on top and runs down where water does. */
const paintMossyStone: Paint = (context) => {
  const { width, height } = PICTURE;
  const random = seededRandom(17);
  const pick = (colours: string[]) => colours[Math.floor(random() * colours.length)] as string;
  context.fillStyle = '#8d8778';
  context.fillRect(0, 0, width, height);
  for (let i = 0; i < 1800; i++)
    disc(context, pick(STONE), random() * width, random() * height, 1 + 3 * random());
  const edge = (x: number) =>
    height * (0.5 + 0.1 * Math.sin(x * 0.021) + 0.07 * Math.sin(x * 0.053 + 1) + 0.04 * Math.sin(x * 0.13));
  for (let i = 0; i < 9000; i++) {
    const [x, y] = [random() * width, random() * height];
    // The random part moves the limit between 42 pixels up and 28 down, which frays the edge of
    // the moss.
    if (y < edge(x) + 70 * (random() - 0.6)) disc(context, pick(MOSS), x, y, 2 + 3 * random());
  }
};
