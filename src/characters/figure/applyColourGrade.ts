/*
 * Recolours a material in its fragment shader, leaving its own colour and textures alone. The
 * settings become two uniforms; the patched shader takes the diffuse colour to hue, saturation and
 * value, changes it there and converts it back. Materials with an emissive colour also get a glow
 * towards their edges.
 */
import { Color, type Material, Vector3 } from 'three';
import type { Appearance } from '@/core/wire/characters';
import { afterColour, patchShader } from './patchShader';

type ColourGrade = Pick<Appearance, 'hue' | 'sat' | 'bright' | 'rim'>;

/**
 * The tiny 1e-10 keeps greys and black from dividing by zero.
 */
const HSV = `
uniform vec3 figureGrade;
uniform vec3 figureRim;
vec3 figureToHsv(vec3 c) {
  vec4 k = vec4(0.0, -1.0 / 3.0, 2.0 / 3.0, -1.0);
  vec4 p = mix(vec4(c.bg, k.wz), vec4(c.gb, k.xy), step(c.b, c.g));
  vec4 q = mix(vec4(p.xyw, c.r), vec4(c.r, p.yzx), step(p.x, c.r));
  float d = q.x - min(q.w, q.y);
  return vec3(abs(q.z + (q.w - q.y) / (6.0 * d + 1e-10)), d / (q.x + 1e-10), q.x);
}
vec3 figureToRgb(vec3 c) {
  vec3 p = abs(fract(c.xxx + vec3(1.0, 2.0 / 3.0, 1.0 / 3.0)) * 6.0 - 3.0);
  return c.z * mix(vec3(1.0), clamp(p - 1.0, 0.0, 1.0), c.y);
}
`;

/**
 * Hue wraps around: 0.9 moved by 0.25 becomes 0.15. Saturation stops at 1, but brightness may
 * exceed it.
 */
const GRADE = `{
  vec3 hsv = figureToHsv(diffuseColor.rgb);
  hsv.x = fract(hsv.x + figureGrade.x);
  hsv.y = clamp(hsv.y * figureGrade.y, 0.0, 1.0);
  diffuseColor.rgb = figureToRgb(hsv) * figureGrade.z;
}`;

const RIM = `#include <emissivemap_fragment>
totalEmissiveRadiance += figureRim
  * pow(1.0 - clamp(dot(normal, normalize(vViewPosition)), 0.0, 1.0), 2.5) * 1.6;`;

/** Shifts a material's colours and lets its outline glow. False when there is nothing to change. */
export function applyColourGrade(material: Material, { hue, sat, bright, rim }: ColourGrade): boolean {
  if (!hue && !sat && !bright && !rim) return false;
  const lit = 'emissive' in material;
  // Degrees become turns and percentages become factors: hue 90 gives 0.25, sat -100 gives 0,
  // which is grey.
  const grade = { value: new Vector3(hue / 360, 1 + sat / 100, 1 + bright / 100) };
  const glow = { value: new Color(rim || '#000000') };
  patchShader(material, `grade:${lit}`, (shader) => {
    shader.uniforms.figureGrade = grade;
    shader.uniforms.figureRim = glow;
    shader.fragmentShader = shader.fragmentShader.replace('#include <common>', `#include <common>\n${HSV}`);
    afterColour(shader, GRADE);
    if (lit) shader.fragmentShader = shader.fragmentShader.replace('#include <emissivemap_fragment>', RIM);
  });
  return true;
}
