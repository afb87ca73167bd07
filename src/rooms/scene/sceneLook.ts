/*
 * Turns a theme into its colours and light values, and builds an empty scene with background, fog,
 * sky light and sun from them.
 */
import { Color, DirectionalLight, Fog, FogExp2, HemisphereLight, Scene } from 'three';
import { LOOKS, type Look } from '../readyMade/looks';
import type { SceneTheme } from './sceneState';

type SceneLook = Omit<Look, 'bake'>;

const PLAIN_LOOK: SceneLook = {
  background: '#202725',
  exposure: 1.1,
  sky: ['#e4f0f3', '#64705a', 1.8],
  sun: { colour: '#fff1d9', intensity: 2.2, from: [-7, 8, 11] },
};

/**
 * These two themes share the plain look; the others are looked up by name.
 */
export const lookOf = (theme: SceneTheme): SceneLook =>
  theme === 'Den' || theme === 'Plain' ? PLAIN_LOOK : LOOKS[theme];

/** An empty place with the theme's sky and lamps. Rooms with baked light need no shadows; people have their own. */
export function createLitScene({ background, fog, sky, sun }: SceneLook, shadows: boolean) {
  const scene = new Scene();
  scene.background = new Color(background);
  // Fog with a `near` value thickens evenly between two distances, the other kind exponentially by
  // its density.
  if (fog)
    scene.fog = 'near' in fog ? new Fog(fog.colour, fog.near, fog.far) : new FogExp2(fog.colour, fog.density);
  const lamp = new DirectionalLight(sun.colour, sun.intensity);
  lamp.position.set(...sun.from);
  lamp.castShadow = shadows;
  lamp.shadow.mapSize.set(1024, 1024);
  // Shadows exist only within this box, 30 by 30 across the light. A larger one would spread the
  // same 1024 pixels thinner.
  Object.assign(lamp.shadow.camera, { left: -15, right: 15, top: 15, bottom: -15, near: 1, far: 40 });
  Object.assign(lamp.shadow, { normalBias: 0.025, bias: -0.0002 });
  // The lamp's target stays at the origin, so its position sets only the direction of the light
  // and where the shadow box begins.
  scene.add(new HemisphereLight(...sky), lamp);
  return { scene, sun: lamp };
}
