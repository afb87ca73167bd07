/*
 * Dresses a clone of one body in garments cut from both, and bends everything to the chosen
 * proportions. `buildStudioCharacter` hands `outfit` to the avatar builder as a callback, which
 * gets the cloned scene. There the old meshes make way for new ones, joined by kind and bound to
 * one new skeleton; the eye mesh stays and gets new contents. Bones and points go through the same
 * bend, or the skin would no longer fit its joints. What is created on the way passes through
 * `own`, to be disposed of with the figure.
 */
import {
  type Bone,
  Color,
  DoubleSide,
  Matrix4,
  MeshStandardMaterial,
  type Object3D,
  Skeleton,
  SkinnedMesh,
  type Vector3,
} from 'three';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import type { Appearance } from '@/core/wire/characters';
import { bendShape } from './bendShape';
import type { CharacterArt } from './characterArt';
import type { DressFigure } from './dressing';
import { moveStylesOf } from './figureClock';
import { instantiateDressedAvatar } from './instantiateDressedAvatar';
import { drawJacketPattern } from './jacketPattern';
import { geometryOf, joinShapes, type PartShape } from './partShape';
import { studioBodyBend } from './shapeStudioBody';
import { placeOf, readStudioBase, type StudioBase, skinnedMeshes } from './studioBase';
import { blinks, studioEyes } from './studioEyes';
import { cutGarments } from './studioGarments';
import { visibleSkin } from './studioSkin';

const JACKET = 2;
const SKIRT = 2;
/** This skirt is so wide that its hem would stand above the thighs. */
const FLARED_ON_LAP = 0.42;

interface Piece {
  shape: PartShape;
  tint: Color;
}

/** Dresses one of two bodies in garments of both, and gives it the proportions somebody chose. */
export function buildStudioCharacter(
  male: GLTF,
  female: GLTF,
  appearance: Appearance,
  dress?: DressFigure,
  tablet = false,
): CharacterArt {
  // Both are read whatever the chosen body is, since garments may come from either.
  const bases = { masculine: readStudioBase(male), feminine: readStudioBase(female) };
  const base = bases[appearance.body];
  return instantiateDressedAvatar(
    base.model,
    appearance.height / 100,
    (scene, _, onDispose) => {
      // The callback below keeps this list itself, so it also finds what `outfit` adds later.
      const owned: { dispose(): void }[] = [];
      onDispose(() => {
        for (const thing of owned) thing.dispose();
      });
      outfit(scene, base, bases, appearance, (thing) => {
        owned.push(thing);
        return thing;
      });
    },
    dress,
    moveStylesOf(appearance, tablet),
  );
}

/**
 * Returns what it is given, so that a new object can be registered right where it is used.
 */
type Own = <Thing extends { dispose(): void }>(thing: Thing) => Thing;

function outfit(
  scene: Object3D,
  base: StudioBase,
  { masculine, feminine }: Record<Appearance['body'], StudioBase>,
  appearance: Appearance,
  own: Own,
): void {
  // `Number(true)` is 1, so meshes that blink sort to the front and the first of them is kept as
  // the eyes.
  const [eyes, ...others] = skinnedMeshes(scene).sort((a, b) => Number(blinks(b)) - Number(blinks(a)));
  if (!eyes) throw new Error('Anime base is missing eyes.');
  const home = eyes.parent as Object3D;
  for (const mesh of others) mesh.removeFromParent();

  const bend = studioBodyBend(base, appearance);
  const bones = [...eyes.skeleton.bones];
  moveBones(bones, base, bend);
  // `Skeleton` takes the bones' present world matrices as the rest pose. They must be moved and
  // updated before it is made, or the figure would be distorted even at rest.
  scene.updateMatrixWorld(true);
  const skeleton = own(new Skeleton(bones));

  const garments = cutGarments(masculine, feminine, appearance);
  const skirt = appearance.bottom === SKIRT;
  const jacket = appearance.top === JACKET;
  const plain = new Color('#ffffff');
  // Slightly brighter than the chosen colour; a full channel ends up at 1.08.
  const skin = new Color(appearance.skinColor).multiplyScalar(1.08);
  const top = { shape: garments.top, tint: new Color(appearance.topColor) };
  const solid: Piece[] = [
    { shape: visibleSkin(base, garments, appearance), tint: skin },
    { shape: garments.hair, tint: new Color(appearance.hairColor) },
    { shape: base.parts.detail, tint: plain },
  ];
  if (skirt) {
    solid.push({ shape: base.under, tint: plain });
    for (const bone of bones) if (bone.name === 'ClothFrontL') bone.userData.onLap = FLARED_ON_LAP;
  }
  const cloth: Piece[] = [
    { shape: garments.bottom, tint: new Color(appearance.bottomColor) },
    { shape: garments.shoes, tint: new Color(appearance.shoeColor) },
  ];
  // A jacket gets a mesh of its own further down, because its pattern must not reach the other
  // clothes.
  if (!jacket) cloth.push(top);

  // Joins the pieces, bends them as one shape and colours them patch by patch. The tint is
  // repeated for each patch: pieces with two patches and one patch give [a, a, b], in the order in
  // which they were joined.
  const add = (name: string, pieces: Piece[], options: { side?: typeof DoubleSide } = {}) => {
    const joined = joinShapes(pieces.map(({ shape }) => shape));
    const geometry = geometryOf(
      bend ? bendShape(joined, bend) : joined,
      pieces.flatMap(({ shape, tint }) => shape.patches.map(() => tint)),
    );
    const material = own(new MeshStandardMaterial({ vertexColors: true, ...options }));
    const mesh = new SkinnedMesh(own(geometry), material);
    mesh.name = name;
    home.add(mesh);
    // The identity matrix says that the points already lie in the space in which the bones rest.
    mesh.bind(skeleton, new Matrix4());
    return material;
  };
  add('anime-body', solid);
  // Where garments were cut, their inside shows.
  add('anime-clothes', cloth, { side: DoubleSide });
  if (jacket)
    drawJacketPattern(add('anime-jacket', [top], { side: DoubleSide }), placeOf(base, 'J_Bip_C_Hips').y);

  eyes.geometry = own(studioEyes(base, appearance.eyeColor));
  eyes.material = own(new MeshStandardMaterial({ vertexColors: true }));
  // The kept mesh was still bound to its old skeleton, whose rest pose doesn't know the moved
  // bones.
  eyes.bind(skeleton, new Matrix4());
}

/** All bones stand unturned at rest, so a bone's place is its distance from its parent. */
function moveBones(bones: Bone[], base: StudioBase, bend: ReturnType<typeof studioBodyBend>) {
  // Without a bend the bones already stand where they belong.
  if (!bend) return;
  // All places are bent first and made relative afterwards. If parent and child end up at heights
  // 1.1 and 1.5, the child's own position is 0.4. `base.places` must have the order of `bones`.
  const places = new Map<Object3D | null, Vector3>();
  for (const [index, bone] of bones.entries()) {
    const place = (base.places[index] as Vector3).clone();
    bend(place);
    places.set(bone, place);
  }
  for (const bone of bones) {
    // A bone whose parent isn't in the skeleton has nothing to subtract and keeps its bent place
    // as it is.
    const parent = places.get(bone.parent);
    bone.position.copy(places.get(bone) as Vector3);
    if (parent) bone.position.sub(parent);
  }
}
