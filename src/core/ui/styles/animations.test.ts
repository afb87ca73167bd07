// @vitest-environment node
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

test('modules name shared animations as global ones: nothing would move otherwise', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' });
  const lost = files.flatMap((file) => {
    if (!file.endsWith('.module.css')) return [];
    const css = readFileSync(`src/${file}`, 'utf8');
    return [...css.matchAll(/animation(?:-name)?: ([a-z-]+)[ ;]/g)]
      .filter(([, name]) => name !== 'none' && !css.includes(`@keyframes ${name} `))
      .map(([rule]) => `${file}: ${rule}`);
  });
  expect(lost).toEqual([]);
});
