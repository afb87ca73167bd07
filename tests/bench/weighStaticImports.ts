import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

const DIST = process.env.VELMORA_DIST || 'dist';

interface Piece {
  file: string;
  isEntry?: boolean;
  imports?: string[];
}

/** What the browser has to fetch before a module runs, with all that the page starts with: in kB, compressed. */
export function weighStaticImports(source: string): number {
  const manifest: Record<string, Piece> = JSON.parse(readFileSync(join(DIST, '.vite/manifest.json'), 'utf8'));
  const needed = new Set<string>();
  function add(key: string): void {
    if (needed.has(key)) return;
    needed.add(key);
    manifest[key]?.imports?.forEach(add);
  }
  for (const [key, { isEntry }] of Object.entries(manifest)) if (isEntry || key === source) add(key);
  const files = [...needed].flatMap((key) => manifest[key]?.file ?? []);
  return files.reduce((sum, file) => sum + gzipSync(readFileSync(join(DIST, file))).length, 0) / 1000;
}
