/** What can stand behind a character, and how it can be lit. */

/** `swatch` is a CSS background that hints at the painting. */
export const BACKDROPS = [
  { id: 'none', label: 'Clear', swatch: 'transparent' },
  { id: 'studio', label: 'Studio', swatch: 'radial-gradient(circle at 50% 40%, #59607a, #23263a)' },
  { id: 'cozy', label: 'Cozy room', swatch: 'linear-gradient(#c98d5e, #6b3f2a)' },
  { id: 'library', label: 'Library', swatch: 'linear-gradient(#5b3d2b, #2f1f17)' },
  { id: 'sunset', label: 'Sunset hill', swatch: 'linear-gradient(#ffb36b, #e86f8e 55%, #5a8f5a 56%)' },
  {
    id: 'campfire',
    label: 'Campfire',
    swatch: 'radial-gradient(circle at 50% 85%, #ff9a3c, #1a1f2e 60%)',
  },
  { id: 'gameroom', label: 'Game room', swatch: 'linear-gradient(#3a1f5c, #12091f)' },
  {
    id: 'night',
    label: 'Night sky',
    swatch: 'radial-gradient(circle at 70% 25%, #fdf3c4 4%, #1c2a52 6%, #0a0f24)',
  },
] as const;

/**
 * A union of the literal ids, which `as const` on the list keeps from widening to string. A
 * backdrop added to the list is part of the type at once.
 */
export type BackdropId = (typeof BACKDROPS)[number]['id'];

/**
 * An id added here also needs an entry in LIGHT_PRESETS, whose Record type demands one for each;
 * without it, the type check fails.
 */
export const LIGHTS = [
  { id: 'soft', label: 'Soft' },
  { id: 'warm', label: 'Warm' },
  { id: 'cool', label: 'Cool' },
  { id: 'drama', label: 'Drama' },
  { id: 'night', label: 'Night' },
] as const;

/**
 * Taken from the list, so that the choices and the type can't drift apart.
 */
export type LightingId = (typeof LIGHTS)[number]['id'];
