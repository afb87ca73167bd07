import { SRGBColorSpace, type WebGLRenderTarget } from 'three';

/**
 * Pictures that aren't for the screen are drawn in plain light by shaders of their own: all of a room's would have to be
 * compiled a second time for one mirror. This one takes what the screen would show, tone mapping and all, by the
 * screen's shaders.
 */
export function paintAsScreen<T extends WebGLRenderTarget>(target: T): T {
  target.texture.colorSpace = SRGBColorSpace;
  // The engine's own mark for pictures that go to a headset's screens, and only colours depend on it.
  return Object.assign(target, { isXRRenderTarget: true });
}

/** GLSL that turns such a colour back into light, as far as the tone mapping can be undone. */
export const LIGHT_OF_SCREEN = `
vec3 lightOfScreen(vec3 shown) {
  vec3 c = mix(shown / 12.92, pow((shown + .055) / 1.055, vec3(2.4)), step(.04045, shown));
#ifdef TONE_MAPPING
  c = mat3(0.6430, 0.0593, 0.0060, 0.3112, 0.9314, 0.0639, 0.0458, 0.0093, 0.9301) * c;
  vec3 y = clamp(c, 0., .8);
  vec3 low = y * .432951 - .0245786;
  vec3 high = 1. - y * .983729;
  c = (low + sqrt(low * low + 4. * high * (y * .238081 + .000090537))) / (2. * high);
  c = mat3(1.7647, -0.1470, -0.0363, -0.6758, 1.1603, -0.1624, -0.0890, -0.0132, 1.1988) * c * .6 / toneMappingExposure;
#endif
  return max(c, 0.);
}`;
