/*
 * Builds each chosen room without a browser, measures the light at its sample points and writes
 * one compressed file for each theme. The points of all pieces are joined into one array, six
 * numbers each, and worker threads trace them against the room's triangles, lamps, sun and sky.
 * Eight numbers come back for each point: four of direct light, then four of thrown-back light.
 * The second four are smoothed within each piece before both halves are added and packed. The
 * order of `pieces` ties these arrays together, so it must stay the same from the first copy to
 * the last.
 */
import './light/paperless';
import { mkdir, writeFile } from 'node:fs/promises';
import { availableParallelism } from 'node:os';
import { fileURLToPath } from 'node:url';
import { Worker } from 'node:worker_threads';
import { gzipSync } from 'node:zlib';
import { build } from 'esbuild';
import {
  Color,
  Group,
  type Mesh,
  type MeshStandardMaterial,
  type Object3D,
  type PointLight,
  Scene,
  Vector3,
} from 'three';
import type { WorldTheme } from '@/core/rooms/roomLayouts';
import type { BakedLamp } from '@/rooms/readyMade/light/glow';
import { packLight } from '@/rooms/readyMade/light/lightFile';
import { type LitPiece, litPieces, orderOf } from '@/rooms/readyMade/light/pieces';
import { LOOKS, type Look } from '@/rooms/readyMade/looks';
import { WORLD_ROOMS } from '@/rooms/readyMade/worldRooms';
import type { Job, Lamp } from './light/sampler';
import { plantTree } from './light/tracer';

const LIGHT = fileURLToPath(new URL('../../public/lounge/light', import.meta.url));

/** npx tsx scripts/rooms/bake.ts [theme...] [rays=64]: works out each room's light and writes it for the app. */
const words = process.argv.slice(2);
const rays = Number(words.find((word) => word.startsWith('rays='))?.slice(5) ?? 64);
/**
 * Words without an equals sign are taken as themes unchecked, so each has to be a key of
 * `WORLD_ROOMS`.
 */
const themes = words.filter((word) => !word.includes('=')) as WorldTheme[];

for (const theme of themes.length ? themes : (Object.keys(WORLD_ROOMS) as WorldTheme[])) {
  console.time(theme);
  const scene = new Scene();
  await WORLD_ROOMS[theme](scene, new Group(), {});
  // The builder has to put the room into the scene as its first child. The pieces are spread into
  // an array because they are gone through several times.
  const pieces = [...litPieces(scene.children[0] as Object3D)];
  const samples = new Float32Array(pieces.reduce((sum, piece) => sum + piece.samples.length, 0));
  let start = 0;
  for (const piece of pieces) {
    samples.set(piece.samples, start);
    start += piece.samples.length;
  }
  const job = { ...describe(scene, pieces, LOOKS[theme]), samples, rays };
  const light = await measureAll(job);
  // From here `start` counts points, no longer single numbers. A piece with 60 sample numbers has
  // 10 points and owns 80 numbers of `light`.
  start = 0;
  for (const piece of pieces) {
    // `subarray` is a view, so what `calm` writes lands in `light` itself.
    calm(piece, light.subarray(start * 8, start * 8 + (piece.samples.length / 6) * 8));
    start += piece.samples.length / 6;
  }
  const values = new Float32Array((samples.length / 6) * 4);
  for (let i = 0; i < values.length; i++) {
    // `i >> 2` is the point and `i & 3` the channel. For i = 6 that is point 1, channel 2, so
    // `light[10]` and `light[14]` are added.
    const at = (i >> 2) * 8 + (i & 3);
    values[i] = (light[at] as number) + (light[at + 4] as number);
  }
  const file = gzipSync(packLight(values, orderOf(pieces)), { level: 9 });
  await mkdir(LIGHT, { recursive: true });
  await writeFile(`${LIGHT}/${theme}.light`, file);
  console.log(
    `${theme}: ${samples.length / 6} points, ${job.faces.length / 4} triangles to hit, ${Math.round(file.length / 1000)} kB`,
  );
  console.timeEnd(theme);
}
// Texture loads that a builder started never end here.
process.exit();

/** The room as the rays see it. */
function describe(scene: Scene, pieces: LitPiece[], { sky, sun, bake }: Look) {
  const corners: number[] = [];
  const faces: number[] = [];
  const lamps: Lamp[] = [];
  const shown = new Map(pieces.map((piece) => [piece.mesh, piece]));
  const linear = (colour: string, by: number) => new Color(colour).multiplyScalar(by).toArray();
  for (const { at, colour, intensity, range, size = [0.1, 0.1, 0.1], flickers = false } of ((
    scene.children[0] as Object3D
  ).userData.bakedLamps ?? []) as BakedLamp[])
    lamps.push({
      at: [...at],
      size: [...size],
      colour: flickers
        ? [(intensity * bake.lamps) / Math.PI]
        : linear(colour, (intensity * bake.lamps) / Math.PI),
      range,
      decay: 1.6,
      flickers,
    });
  // Nothing has drawn this scene, so the world matrices read below must be worked out here first.
  scene.updateMatrixWorld(true);
  scene.traverse((object) => {
    const lamp = object as PointLight;
    if (lamp.isPointLight) {
      const flickers = lamp.userData.flickers === true;
      const strength = (lamp.intensity * bake.lamps) / Math.PI;
      lamps.push({
        at: lamp.getWorldPosition(new Vector3()).toArray(),
        size: lamp.userData.size ?? [0.15, 0.15, 0.15],
        // A flickering lamp keeps its colour for the browser; the file holds its strength.
        colour: flickers ? [strength] : lamp.color.clone().multiplyScalar(strength).toArray(),
        range: lamp.distance || 60,
        decay: lamp.decay,
        flickers,
      });
    }
    const mesh = object as Mesh;
    const material = mesh.material as MeshStandardMaterial;
    // A mesh with a list of materials is left out too, because an array has no
    // `isMeshStandardMaterial`.
    if (!mesh.isMesh || !material.isMeshStandardMaterial || material.transparent || mesh.userData.noShade)
      return;
    // A lit piece brings its own geometry, which is used as it stands. Any other is cloned first,
    // since `applyMatrix4` changes the geometry it is called on and meshes may share one.
    const geometry = shown.get(mesh)?.geometry ?? mesh.geometry.clone().applyMatrix4(mesh.matrixWorld);
    // Without an index every triangle has its own three corners, so nine numbers in a row are one
    // triangle.
    const flat = geometry.index ? geometry.toNonIndexed() : geometry;
    const at = flat.getAttribute('position').array;
    for (let i = 0; i < at.length; i++) corners.push(at[i] as number);
    // A black emissive colour gives no glow, whatever its intensity says.
    const glow = Math.min(1.6, material.emissiveIntensity) * (material.emissive.getHex() ? 1 : 0) * bake.glow;
    // Wooden floors would paint the whole ceiling yellow; eyes adapt to that, pictures don't.
    const { r, g, b } = material.color;
    const grey = 0.3 * r + 0.55 * g + 0.15 * b;
    // Keeps 40% of the distance from grey. A colour of (1, 0.5, 0) has grey 0.575 and bounces as
    // (0.745, 0.545, 0.345).
    const bounce = [r, g, b].map((c) => grey + (c - grey) * 0.4);
    // One row of four for each nine numbers in `corners`, in the same order, so that a triangle's
    // number finds its colour.
    for (let i = 0; i < at.length; i += 9) faces.push(...bounce, glow);
  });
  return {
    tree: plantTree(Float64Array.from(corners)),
    faces: Float64Array.from(faces),
    lamps,
    sun: {
      towards: new Vector3(...sun.from).normalize().toArray(),
      colour: linear(sun.colour, (sun.intensity / Math.PI) * bake.sun),
    },
    sky: { above: linear(bake.openColour, bake.openSky), below: linear(sky[1], bake.openSky * 0.35) },
    fill: linear(bake.fillColour, bake.fill),
  };
}

async function measureAll(job: Omit<Job, 'first' | 'stride'>): Promise<Float32Array> {
  // The workers are started from a string of plain JavaScript, so the TypeScript sampler and its
  // imports are first bundled into one script in memory.
  const bundle = await build({
    entryPoints: [new URL('./light/sampler.ts', import.meta.url).pathname],
    bundle: true,
    write: false,
    platform: 'node',
    format: 'cjs',
  });
  const stride = availableParallelism();
  const light = new Float32Array((job.samples.length / 6) * 8);
  // Each worker takes every `stride`-th point, beginning at its own `first`. Costly and cheap
  // parts of the room are so spread over all of them.
  await Promise.all(
    Array.from({ length: stride }, async (_, first) => {
      const worker = new Worker((bundle.outputFiles[0] as { text: string }).text, {
        eval: true,
        workerData: { ...job, first, stride },
      });
      // The first message is taken as the worker's whole result. An error in one worker rejects
      // `Promise.all` and ends the bake.
      const part = await new Promise<Float32Array>((done, fail) =>
        worker.on('message', done).on('error', fail),
      );
      // Puts the results back in their places. With a stride of 8, the second result of worker 3
      // belongs to point 11 and goes to `light[88]` onwards.
      for (let i = first, at = 0; at < part.length; i += stride, at += 8)
        light.set(part.subarray(at, at + 8), i * 8);
      await worker.terminate();
    }),
  );
  return light;
}

/** Evens out the grain that few rays leave in thrown-back light; the edges of direct light stay sharp. */
function calm(piece: LitPiece, light: Float32Array): void {
  const count = light.length / 8;
  if (!count) return;
  const near: number[][] = Array.from({ length: count }, () => []);
  if (piece.picture) {
    // The points of a picture lie row by row, so neighbours are found by counting: eight inside,
    // three in a corner.
    const { width, height } = piece.picture;
    for (let y = 0, i = 0; y < height; y++)
      for (let x = 0; x < width; x++, i++)
        for (let b = -1; b <= 1; b++)
          for (let a = -1; a <= 1; a++)
            if ((a || b) && x + a >= 0 && x + a < width && y + b >= 0 && y + b < height)
              (near[i] as number[]).push(i + b * width + a);
  } else {
    // Without a picture, points are neighbours when a triangle's edge joins them. An edge of two
    // triangles is entered twice and so weighs double.
    const index = piece.geometry.index?.array ?? [];
    const sampleOf = piece.sampleOf as Uint32Array;
    for (let i = 0; i < index.length; i += 3)
      for (const [a, b] of [
        [0, 1],
        [1, 2],
        [2, 0],
      ] as const) {
        const [p, q] = [sampleOf[index[i + a] as number], sampleOf[index[i + b] as number]] as [
          number,
          number,
        ];
        // Several corners may share one point, which must not become its own neighbour.
        if (p === q) continue;
        (near[p] as number[]).push(q);
        (near[q] as number[]).push(p);
      }
  }
  for (let pass = 0; pass < 2; pass++) {
    // Each pass reads from a copy, or points already smoothed would colour those that come after.
    const old = light.slice();
    for (let i = 0; i < count; i++)
      for (let k = 4; k < 8; k++) {
        const mine = old[i * 8 + k] as number;
        let sum = mine;
        let weight = 1;
        // With mine at 0.1, a neighbour of 0.15 differs by just the tolerance of 0.05 and weighs
        // 0.6 / e, about 0.22. One of 0.3 weighs practically nothing.
        for (const j of near[i] as number[]) {
          const other = old[j * 8 + k] as number;
          // Only like mends like: a contact shadow must not leak away.
          const w = 0.6 * Math.exp(-(((other - mine) / (0.3 * mine + 0.02)) ** 2));
          sum += w * other;
          weight += w;
        }
        // The point itself weighs 1, so one without neighbours keeps its value and nothing is
        // divided by zero.
        light[i * 8 + k] = sum / weight;
      }
  }
}
