import {
  type Accessor,
  type Animation,
  Document,
  Extension,
  type GLTF,
  type Mesh,
  type Node,
  NodeIO,
  VertexLayout,
  type WriterContext,
} from '@gltf-transform/core';
import { EXTMeshoptCompression, KHRMeshQuantization } from '@gltf-transform/extensions';
import { MeshoptEncoder } from 'meshoptimizer';
import type { Figure, Piece, Track } from './figure';
import type { Bone, Role } from './skeleton';
import { dot, sub, type Vec3 } from './vector';

export interface GlbOptions {
  /** Node above bones and parts. */
  armature?: string;
  /** Given for figures that are posed by role: turns the model to face -Z and lists which bone is which. */
  roles?: Record<Role, string>;
  /** The model looks along +X instead of +Z. */
  sideways?: boolean;
  /** One node per material instead of one mesh with several: for bases that are taken apart. */
  split?: boolean;
}

/** The humanoid table of an avatar file. The library has no ready-made writer for it. */
class AvatarTable extends Extension {
  static override readonly EXTENSION_NAME = 'VRM';
  override readonly extensionName = 'VRM';
  bones: { bone: string; node: Node }[] = [];
  blinking: Mesh[] = [];

  override read() {
    return this;
  }

  override write(context: WriterContext) {
    const json = context.jsonDoc.json as GLTF.IGLTF;
    const binds = this.blinking.map((mesh) => ({
      mesh: context.meshIndexMap.get(mesh),
      index: 0,
      weight: 100,
    }));
    json.extensions = {
      ...json.extensions,
      VRM: {
        specVersion: '0.0',
        humanoid: {
          humanBones: this.bones.map(({ bone, node }) => ({ bone, node: context.nodeIndexMap.get(node) })),
        },
        blendShapeMaster: {
          blendShapeGroups: binds.length ? [{ name: 'Blink', presetName: 'blink', binds }] : [],
        },
      },
    };
    return this;
  }
}

export async function glb(
  figure: Figure,
  { armature = 'Figure', roles, sideways, split }: GlbOptions,
): Promise<Uint8Array> {
  const doc = new Document();
  const buffer = doc.createBuffer();
  doc.createExtension(KHRMeshQuantization).setRequired(true);
  doc
    .createExtension(EXTMeshoptCompression)
    .setRequired(true)
    .setEncoderOptions({ method: EXTMeshoptCompression.EncoderMethod.FILTER });
  // Figures posed by role stand the other way round; a half turn keeps left and right true.
  const face = (p: Vec3): Vec3 => (roles ? [-p[0], p[1], -p[2]] : sideways ? [p[2], p[1], -p[0]] : p);
  const accessor = (type: string, array: Parameters<Accessor['setArray']>[0], normalised = false) =>
    doc
      .createAccessor()
      .setType(type as 'VEC3')
      .setArray(array)
      .setNormalized(normalised)
      .setBuffer(buffer);

  const root = doc.createNode(armature);
  doc.createScene('Scene').addChild(root);
  const nodes = new Map<string, Node>();
  for (const bone of figure.bones) {
    const parent = figure.bones.find((other) => other.name === bone.parent);
    const node = doc
      .createNode(bone.name)
      .setTranslation(inFrameOf(parent, bone, face))
      .setRotation(turnFrom(parent, bone));
    (parent ? (nodes.get(parent.name) as Node) : root).addChild(node);
    nodes.set(bone.name, node);
  }
  const skin = doc
    .createSkin('Bones')
    .setInverseBindMatrices(
      accessor('MAT4', Float32Array.from(figure.bones.flatMap((b) => inverse(b, face)))),
    );
  for (const node of nodes.values()) skin.addJoint(node);
  // Bones that no part follows cost nothing here, and every part then shares one order of bones.

  const materials = new Map<string, ReturnType<Document['createMaterial']>>();
  const meshes = new Map<string, { mesh: Mesh; node: Node }>();
  const blinking: Mesh[] = [];
  for (const part of figure.parts) {
    const { material } = part;
    const piece = ordered(part.piece);
    const look =
      materials.get(material.name) ??
      doc
        .createMaterial(material.name)
        .setBaseColorFactor([...(material.colour ?? [1, 1, 1]), 1])
        .setRoughnessFactor(material.roughness ?? 0.86)
        .setMetallicFactor(0);
    materials.set(material.name, look);
    const primitive = doc
      .createPrimitive()
      .setMaterial(look)
      .setIndices(
        accessor(
          'SCALAR',
          piece.points.length > 65535 ? Uint32Array.from(piece.triangles) : Uint16Array.from(piece.triangles),
        ),
      );
    for (const [name, value] of Object.entries(attributes(piece, figure.bones, face)))
      primitive.setAttribute(name, accessor(value.type, value.array, value.normalised));
    if (piece.shut) {
      const moves = piece.shut.flatMap((p, i) => face(sub(p, piece.points[i] as Vec3)).map(round));
      primitive.addTarget(
        doc
          .createPrimitiveTarget('Blink')
          .setAttribute('POSITION', accessor('VEC3', Float32Array.from(moves))),
      );
    }
    // `Casual_Head/Eyes` is a mesh of its own that still belongs to the part `Casual_Head`.
    const [owner = '', child = owner] = part.node.split('/');
    const name = split ? `${child}_${material.name}` : child;
    let home = meshes.get(name);
    if (!home) {
      const mesh = doc.createMesh(name);
      home = { mesh, node: doc.createNode(name).setMesh(mesh).setSkin(skin) };
      (meshes.get(owner)?.node ?? root).addChild(home.node);
      meshes.set(name, home);
    }
    home.mesh.addPrimitive(primitive);
    if (piece.shut) {
      home.mesh.setWeights([0]).setExtras({ targetNames: ['Blink'] });
      blinking.push(home.mesh);
    }
  }

  if (roles) {
    const table = doc.createExtension(AvatarTable);
    table.bones = Object.entries(roles).map(([bone, name]) => ({ bone, node: nodes.get(name) as Node }));
    table.blinking = blinking;
  }
  for (const clip of figure.clips) {
    const animation: Animation = doc.createAnimation(clip.name);
    // Most tracks have their keys at the same moments.
    const moments = new Map<string, Accessor>();
    for (const track of clip.tracks) {
      const target = nodes.get(track.node) ?? meshes.get(track.node)?.node;
      if (!target) throw new Error(`Clip ${clip.name} moves ${track.node}, which the figure lacks.`);
      const type = { rotation: 'VEC4', translation: 'VEC3', weights: 'SCALAR' }[track.path];
      const key = track.times.join();
      const times = moments.get(key) ?? accessor('SCALAR', Float32Array.from(track.times));
      moments.set(key, times);
      const sampler = doc
        .createAnimationSampler()
        .setInput(times)
        .setOutput(accessor(type, Float32Array.from(facing(track, face).map(round))));
      animation
        .addSampler(sampler)
        .addChannel(
          doc.createAnimationChannel().setTargetNode(target).setTargetPath(track.path).setSampler(sampler),
        );
    }
  }
  return new NodeIO()
    .registerExtensions([AvatarTable, KHRMeshQuantization, EXTMeshoptCompression])
    .registerDependencies({ 'meshopt.encoder': MeshoptEncoder })
    .setVertexLayout(VertexLayout.SEPARATE)
    .writeBinary(doc);
}

/** Movements have to turn with the figure, or a cat that looks along +X swings its legs sideways. */
function facing({ path, values }: Track, face: (p: Vec3) => Vec3): number[] {
  if (path === 'weights') return values;
  const size = path === 'rotation' ? 4 : 3;
  return values.map((_, i) => {
    const [start, part] = [i - (i % size), i % size];
    if (part === 3) return values[i] as number;
    return face(values.slice(start, start + 3) as Vec3)[part] as number;
  });
}

/** A quarter of a millimetre: nobody sees it, and rounded numbers compress to half the size. */
const round = (x: number) => Math.round(x * 4096) / 4096;

/** The nearest of 110 shades that look evenly spaced: more cannot be told apart, and fewer compress better. */
const step = (x: number) => (Math.round(Math.max(0, x) ** 0.5 * 110) / 110) ** 2;

/** Neighbours next to each other: quicker to draw, and a fifth smaller once compressed. */
function ordered(piece: Piece): Piece {
  // The encoder renumbers this list in place.
  const triangles = Uint32Array.from(piece.triangles);
  const [order, used] = MeshoptEncoder.reorderMesh(triangles, true, true);
  const sorted = <T>(list: T[]) => {
    const out = new Array<T>(used);
    list.forEach((value, i) => {
      const to = order[i] as number;
      if (to < used) out[to] = value;
    });
    return out;
  };
  return {
    points: sorted(piece.points),
    normals: sorted(piece.normals),
    colours: sorted(piece.colours),
    weights: sorted(piece.weights),
    shut: piece.shut && sorted(piece.shut),
    triangles: [...triangles],
  };
}

type Attribute = {
  type: string;
  array: Float32Array | Int16Array | Uint16Array | Uint8Array;
  normalised?: boolean;
};

function attributes(piece: Piece, bones: Bone[], face: (p: Vec3) => Vec3): Record<string, Attribute> {
  const index = new Map(bones.map((bone, i) => [bone.name, i]));
  const joints = new Uint8Array(piece.points.length * 4);
  const weights = new Uint8Array(piece.points.length * 4);
  piece.weights.forEach((own, point) => {
    const best = Object.entries(own)
      .sort((a, b) => b[1] - a[1])
      .slice(0, 4);
    const sum = best.reduce((total, [, w]) => total + w, 0);
    let left = 255;
    best.forEach(([bone, w], k) => {
      const share = Math.min(left, Math.round((w / sum) * 17) * 15);
      left -= share;
      joints[point * 4 + k] = share ? (index.get(bone) ?? 0) : 0;
      weights[point * 4 + k] = share;
    });
    // Weights must add up exactly, or the point drifts from its bones.
    weights[point * 4] = (weights[point * 4] as number) + left;
  });
  // Sixteen bits, because dark colours in linear light leave eight bits only a few steps.
  const bright = piece.colours.some((c) => Math.max(...c) > 1);
  return {
    POSITION: { type: 'VEC3', array: Float32Array.from(piece.points.flatMap((p) => face(p).map(round))) },
    NORMAL: {
      type: 'VEC3',
      array: Int16Array.from(piece.normals.flatMap((n) => face(n).map((c) => Math.round(c * 127) * 258))),
      normalised: true,
    },
    COLOR_0: bright
      ? {
          type: 'VEC3',
          array: Float32Array.from(piece.colours.flatMap((c) => c.map((x) => Math.round(x * 64) / 64))),
        }
      : {
          type: 'VEC3',
          array: Uint16Array.from(piece.colours.flatMap((c) => c.map((x) => Math.round(step(x) * 65535)))),
          normalised: true,
        },
    JOINTS_0: { type: 'VEC4', array: joints },
    WEIGHTS_0: { type: 'VEC4', array: weights, normalised: true },
  };
}

const IDENTITY: [Vec3, Vec3, Vec3] = [
  [1, 0, 0],
  [0, 1, 0],
  [0, 0, 1],
];

function inFrameOf(parent: Bone | undefined, bone: Bone, face: (p: Vec3) => Vec3): Vec3 {
  if (!parent) return face(bone.at);
  const off = face(sub(bone.at, parent.at));
  return (parent.axes ?? IDENTITY).map((axis) => dot(axis, off)) as Vec3;
}

function turnFrom(parent: Bone | undefined, bone: Bone): [number, number, number, number] {
  const [from, to] = [parent?.axes ?? IDENTITY, bone.axes ?? IDENTITY];
  return quaternion(to.map((axis) => from.map((other) => dot(other, axis))) as [Vec3, Vec3, Vec3]);
}

/** The rotation whose columns are the three axes. */
export function quaternion([x, y, z]: [Vec3, Vec3, Vec3]): [number, number, number, number] {
  const trace = x[0] + y[1] + z[2];
  if (trace > 0) {
    const s = Math.sqrt(trace + 1) * 2;
    return [(y[2] - z[1]) / s, (z[0] - x[2]) / s, (x[1] - y[0]) / s, s / 4];
  }
  if (x[0] > y[1] && x[0] > z[2]) {
    const s = Math.sqrt(1 + x[0] - y[1] - z[2]) * 2;
    return [s / 4, (y[0] + x[1]) / s, (z[0] + x[2]) / s, (y[2] - z[1]) / s];
  }
  if (y[1] > z[2]) {
    const s = Math.sqrt(1 + y[1] - x[0] - z[2]) * 2;
    return [(y[0] + x[1]) / s, s / 4, (z[1] + y[2]) / s, (z[0] - x[2]) / s];
  }
  const s = Math.sqrt(1 + z[2] - x[0] - y[1]) * 2;
  return [(z[0] + x[2]) / s, (z[1] + y[2]) / s, s / 4, (x[1] - y[0]) / s];
}

function inverse(bone: Bone, face: (p: Vec3) => Vec3) {
  const axes = bone.axes ?? IDENTITY;
  const at = face(bone.at);
  const [x, y, z] = axes;
  return [
    x[0],
    y[0],
    z[0],
    0,
    x[1],
    y[1],
    z[1],
    0,
    x[2],
    y[2],
    z[2],
    0,
    -dot(x, at),
    -dot(y, at),
    -dot(z, at),
    1,
  ];
}

await MeshoptEncoder.ready;
