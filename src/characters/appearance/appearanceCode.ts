/** Puts a look into a short text that people can send each other. */
import {
  APPEARANCE_CODE_FIELDS,
  chosenFields,
  normaliseAppearance,
} from '@/core/characters/normaliseAppearance';
import type { Appearance } from '@/core/wire/characters';

const PREFIX = 'VEL1.';

const isColour = (field: keyof Appearance) => field === 'rim' || field.endsWith('Color');

export function encodeAppearanceCode(appearance: Appearance): string {
  const members = Object.entries(chosenFields(normaliseAppearance(appearance))).map(([name, value]) => {
    const field = name as keyof Appearance;
    return [
      APPEARANCE_CODE_FIELDS.indexOf(field).toString(36),
      isColour(field) ? String(value).slice(1) : value,
    ];
  });
  const json = JSON.stringify(Object.fromEntries(members)).replace(
    // Each character becomes one byte, which is too small for these.
    /[\u0100-\uffff]/g,
    (character) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );
  return PREFIX + btoa(json).replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '');
}

/** Null when the text is no code. */
export function parseAppearanceCode(text: string): Appearance | null {
  const [, body] = /^VEL1\.([\w-]{1,2000})$/.exec(text.trim()) ?? [];
  const members = body && parsedObject(body);
  if (!members) return null;
  const given: Partial<Record<keyof Appearance, unknown>> = {};
  for (const [key, value] of Object.entries(members)) {
    // Reading a number stops in silence at what is no digit.
    const field = /^[0-9a-z]+$/i.test(key) && APPEARANCE_CODE_FIELDS[Number.parseInt(key, 36)];
    if (!field) continue;
    given[field] =
      isColour(field) && typeof value === 'string' && !value.startsWith('#') ? `#${value}` : value;
  }
  return normaliseAppearance(given);
}

function parsedObject(body: string): object | null {
  try {
    const value = JSON.parse(atob(body.replaceAll('-', '+').replaceAll('_', '/')));
    return typeof value === 'object' && !Array.isArray(value) ? value : null;
  } catch {
    return null;
  }
}
