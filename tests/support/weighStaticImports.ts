import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

const DIST = process.env.VELMORA_DIST || 'dist';

interface Piece {
  file: string;
  name?: string;
  isEntry?: boolean;
  imports?: string[];
}

/** What the browser has to fetch before a built file runs, with all that the page starts with: in kB, compressed. */
export function weighStaticImports(name: string): number {
  const manifest: Record<string, Piece> = JSON.parse(readFileSync(join(DIST, '.vite/manifest.json'), 'utf8'));
  const needed = new Set<string>();
  function add(key: string): void {
    if (needed.has(key)) return;
    needed.add(key);
    manifest[key]?.imports?.forEach(add);
  }
  const wanted = Object.keys(manifest).filter(
    (key) => manifest[key]?.isEntry || manifest[key]?.name === name,
  );
  if (wanted.length < 2) throw new Error(`The build has no file named ${name}`);
  wanted.forEach(add);
  const files = [...needed].flatMap((key) => manifest[key]?.file ?? []);
  return files.reduce((sum, file) => sum + gzipSync(readFileSync(join(DIST, file))).length, 0) / 1000;
}
