import {
  ACESFilmicToneMapping,
  Color,
  DirectionalLight,
  HemisphereLight,
  PCFShadowMap,
  PerspectiveCamera,
  Scene,
  WebGLRenderer,
} from 'three';
import type { Vec3 } from '@/core/three/vec3';

/** What the app's own engine brings to a place. */
export interface Daylight {
  background: string;
  exposure: number;
  sky: [above: string, below: string, intensity: number];
  sun: { colour: string; intensity: number; from: Vec3 };
}

const DEN: Daylight = {
  background: '#202725',
  exposure: 1.1,
  sky: ['#e4f0f3', '#64705a', 1.8],
  sun: { colour: '#fff1d9', intensity: 2.2, from: [-9, 12, 8] },
};

interface Options {
  canvas?: HTMLCanvasElement | undefined;
  shadows?: boolean;
  light?: Daylight;
}

/** The camera, lamps and tone mapping that places get from the app, so that pictures tell the truth. */
export function createEngine(
  width: number,
  height: number,
  { canvas, shadows = true, light = DEN }: Options = {},
) {
  const renderer = new WebGLRenderer({ canvas, antialias: true, preserveDrawingBuffer: true });
  renderer.setSize(width, height, false);
  renderer.toneMapping = ACESFilmicToneMapping;
  renderer.toneMappingExposure = light.exposure;
  renderer.shadowMap.enabled = shadows;
  renderer.shadowMap.type = PCFShadowMap;
  const scene = new Scene();
  scene.background = new Color(light.background);
  const sun = new DirectionalLight(light.sun.colour, light.sun.intensity);
  sun.position.set(...light.sun.from);
  sun.castShadow = shadows;
  sun.shadow.mapSize.set(1024, 1024);
  Object.assign(sun.shadow.camera, { left: -15, right: 15, top: 15, bottom: -15, near: 1, far: 40 });
  Object.assign(sun.shadow, { normalBias: 0.025, bias: -0.0002 });
  scene.add(new HemisphereLight(...light.sky), sun);
  const camera = new PerspectiveCamera(58, width / height, 0.1, 150);
  return { renderer, scene, camera };
}
