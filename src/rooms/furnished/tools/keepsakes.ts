/*
 * Builds the more personal shelf pieces, such as prizes, games, records and cards, each in the
 * group it is given with y 0 as the surface beneath. Many hang their face parts in a tilted
 * holder, so those positions count from the holder's centre, while the stand goes straight into
 * the group. Thin layers are set slightly apart in z, and that order decides what is seen. A
 * cached shape is shared by all pieces that ask for its name, so a change of form needs a change
 * of name. Only the card reads the slot itself.
 */
import { CylinderGeometry, Group, Shape, TorusGeometry } from 'three';
import { DEFAULT_COVER_CROP } from '@/core/den/croppedImage';
import type { ShelfSlot } from '@/core/wire/den';
import { cutOut, panes, star, turned } from '@/rooms/three/shapes';
import { CARD_FACE, paintCard } from '../painters/card';
import { hangPicture } from './picture';
import type { DenTools } from './types';
import { uploadedPictures } from './uploadedPicture';

/** Builds a prop on the origin of its own group. `light` is its colour mixed with white. */
export type BuildProp = (den: DenTools, at: Group, colour: string, light: string, slot: ShelfSlot) => void;

/** A part that leans back, so that people who stand before the shelf see its face. */
function leaning(at: Group, y: number, z: number, tilt: number) {
  // Parts turn about the holder's origin, so y is the height of their centre, not of their foot. A
  // positive tilt takes the top backwards.
  const holder = new Group();
  holder.position.set(0, y, z);
  holder.rotation.x = -tilt;
  at.add(holder);
  return holder;
}

/**
 * The top of this base is at 0.075, where the column of the star trophy begins.
 */
function awardBase({ box, metalBox }: DenTools, at: Group) {
  box([0.1, 0.045, 0.1], [0, 0.0225, 0], '#1b1a1a', 0, at);
  box([0.076, 0.03, 0.076], [0, 0.06, 0], '#2a2624', 0, at);
  metalBox([0.06, 0.02, 0.004], [0, 0.0225, 0.051], '#c9a85a', 0.35, at);
}

function metalStar(
  den: DenTools,
  at: Group,
  colour: string,
  size: number,
  depth: number,
  y: number,
  z: number,
) {
  // The key holds both measures that shape the star, so the sizes used by the trophy, medal and
  // plaque don't get mixed up. Colour stays with the material.
  const geometry = den.cachedGeometry(`star ${size} ${depth}`, () =>
    cutOut(star(size, size * 0.42), depth, depth * 0.35, 1),
  );
  return den.mesh(geometry, den.metal(colour, 0.2), [0, y, z], at);
}

export const KEEPSAKES: Record<string, BuildProp> = {
  gameCase(den, at, colour, light) {
    const { box } = den;
    const lid = leaning(at, 0.095, 0, 0.12);
    box([0.14, 0.19, 0.02], [0, 0, 0], colour, 0, lid);
    // The fronts step outward: case 0.01, cover 0.0115, title 0.012, hills 0.0124, sun 0.0132,
    // hero 0.0134. On one plane they would flicker.
    box([0.122, 0.17, 0.003], [0.003, -0.004, 0.01], light, 0, lid);
    box([0.122, 0.03, 0.004], [0.003, 0.066, 0.01], '#f6f1e6', 0, lid);
    // A cover in three shapes: sun, hills, hero.
    den.cylinder(0.03, 0.03, 0.002, [0.02, 0.01, 0.0122], '#ffd36b', lid).rotation.x = Math.PI / 2;
    box([0.122, 0.045, 0.004], [0.003, -0.066, 0.0104], den.shade(colour, 0.4), 0, lid);
    box([0.016, 0.05, 0.004], [-0.02, -0.028, 0.0114], '#2a1d2e', 0, lid);
    den.ellipsoid([-0.02, 0.007, 0.0114], [0.012, 0.012, 0.003], '#2a1d2e', lid);
  },
  disc(den, at, colour) {
    den.woodBox([0.11, 0.018, 0.07], [0, 0.009, 0], '#5a3b26', at);
    for (const x of [-0.03, 0.03]) den.woodBox([0.012, 0.035, 0.03], [x, 0.03, 0], '#5a3b26', at);
    const face = leaning(at, 0.084, 0, 0.14);
    // Lays a thin cylinder facing forward. Each smaller disc is placed 0.0008 further out, so the
    // larger one before it remains visible as a ring: 0.055 on 0.065 leaves 0.01.
    const flat = (radius: number, z: number, look: Parameters<typeof den.mesh>[1]) => {
      const made = den.mesh(
        den.cachedGeometry(`disc ${radius}`, () => new CylinderGeometry(radius, radius, 0.003, 36)),
        look,
        [0, 0, z],
        face,
      );
      made.rotation.x = Math.PI / 2;
    };
    flat(0.065, 0, den.metal(colour, 0.25));
    // Rings of thin colour, as light splits on a real one.
    flat(0.055, 0.0008, den.metal('#b9a6e8', 0.25));
    flat(0.045, 0.0016, den.metal('#9fd3d8', 0.25));
    flat(0.034, 0.0024, den.metal(colour, 0.25));
    flat(0.02, 0.0032, den.material('#2a2018'));
    flat(0.008, 0.004, den.material('#e9e4da'));
  },
  controller({ box, cylinder, ellipsoid, woodBox }, at, colour, light) {
    woodBox([0.1, 0.014, 0.06], [0, 0.007, 0], '#5a3b26', at);
    woodBox([0.02, 0.05, 0.02], [0, 0.035, -0.01], '#5a3b26', at);
    // The negative tilt tips the front edge down and turns the upper side, with its sticks and
    // buttons, towards the viewer.
    const pad = leaning(at, 0.085, 0.005, -0.95);
    ellipsoid([0, 0, 0], [0.078, 0.017, 0.042], colour, pad);
    for (const side of [-1, 1]) {
      ellipsoid([side * 0.062, -0.004, 0.032], [0.026, 0.018, 0.046], colour, pad).rotation.y = side * 0.35;
      cylinder(0.011, 0.008, 0.014, [side * 0.026, 0.02, 0.018], '#1b1d22', pad);
    }
    // Two crossed bars make the direction pad. They share height and colour, so their overlap
    // doesn't show.
    box([0.026, 0.005, 0.009], [-0.05, 0.016, -0.005], light, 0, pad);
    box([0.009, 0.005, 0.026], [-0.05, 0.016, -0.005], light, 0, pad);
    // Offsets from the middle of the button group, which mirrors the pad at x -0.05.
    for (const [x, z, button] of [
      [0, -0.011, light],
      [0.011, 0, '#c84b3c'],
      [0, 0.011, '#5fae7a'],
      [-0.011, 0, '#4f8fd0'],
    ] as const)
      ellipsoid([0.05 + x, 0.0155, -0.005 + z], [0.005, 0.004, 0.005], button, pad);
  },
  starTrophy(den, at, colour) {
    awardBase(den, at);
    den.box([0.03, 0.1, 0.03], [0, 0.125, 0], '#efe9df', 0, at);
    // The collars hide both ends of the column, which runs from 0.075 to 0.175.
    for (const y of [0.078, 0.172]) den.metalCylinder(0.022, 0.008, [0, y, 0], colour, 0.2, at);
    metalStar(den, at, colour, 0.058, 0.016, 0.232, 0);
  },
  medal(den, at, colour) {
    den.woodBox([0.14, 0.02, 0.07], [0, 0.01, 0], '#4a3020', at);
    const holder = leaning(at, 0.105, -0.005, 0.16);
    den.woodBox([0.136, 0.186, 0.012], [0, 0, -0.007], '#5a3b26', holder);
    den.boxOf('soft', [0.12, 0.17, 0.012], [0, 0, -0.002], '#1f2a44', holder);
    for (const [side, ribbon] of [
      [-1, '#b3262d'],
      [1, '#2a56b8'],
    ] as const) {
      // The ribbons turn opposite ways and form a V. Half a ribbon's length, 0.041, times the sine
      // of 0.32 is about 0.013, which brings each lower end back to the middle, just above the
      // medal.
      den.box([0.022, 0.082, 0.003], [side * 0.013, 0.04, 0.006], ribbon, 0, holder).rotation.z =
        -side * 0.32;
      // Shares the ribbon's centre and turn, so the stripe stays along its middle, 0.0005 further
      // forward.
      den.box([0.005, 0.08, 0.003], [side * 0.013, 0.04, 0.0065], '#f3ead8', 0, holder).rotation.z =
        -side * 0.32;
    }
    den.metalCylinder(0.034, 0.006, [0, -0.03, 0.01], colour, 0.2, holder).rotation.x = Math.PI / 2;
    // Centred on the medal's front face at 0.013, so half the ring's thickness rises as a rim.
    den.mesh(
      den.cachedGeometry('medal rim', () => new TorusGeometry(0.032, 0.003, 6, 28)),
      den.metal(colour),
      [0, -0.03, 0.013],
      holder,
    );
    metalStar(den, holder, den.shade(colour, 0.82), 0.021, 0.005, -0.03, 0.015);
    den.mesh(
      den.cachedGeometry('medal ring', () => new TorusGeometry(0.007, 0.002, 6, 16)),
      den.metal(colour),
      [0, 0.007, 0.011],
      holder,
    );
  },
  plaque(den, at, colour) {
    den.woodBox([0.12, 0.018, 0.06], [0, 0.009, 0], '#2a1d16', at);
    const holder = leaning(at, 0.105, 0, 0.12);
    // Draws from the bottom tip up the right side, across the top and down the left. The left half
    // repeats the right with x negated, so a change to one needs the same in the other. The scale
    // works about the origin, which keeps the smaller plate in the middle of the wood.
    const shield = (scale: number) => {
      const shape = new Shape();
      shape.moveTo(0, -0.09 * scale);
      shape.bezierCurveTo(
        0.045 * scale,
        -0.065 * scale,
        0.07 * scale,
        -0.03 * scale,
        0.07 * scale,
        0.075 * scale,
      );
      shape.quadraticCurveTo(0.035 * scale, 0.07 * scale, 0, 0.088 * scale);
      shape.quadraticCurveTo(-0.035 * scale, 0.07 * scale, -0.07 * scale, 0.075 * scale);
      shape.bezierCurveTo(-0.07 * scale, -0.03 * scale, -0.045 * scale, -0.065 * scale, 0, -0.09 * scale);
      return shape;
    };
    den.mesh(
      den.cachedGeometry('shield', () => cutOut(shield(1), 0.016, 0.004)),
      den.finish('wood', '#7a4a2c'),
      [0, 0, 0],
      holder,
    );
    den.mesh(
      den.cachedGeometry('shield plate', () => cutOut(shield(0.78), 0.006, 0.002)),
      den.metal(den.shade(colour, 0.55), 0.35),
      [0, 0.002, 0.009],
      holder,
    );
    metalStar(den, holder, den.shade(colour, 1.25), 0.03, 0.006, 0.02, 0.014);
    den.metalBox([0.06, 0.018, 0.004], [0, -0.03, 0.013], den.shade(colour, 1.1), 0.35, holder);
  },
  card(den, at, colour, _light, { label, imageUrl, imageCrop }) {
    const holder = leaning(at, 0.112, 0, 0.1);
    den.woodBox([0.1, 0.016, 0.06], [0, 0.008, 0], '#2a2018', at);
    // An empty label falls back too, since || takes any falsy value.
    const name = label || 'MINT 10';
    // The canvas has 2500 pixels to the metre: 0.116 by 0.186 gives 290 by 465, so nothing is
    // stretched. The painter always gets colour and name; without an upload the picture list is
    // empty and the painted card is all there is.
    const face = uploadedPictures(
      den,
      `card ${colour} ${name}`,
      [290, 465],
      (context) => paintCard(context, colour, name),
      imageUrl ? [{ path: imageUrl, crop: imageCrop ?? DEFAULT_COVER_CROP, frame: CARD_FACE }] : [],
      () => den.say('A card picture could not load.'),
    );
    hangPicture(den, face, {
      size: [0.116, 0.186],
      at: [0, 0, 0.001],
      parent: holder,
      finish: 'polish',
    });
    // The backing ends at z 0, just behind the picture at 0.001. Both lie within the slab, which
    // reaches 0.007 either way.
    den.box([0.116, 0.186, 0.002], [0, 0, -0.001], '#e9e9e6', 0, holder);
    const slab = den.mesh(
      den.cachedGeometry('slab', () =>
        panes([
          [
            [0.13, 0.2, 0.014],
            [0, 0, 0],
          ],
        ]),
      ),
      den.glass('#f4f9ff', 0.1),
      [0, 0, 0],
      holder,
    );
    // Shadow maps take no account of transparency, so clear glass would throw the shadow of a
    // solid block.
    slab.castShadow = false;
  },
  figurine({ cylinder, ellipsoid, shade }, at, colour, light) {
    cylinder(0.045, 0.048, 0.016, [0, 0.008, 0], '#2a2018', at);
    // A small hero in a cape, hands on the hips.
    for (const side of [-1, 1]) {
      cylinder(0.012, 0.014, 0.06, [side * 0.015, 0.045, 0], shade(colour, 0.5), at).rotation.z = side * 0.12;
      const arm = cylinder(0.007, 0.008, 0.05, [side * 0.037, 0.105, 0.004], light, at);
      arm.rotation.z = side * 0.75;
      ellipsoid([side * 0.007, 0.166, 0.026], [0.0035, 0.005, 0.002], '#1c1614', at);
    }
    ellipsoid([0, 0.1, 0], [0.026, 0.038, 0.019], colour, at);
    // A cone pressed to 0.35 of its depth and set behind the body becomes the cape.
    cylinder(0.02, 0.045, 0.1, [0, 0.082, -0.016], '#d9a441', at).scale.z = 0.35;
    ellipsoid([0, 0.162, 0], [0.031, 0.03, 0.028], light, at);
    // Hair is a slightly larger shape than the head, moved up and back so that the face stays
    // free.
    ellipsoid([0, 0.174, -0.006], [0.033, 0.026, 0.029], shade(colour, 0.35), at);
  },
  cards({ box }, at, colour, light) {
    for (let n = 0; n < 3; n++) {
      // The three packs fan out with turns of 0.3, 0.1 and -0.1 while x goes from -0.012 to 0.012.
      const turn = 0.3 - 0.2 * n;
      const x = 0.012 * n - 0.012;
      box([0.09, 0.011, 0.13], [x, 0.006 + 0.013 * n, 0], n === 2 ? light : colour, 0, at).rotation.y = turn;
      // Only the top pack shows its face. Its upper side is at 0.0375, where the pale sheet is
      // centred.
      if (n < 2) continue;
      box([0.076, 0.002, 0.116], [x, 0.0375, 0], '#f6efe0', 0, at).rotation.y = turn;
      box([0.034, 0.002, 0.034], [x, 0.0385, 0], colour, 0, at).rotation.y = turn + Math.PI / 4;
    }
  },
  crystal(den, at, colour) {
    den.mesh(
      den.cachedGeometry('crystal foot', () =>
        turned([
          [0, 0],
          [0.055, 0],
          [0.056, 0.01],
          [0.04, 0.022],
          [0, 0.026],
        ]),
      ),
      den.finish('wood', '#3a2a20'),
      [0, 0, 0],
      at,
    );
    // The glow and flat shading set below would spread to other things if this material were
    // shared with them. The five shards do share it.
    const gem = den.ownMaterial('polish', colour);
    gem.emissive.set(colour);
    gem.emissiveIntensity = 0.35;
    gem.flatShading = true;
    // Each row holds x, z, radius, height, lean and turn.
    for (const [x, z, radius, height, lean, turn] of [
      [0, 0, 0.024, 0.17, 0.04, 0.2],
      [0.024, 0.01, 0.017, 0.11, 0.4, 1],
      [-0.024, 0.006, 0.018, 0.12, -0.36, 2],
      [0.004, 0.026, 0.013, 0.075, 0.1, 0.6],
      [-0.008, -0.022, 0.015, 0.1, -0.12, 1.4],
    ] as const) {
      const shard = den.mesh(
        den.cachedGeometry('shard', () =>
          turned(
            [
              [0.62, 0],
              [1, 0.72],
              [0, 1],
            ],
            6,
          ),
        ),
        gem,
        [x, 0.018, z],
        at,
      );
      // The cached shard has a height and greatest radius of 1, so the scale gives its real size.
      // Its root at 0.018 is sunk in the foot, whose middle rises to 0.026.
      shard.scale.set(radius, height, radius);
      // A shard tips further forward the nearer the front it stands: z 0.026 gives 0.312 radians,
      // and a negative z tips it back.
      shard.rotation.set(z * 12, turn, -lean);
    }
  },
  vinyl(den, at, colour, light) {
    const sleeve = leaning(at, 0.12, 0, 0.16);
    const round = (radius: number, x: number, z: number, tint: string) => {
      den.cylinder(radius, radius, 0.003, [x, 0, z], tint, sleeve).rotation.x = Math.PI / 2;
    };
    // The record lies behind the sleeve. Its edge reaches x 0.163 and the sleeve ends at 0.12, so
    // 0.043 of it peeps out.
    round(0.108, 0.055, -0.003, '#141414');
    round(0.034, 0.055, -0.001, colour);
    den.box([0.24, 0.24, 0.006], [0, 0, 0.003], light, 0, sleeve);
    // The printed rings get smaller as they come forward by 0.0008 each, so none hides the next.
    round(0.08, 0, 0.006, colour);
    round(0.055, 0, 0.0068, '#f6efe0');
    round(0.03, 0, 0.0076, den.shade(colour, 0.35));
    den.box([0.2, 0.012, 0.002], [0, 0.1, 0.0065], den.shade(colour, 0.35), 0, sleeve);
  },
};
