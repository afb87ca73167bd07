import { readdirSync, readFileSync } from 'node:fs';
import { posix } from 'node:path';
import { expect, test } from 'vitest';

/**
 * What each folder may import beside itself: a folder, or one file of it. `core/three/` stands apart from `core/`, so
 * that the 3D library reaches only those who draw with it.
 */
const MAY_IMPORT: Record<string, string[]> = {
  core: [],
  'core/three': ['core'],
  people: ['core'],
  media: ['core', 'people', 'chat/lazyPieces'],
  chat: ['core', 'people', 'media'],
  voice: ['core', 'people'],
  servers: ['core', 'people', 'chat', 'voice'],
  characters: ['core', 'people', 'core/three'],
  rooms: ['core', 'people', 'core/three', 'characters'],
  visit: ['core', 'people', 'chat', 'voice', 'rooms'],
  den: ['core', 'people', 'core/three', 'voice', 'rooms', 'visit'],
  social: ['core', 'people', 'chat', 'media', 'voice', 'characters', 'den'],
  shell: ['core', 'people', 'chat', 'media', 'voice', 'servers', 'characters', 'visit', 'den', 'social'],
  'main.tsx': ['core', 'shell'],
};

const IMPORT = /\b(?:from|import|mock|importActual)\b\s*\(?\s*'((?:@|\.\.?)\/[^'?]+)/g;

/** The line of the table that a path below src/ belongs to. */
function folderOf(path: string): string {
  const [top = '', next] = path.split('/');
  return `${top}/${next}` in MAY_IMPORT ? `${top}/${next}` : top;
}

function mayImport(file: string, target: string): boolean {
  const [from, to] = [folderOf(file), folderOf(target)];
  return from === to || !!MAY_IMPORT[from]?.some((allowed) => allowed === to || allowed === target);
}

test('every import keeps to the table', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
    .map((file) => file.replaceAll('\\', '/'))
    .filter((file) => /\.tsx?$/.test(file));
  const astray = files.flatMap((file) =>
    [...readFileSync(`src/${file}`, 'utf8').matchAll(IMPORT)]
      .map(([, name = '']) => (name.startsWith('@/') ? name.slice(2) : posix.join(posix.dirname(file), name)))
      .filter((target) => !mayImport(file, target))
      .map((target) => `${file} imports ${target}`),
  );
  expect(astray).toEqual([]);
});
