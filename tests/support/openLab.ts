import { fileURLToPath } from 'node:url';
import type { Page } from '@playwright/test';
import { build, type Rolldown } from 'vite';

/** By file name. One test opens several pages of the same kind. */
const builds = new Map<string, Promise<Lab>>();

interface Lab {
  code: string;
  styles: string;
}

/** Opens an empty page of the server's and runs a file from this folder, with all it imports, inside it. */
export async function openLab(page: Page, file: string): Promise<void> {
  const built = builds.get(file) ?? buildLab(file);
  builds.set(file, built);
  await page.goto('/manifest.webmanifest');
  const { code, styles } = await built;
  if (styles) await page.addStyleTag({ content: styles });
  await page.evaluate(code);
}

async function buildLab(file: string): Promise<Lab> {
  const outputs = (await build({
    configFile: false,
    logLevel: 'error',
    define: { 'process.env.NODE_ENV': '"production"' },
    resolve: { alias: { '@': fileURLToPath(new URL('../../src', import.meta.url)) } },
    build: {
      write: false,
      minify: false,
      lib: { entry: fileURLToPath(new URL(file, import.meta.url)), formats: ['iife'], name: 'unused' },
      rolldownOptions: { output: { codeSplitting: false } },
    },
  })) as Rolldown.RolldownOutput[];
  const [script, ...assets] = outputs[0]?.output ?? [];
  // Workers lie beside the styles.
  const styles = assets
    .flatMap((asset) => ('source' in asset && asset.fileName.endsWith('.css') ? [String(asset.source)] : []))
    .join('\n');
  return { code: script?.code ?? '', styles };
}
