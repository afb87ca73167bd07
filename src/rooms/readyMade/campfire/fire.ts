/*
 * Builds the campfire and returns its light with an update function that animates the whole.
 * Flames, embers and charred logs are shaders fed by clocks: embers and logs share one uniform,
 * while each flame has a clock of its own. Sparks, smoke, flame sizes and the light's brightness
 * are set from the CPU. update works with t in milliseconds and dt in seconds, and without a call
 * each frame the fire stands still.
 */
import {
  AdditiveBlending,
  CircleGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  DodecahedronGeometry,
  DoubleSide,
  Group,
  type IUniform,
  type Material,
  Mesh,
  PointLight,
  type Points,
  ShaderMaterial,
  Sprite,
  SpriteMaterial,
} from 'three';
import { softDisc } from '@/core/three/softDisc';
import type { RoomKit } from '../kit/bakedRoomKit';
import { haloes, sparkle } from '../light/glow';

/** Soft noise that never repeats over time, without a texture to load. */
const NOISE = `
float hash(vec3 p) { p = fract(p * .3183099 + .1); p *= 17.; return fract(p.x * p.y * p.z * (p.x + p.y + p.z)); }
float noise(vec3 x) {
  vec3 i = floor(x), f = fract(x); f = f * f * (3. - 2. * f);
  return mix(mix(mix(hash(i), hash(i + vec3(1,0,0)), f.x), mix(hash(i + vec3(0,1,0)), hash(i + vec3(1,1,0)), f.x), f.y),
    mix(mix(hash(i + vec3(0,0,1)), hash(i + vec3(1,0,1)), f.x), mix(hash(i + vec3(0,1,1)), hash(i + vec3(1,1,1)), f.x), f.y), f.z);
}`;
/**
 * A ShaderMaterial gets neither tone mapping nor the output colour space by itself. Both chunks
 * rework gl_FragColor, so they belong after the line that writes it.
 */
const OUTPUT = `
#include <tonemapping_fragment>
#include <colorspace_fragment>`;

/**
 * high runs from 0 at the base to 1 at the tip. The belly vanishes at both ends and makes the cone
 * about 2.3 times as wide at 0.3; the lean grows with the square of high, so the base stays put.
 */
const FLAME_VERTEX = `
varying vec3 place; varying vec3 eye; varying vec3 facing; varying float high;
uniform float time;
void main() {
  vec3 p = position;
  high = uv.y;
  // A cone with a belly, whose tip leans with the air.
  p.xz *= 1. + 1.9 * sin(3.1416 * pow(high, .7)) * (1. - high);
  p.x += .2 * high * high * sin(time * 3.1 + high * 4.);
  p.z += .2 * high * high * cos(time * 2.6 + high * 5.);
  place = p;
  vec4 seen = modelViewMatrix * vec4(p, 1.);
  eye = -seen.xyz;
  facing = normalMatrix * normal;
  gl_Position = projectionMatrix * seen;
}`;
/**
 * Taking time off y makes the pattern rise. At the base a noise of 0.1 is enough for a full body,
 * while at the tip it takes more than 0.46 to show at all. The absolute value in rim treats the
 * cone's back faces like the front ones.
 */
const FLAME_FRAGMENT = `${NOISE}
varying vec3 place; varying vec3 eye; varying vec3 facing; varying float high;
uniform float time; uniform vec3 colour; uniform float strength;
void main() {
  vec3 q = vec3(place.x * 4.2, place.y * 2.3 - time * 2.7, place.z * 4.2);
  float n = noise(q) * .6 + noise(q * 2.3 + 4.) * .4;
  // Tongues: the noise eats more of the flame the higher it gets.
  float body = smoothstep(high * .66, high * .66 + .3, n + .2);
  float rim = pow(abs(dot(normalize(eye), normalize(facing))), 1.2);
  float alpha = body * rim * strength * smoothstep(0., .1, high) * (1. - smoothstep(.82, 1., high));
  gl_FragColor = vec4(colour * (1.15 + .8 * n), alpha);${OUTPUT}
}`;
const EMBERS_VERTEX =
  'varying vec2 at; void main() { at = uv * 2. - 1.; gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.); }';
const EMBERS_FRAGMENT = `${NOISE}
varying vec2 at; uniform float time;
void main() {
  float n = noise(vec3(at * 9., time * .35)) * .6 + noise(vec3(at * 23., time * .5)) * .4;
  float heat = smoothstep(.3, .8, n) * (1. - .55 * length(at));
  gl_FragColor = vec4(mix(vec3(.05, .025, .02), vec3(2.4, .62, .1), heat), 1.);${OUTPUT}
}`;

/**
 * spot stays in the log's own space, which ties the cracks to the wood, while place is in world
 * space, so the glow follows height above the ground however the log leans.
 */
const CHAR_VERTEX =
  'varying vec3 place; varying vec3 spot; void main() { spot = position; place = (modelMatrix * vec4(position, 1.)).xyz; gl_Position = projectionMatrix * viewMatrix * vec4(place, 1.); }';
const CHAR_FRAGMENT = `${NOISE}
varying vec3 place; varying vec3 spot; uniform float time;
void main() {
  // Charred blocks with fire in the cracks; hotter near the embers.
  float crack = abs(noise(spot * vec3(44., 17., 44.)) - .5) * 2.;
  float heat = smoothstep(.2, .0, crack) * smoothstep(1.05, .2, place.y) * (.6 + .5 * noise(vec3(spot.xz * 8., time * .8)));
  vec3 charred = vec3(.02, .013, .01) + vec3(.1, .04, .015) * smoothstep(.9, .2, place.y);
  gl_FragColor = vec4(mix(charred, vec3(2.6, .7, .12), heat), 1.);${OUTPUT}
}`;

/** The campfire: stones, embers, logs, flames, sparks, smoke and the light that flickers over everything. */
export function buildFire(kit: RoomKit) {
  const fire = new Group();
  fire.name = 'campfire-fire';
  kit.root.add(fire);
  const stone = kit.track(new DodecahedronGeometry(0.32, 1));
  for (let k = 0; k < 12; k++) {
    const angle = (2 * Math.PI * k) / 12;
    const colour = ['#a89c8c', '#857a6e', '#978b7c'][k % 3] as string;
    const made = kit.mesh(
      stone,
      kit.material(colour),
      [1.05 * Math.cos(angle), 0.18, 1.05 * Math.sin(angle)],
      fire,
    );
    made.scale.set(1, 1.1 + 0.4 * (k % 2), 0.9);
    made.rotation.set(k, 0.7 * k, 0.3 * k);
  }
  // One object sits in both materials, so a single write in update moves the embers and the logs
  // together.
  const time: IUniform<number> = { value: 0 };
  const embers = new Mesh(
    kit.track(new CircleGeometry(0.95, 28).rotateX(-Math.PI / 2)),
    kit.track(
      new ShaderMaterial({
        uniforms: { time },
        vertexShader: EMBERS_VERTEX,
        fragmentShader: EMBERS_FRAGMENT,
      }),
    ),
  );
  embers.position.y = 0.05;
  fire.add(embers);
  const charred = kit.track(
    new ShaderMaterial({ uniforms: { time }, vertexShader: CHAR_VERTEX, fragmentShader: CHAR_FRAGMENT }),
  );
  const log = kit.track(new CylinderGeometry(0.09, 0.11, 1.2, 12));
  for (let k = 0; k < 4; k++) {
    const n = (2 * Math.PI * k) / 4;
    const made = kit.mesh(log, charred, [0.22 * Math.cos(n), 0.4, 0.22 * Math.sin(n)], fire);
    made.rotation.set(0.7 * Math.cos(n), n, 0.7 * Math.sin(n));
  }

  // Nested cones from wide red to narrow pale yellow. They add their light and write no depth, so
  // none hides another. The clocks start 7.3 apart, or all four would show the same tongues in
  // step.
  const flames = ['#ff4a0c', '#ff7a1c', '#ffb03a', '#ffe39a'].map((colour, k) => {
    const material = kit.track(
      new ShaderMaterial({
        transparent: true,
        depthWrite: false,
        blending: AdditiveBlending,
        side: DoubleSide,
        uniforms: {
          time: { value: k * 7.3 },
          colour: { value: new Color(colour) },
          strength: { value: 0.92 - 0.06 * k },
        },
        vertexShader: FLAME_VERTEX,
        fragmentShader: FLAME_FRAGMENT,
      }),
    );
    const flame = new Mesh(kit.track(new ConeGeometry(0.5 - 0.1 * k, 1.6 - 0.3 * k, 28, 16, true)), material);
    flame.position.y = 0.8 - 0.1 * k;
    fire.add(flame);
    return flame;
  });

  // Heights start spread over the full 2.4, so the sparks do not rise as one cloud. The loop in
  // update counts to the same 48.
  const starts = Array.from({ length: 48 }, () => [
    (kit.random() - 0.5) * 0.8,
    2.4 * kit.random(),
    (kit.random() - 0.5) * 0.8,
  ]);
  const sparks: Points = sparkle(starts.flat(), 0.075, '#ffb257');
  fire.add(sparks);
  const puff = kit.canvasTexture(
    64,
    softDisc(64, [
      [0, 'rgba(200,200,210,.5)'],
      [1, 'rgba(200,200,210,0)'],
    ]),
  );
  const smoke = Array.from({ length: 6 }, () => {
    // One material a sprite, because update gives each puff its own opacity; the texture is
    // shared.
    const sprite = new Sprite(
      kit.track(new SpriteMaterial({ map: puff, opacity: 0.3, depthWrite: false, color: '#8a8c96' })),
    );
    fire.add(sprite);
    return sprite;
  });
  const warmth = haloes([
    { at: [0, 0.9, 0], size: 7.5, colour: '#ff8a3c', strength: 0.34 },
    { at: [0, 0.7, 0], size: 2.6, colour: '#ffb066', strength: 0.4 },
  ]);
  fire.add(warmth);

  const light = new PointLight('#ff8a3c', 40, 20, 1.5);
  light.position.set(0, 1.4, 0);
  Object.assign(light.userData, { flickers: true, size: [0.35, 0.5, 0.35] });
  fire.add(light);
  kit.collider([2.4, 0.6, 2.4], [0, 0.3, 0]);

  return {
    light,
    update(t: number, dt: number) {
      time.value = t / 1000;
      flames.forEach((flame, k) => {
        flame.scale.set(
          0.9 + 0.12 * Math.sin(0.011 * t + 1.7 * k),
          0.82 + 0.2 * Math.sin(0.009 * t + 2.1 * k),
          0.9 + 0.12 * Math.cos(0.013 * t + k),
        );
        flame.rotation.y += (k % 2 ? 1.6 : -1.1) * dt;
        // Adding dt keeps the flame's head start, which a plain t / 1000 would wipe out.
        (flame.material as ShaderMaterial & { uniforms: { time: IUniform } }).uniforms.time.value += dt;
      });
      // Stays between 30 and 46; two waves of unlike speed hide the rhythm.
      light.intensity = 38 + 5 * Math.sin(0.013 * t) + 3 * Math.sin(0.031 * t);
      const at = sparks.geometry.getAttribute('position');
      for (let i = 0; i < 48; i++) {
        const y = at.getY(i) + dt * (0.7 + 0.15 * (i % 5));
        // Past 2.4 a spark restarts at 0.4 with a new x, while setXY leaves its z as it was. At
        // the slowest speed, 0.7 a second, the climb takes about 2.9 seconds.
        if (y > 2.4) at.setXY(i, 0.6 * (kit.random() - 0.5), 0.4);
        else at.setXY(i, at.getX(i) + 0.3 * dt * Math.sin(0.004 * t + i), y);
      }
      at.needsUpdate = true;
      smoke.forEach((sprite, k) => {
        // Six puffs share a five second cycle, one sixth apart: at t = 3000 the fourth has 0.6 +
        // 0.5 = 1.1, so it is at 0.1 of its next rise.
        const phase = k / 6;
        const p = (t / 5000 + phase) % 1;
        sprite.position.set(
          0.3 * Math.sin(6 * p + 9 * phase),
          1.5 + 1.8 * p,
          0.2 * Math.cos(5 * p) + 0.6 * p,
        );
        sprite.scale.setScalar(0.6 + 1.2 * p);
        // Zero at both ends of the cycle, so the jump from height 3.3 back to 1.5 is not seen.
        (sprite.material as Material).opacity = 0.2 * Math.sin(Math.PI * p);
      });
    },
  };
}
