import { type BufferGeometry, CircleGeometry, type Group, PlaneGeometry } from 'three';
import { RUG_PATTERNS, rugPatternColor } from '@/core/den/itemOptions';
import { seededRandom } from '@/core/three/random';
import type { DenItem } from '@/core/wire/den';
import { paintRug, type RugPattern } from '../painters/rug';
import { keptPicture } from '../tools/kept';
import { layRug } from '../tools/rugs';
import type { DenTools, Piece } from '../tools/types';

function rug(
  den: DenTools,
  group: Group,
  item: DenItem,
  colour: string,
  shape: 'rect' | 'round',
  surface: BufferGeometry,
) {
  const known = item.variant && Object.hasOwn(RUG_PATTERNS, item.variant);
  const pattern = known ? (item.variant as RugPattern) : 'classic';
  const thick = pattern === 'shag' ? 0.035 : 0.02;
  const { below, lift } = layRug(den);
  const [width, height] = shape === 'rect' ? [1100, 667] : [1024, 1024];
  const accent = item.accentColor ?? rugPatternColor(colour);
  const cloth = den.ownMaterial('soft');
  cloth.map = keptPicture(den, `rug ${shape} ${pattern} ${colour} ${accent}`, width, height, (context) =>
    paintRug(context, shape, width, height, pattern, colour, accent, seededRandom(7331)),
  );
  cloth.alphaTest = 0.4;
  // From above, thirty metres away, a hair is less than the depth buffer can tell apart. At flat angles depth grows
  // so fast from pixel to pixel that corners, which are rounded to parts of one, need a share of that slope. More of
  // it would show rugs through the feet of furniture.
  Object.assign(cloth, {
    polygonOffset: true,
    polygonOffsetFactor: -Math.min(1, 0.25 * below),
    polygonOffsetUnits: -4 * below,
  });
  cloth.bumpScale = pattern === 'shag' ? 3 : 0.8;
  const top = den.mesh(surface, cloth, [0, thick + 0.002 + lift, 0], group);
  top.rotation.x = -Math.PI / 2;
  top.castShadow = false;
  return thick;
}

export const rugRect: Piece = (den) => (group, item, colour) => {
  const thick = rug(den, group, item, colour, 'rect', new PlaneGeometry(3.3, 2));
  den.box([3, thick, 2], [0, thick / 2, 0], den.shade(colour, 0.8), 0, group).castShadow = false;
};

export const rugRound: Piece = (den) => (group, item, colour) => {
  const thick = rug(den, group, item, colour, 'round', new CircleGeometry(1.3, 72));
  den.cylinder(1.3, 1.3, thick, [0, thick / 2, 0], den.shade(colour, 0.8), group).castShadow = false;
};
