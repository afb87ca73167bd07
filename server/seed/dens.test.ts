// @vitest-environment node
import { expect, it } from 'vitest';
import { validateDen } from '@/core/den/validateDen';
import { DEMO_DENS } from './dens';

// Each named Den becomes its own test, and an empty list means no broken rule.
it.each(Object.entries(DEMO_DENS))('furnishes the Den of %s by the rules that all Dens keep', (_, den) =>
  expect(validateDen(den)).toEqual([]),
);
