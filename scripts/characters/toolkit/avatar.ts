import type { AccessoryFit } from '@/characters/figure/accessories/accessoryFits';
import { cut } from './cut';
import type { Decal } from './face';
import type { Field } from './field';
import type { Material } from './figure';
import { glb } from './glb';
import { combed, type Lock } from './hair';
import type { Head } from './head';
import { type SculptOptions, type Surface, sculpt } from './mesh';
import type { Model } from './model';
import { AVATAR_BONES, LOOSE_BONES } from './names';
import { Person } from './person';
import type { Canvas, Face } from './portrait';
import { type Colour, colour, NEUTRAL, paint, tinted } from './shade';
import { follow, type Joints, type Role, type Skinning } from './skeleton';
import { clamp, smooth, type Vec3 } from './vector';

/** An area of another colour; with several borders it is what lies inside all of them. */
type Dye = [tone: string, ...borders: Field[]];

interface PieceOptions extends Partial<SculptOptions> {
  /** Brightness left in the deepest fold, and what folds do to the colour. */
  fold?: number;
  tint?: Colour;
  by?: (p: Vec3, n: Vec3) => Colour;
  dye?: Dye[];
  /** The bone it hangs on, or bends of its own; without either it bends with the body. */
  on?: Role;
  skinning?: Skinning;
}

interface HairOptions {
  triangles?: number;
  /** Colour by place. */
  tip?: (p: Vec3) => Colour;
  /** Too large for any hat, like a bun on top. */
  headgear?: boolean;
}

const PAINT: Material = { name: 'Paint' };
const EYES: Material = { name: 'Eyes' };

/** A ready-made look: all colours are painted on, so that the whole body is one draw and the eyes another. */
export class Avatar extends Person {
  private skin: Colour = NEUTRAL;
  private brow: Colour = NEUTRAL;
  /** Cells for hands, which shrink less than the body. */
  private readonly finger: number;

  constructor(joints: Joints, torso: number, size = 1) {
    super(joints, AVATAR_BONES, { torso, bend: 0.045 * size ** 0.5, size });
    this.finger = 0.0028 * size ** -0.7;
  }

  protected get canvas(): Canvas {
    return {
      node: 'Body',
      bone: this.names.head,
      skin: PAINT,
      skinTone: this.skin,
      brow: PAINT,
      browTone: this.brow,
      iris: EYES,
      ink: EYES,
    };
  }

  override face(head: Head, face: Face & { skin: string }) {
    this.skin = colour(face.skin);
    if (face.brows) this.brow = colour(face.brows.tone);
    super.face(head, face);
  }

  piece(tone: string, shape: Field, options: PieceOptions = {}, node = 'Body') {
    const { on, dye = [], fold = 0.55, tint, by, skinning = on ? this.on(on) : this.skinning } = options;
    const lay = (part: Surface, own: string) =>
      this.add(node, PAINT, part, paint(part, colour(own), { world: this.world, fold, tint, by }), skinning);
    let rest = sculpt(shape, { cell: 0.006, error: 0.0011, ...options, skinning });
    for (const [own, ...borders] of dye) {
      const { inside, outside } = cut(rest, borders);
      lay(inside, own);
      rest = outside;
    }
    lay(rest, tone);
  }

  /** What sits on the head for good: hoods, ears, hair ties. */
  onHead(tone: string, shape: Field, options: PieceOptions = {}) {
    this.piece(tone, shape, { on: 'head', ...options });
  }

  /** Hats of its own, which the app takes off for another one. Hair must go on below them. */
  headgear(tone: string, shape: Field, options: PieceOptions = {}) {
    this.piece(tone, shape, { on: 'head', ...options }, 'Body/Headgear');
  }

  /** For headgear in which anything else put on the head would vanish: the app takes it off for crowns and ears as well. */
  get asHat(): Skinning {
    return this.loose('hat', 'head');
  }

  /** For what stands out of a face: the app takes it off for masks. */
  get asBeard(): Skinning {
    return this.loose('beard', 'head');
  }

  /** For what hangs on the back: the app takes it off for wings, bags and capes. */
  get asLoad(): Skinning {
    return this.loose('load', 'chest');
  }

  private loose(kind: keyof typeof LOOSE_BONES, role: 'head' | 'chest'): Skinning {
    const name = LOOSE_BONES[kind];
    if (!this.bones.some((bone) => bone.name === name))
      this.bones.push({ name, parent: this.names[role], at: this.joints[role] });
    return follow(name);
  }

  /** Hands and bare arms. Fingers are the smallest thing people look at. */
  bare(tone: string, shape: Field, options: PieceOptions = {}) {
    this.piece(tone, shape, { cell: this.finger, fold: 0.75, tint: [1, 0.82, 0.78], ...options });
  }

  hair(tone: string, mane: Field, { triangles = 3600, tip, headgear = false }: HairOptions = {}) {
    this.locks(tone, combed(mane, this.head.centre, triangles), tip, headgear ? 'Body/Headgear' : 'Body');
  }

  /** Finished strands, or leaves that are made like them. */
  locks(
    tone: string,
    { surface, colours }: Lock,
    tip?: (p: Vec3) => Colour,
    node = 'Body',
    skinning = this.on('head'),
  ) {
    const base = colour(tone);
    const own = colours.map((shade, i) => {
      const [lit] = tinted([shade], tip?.(surface.points[i] as Vec3) ?? base) as [Colour];
      return lit.map((x) => Math.min(1, x)) as Colour;
    });
    this.add(node, PAINT, surface, own, skinning);
  }

  /** Drawings on the face: plasters, whiskers, lipstick. Those that blink belong to the eyes. */
  draw(...decals: Decal[]) {
    for (const { surface, colours, shut } of decals)
      this.add(shut ? 'Body/Eyes' : 'Body', shut ? EYES : PAINT, surface, colours, this.on('head'), shut);
  }

  /** Another build, bones included: `legs` scales their length, `girth` everything below the neck. */
  reshape({ legs = 1, girth = 1 }) {
    const [ankle, hip] = [0.32, 0.96];
    const move = ([x, y, z]: Vec3): Vec3 => {
      const wide = 1 + (girth - 1) * smooth(y, 1.45, 1.3);
      return [x * wide, y - (clamp(y, ankle, hip) - ankle) * (1 - legs), z * wide];
    };
    for (const { piece } of this.parts) {
      piece.points = piece.points.map(move);
      piece.shut = piece.shut?.map(move);
    }
    for (const bone of this.bones) bone.at = move(bone.at);
  }

  /**
   * `height` is how tall the app shows the look; `cover` is the thickness of its hair or hood over the skull, or the
   * whole fit for a head that is none.
   */
  model(file: string, height: number, cover: number | AccessoryFit): Model {
    return { file, height, fit: this.fit(cover, height), glb: () => glb(this, { roles: this.names }) };
  }
}
