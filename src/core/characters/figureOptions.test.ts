// @vitest-environment node
import { existsSync } from 'node:fs';
import { expect, test } from 'vitest';
import { BASE_MODELS, STYLIZED_LOOKS } from './figureOptions';

test('every figure to choose from has its model', () => {
  // Stylized looks lie in the avatars folder, base models right beside it.
  const files = [
    ...[...BASE_MODELS.masculine, ...BASE_MODELS.feminine].map(({ file }) => file),
    ...[...STYLIZED_LOOKS.cute, ...STYLIZED_LOOKS.anime].map(({ file }) => `avatars/${file}`),
  ];
  // The path is relative, so this runs from the project root. A failure lists the missing files.
  expect(files.filter((file) => !existsSync(`public/lounge/characters/${file}.glb`))).toEqual([]);
});
