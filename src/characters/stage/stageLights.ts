/*
 * Holds the colours and strengths of each lighting and puts them on three lights in a scene. The
 * lights are made and added once; `set` then changes them in place, so going from one preset to
 * another adds nothing to the scene.
 */
import { Color, DirectionalLight, HemisphereLight, type Scene } from 'three';
import type { LightingId } from './scenery';

interface LightPreset {
  sky: string;
  ground: string;
  hemi: number;
  key: string;
  keyI: number;
  rim: string;
  rimI: number;
}

/**
 * The Record has the type check refuse a lighting id without a preset, so a lookup by LightingId
 * finds one.
 */
export const LIGHT_PRESETS: Record<LightingId, LightPreset> = {
  soft: { sky: '#f0f5ff', ground: '#55536e', hemi: 2.5, key: '#fff0db', keyI: 3, rim: '#8cafff', rimI: 2 },
  warm: {
    sky: '#fff1dc',
    ground: '#6e4f3a',
    hemi: 2.3,
    key: '#ffc98a',
    keyI: 3.4,
    rim: '#ff9a6b',
    rimI: 1.6,
  },
  cool: {
    sky: '#e6f0ff',
    ground: '#3d4b6e',
    hemi: 2.4,
    key: '#d8e6ff',
    keyI: 2.8,
    rim: '#7fd6ff',
    rimI: 2.4,
  },
  drama: { sky: '#b9c2e0', ground: '#1a1c28', hemi: 1, key: '#fff3e0', keyI: 4.2, rim: '#c78cff', rimI: 4 },
  night: {
    sky: '#7f92d6',
    ground: '#151a33',
    hemi: 1.3,
    key: '#a9c1ff',
    keyI: 1.8,
    rim: '#ffd27a',
    rimI: 2.6,
  },
};

/** Light from all around, one light from the front, and one from behind that traces the outline. */
export function lightStage(scene: Scene, preset: LightPreset) {
  const around = new HemisphereLight();
  const key = new DirectionalLight();
  const rim = new DirectionalLight();
  // A directional light shines from its position towards its target, by default the origin. Only
  // the direction counts: being further away doesn't make it weaker.
  key.position.set(3, 5, 4);
  rim.position.set(-3, 2, -3);
  scene.add(around, key, rim);

  // The colours are renamed here because `key` and `rim` already name the lights outside.
  function set({ sky, ground, hemi, key: keyColour, keyI, rim: rimColour, rimI }: LightPreset) {
    around.color = new Color(sky);
    around.groundColor = new Color(ground);
    around.intensity = hemi;
    key.color = new Color(keyColour);
    key.intensity = keyI;
    rim.color = new Color(rimColour);
    rim.intensity = rimI;
  }
  set(preset);
  return { set, key, rim };
}
