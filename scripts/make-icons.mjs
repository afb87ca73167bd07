// Draws the product's logo and app icons into public/, and the logo of the pages themselves. Run it after changing the drawing: node scripts/make-icons.mjs
import { writeFile } from 'node:fs/promises';
import { chromium } from '@playwright/test';
import { findChromium } from './chromium.mjs';

/** A paper lantern at night, in a 512 px square. */
const LANTERN = `
  <defs>
    <linearGradient id="night" x1="0" y1="0" x2="1" y2="1">
      <stop offset="0" stop-color="#3b1f66"/><stop offset=".55" stop-color="#6b2a62"/><stop offset="1" stop-color="#a8405a"/>
    </linearGradient>
    <radialGradient id="halo"><stop offset=".35" stop-color="#ff9a5c" stop-opacity=".75"/><stop offset="1" stop-color="#ff8552" stop-opacity="0"/></radialGradient>
    <radialGradient id="paper" cy=".56" r=".62"><stop offset="0" stop-color="#fff6d6"/><stop offset=".45" stop-color="#ffd27e"/><stop offset="1" stop-color="#ff7d48"/></radialGradient>
  </defs>`;
const SCENE = `
  <circle cx="256" cy="262" r="250" fill="url(#halo)"/>
  <path d="M206 122a50 50 0 0 1 100 0" fill="none" stroke="#ffe2b0" stroke-width="16" stroke-linecap="round"/>
  <path d="M256 386v44" stroke="#ffb36b" stroke-width="14" stroke-linecap="round"/>
  <circle cx="256" cy="438" r="15" fill="#ffd27e"/>
  <path d="M192 142h128c52 26 82 68 82 116s-30 90-82 116H192c-52-26-82-68-82-116s30-90 82-116z" fill="url(#paper)"/>
  <g fill="none" stroke="#d9542f" stroke-opacity=".42" stroke-width="9">
    <path d="M224 142c-34 34-48 74-48 116s14 82 48 116M288 142c34 34 48 74 48 116s-14 82-48 116"/>
  </g>
  <rect x="176" y="120" width="160" height="36" rx="16" fill="#2a1236"/>
  <rect x="176" y="360" width="160" height="36" rx="16" fill="#2a1236"/>`;

function svg(content, size = 512) {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 512 512" width="${size}" height="${size}">${LANTERN}${content}</svg>`;
}

const tile = `<clipPath id="tile"><rect width="512" height="512" rx="124"/></clipPath><g clip-path="url(#tile)"><rect width="512" height="512" fill="url(#night)"/>${SCENE}</g>`;
/** Systems cut these to a shape of their own: everything that matters stays in the middle four fifths. */
const fullBleed = `<rect width="512" height="512" fill="url(#night)"/><g transform="translate(51 47) scale(.8)">${SCENE}</g>`;

const ICONS = [
  { name: 'logo', size: 144, content: tile },
  { name: 'icon-192', size: 192, content: tile },
  { name: 'icon-512', size: 512, content: tile },
  { name: 'icon-maskable-512', size: 512, content: fullBleed },
  { name: 'apple-touch-icon', size: 180, content: fullBleed },
  { name: 'favicon', size: 48, content: tile },
];

const logo = svg(tile).replace(/>\s+</g, '><').replace('<defs>', '<title>Velmora</title><defs>');
await writeFile(new URL('../src/core/ui/logo.svg', import.meta.url), `${logo}\n`);

const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage();
for (const { name, size, content } of ICONS) {
  await page.setViewportSize({ width: size, height: size });
  await page.setContent(`<style>body{margin:0}svg{display:block}</style>${svg(content, size)}`);
  const png = await page.screenshot({ omitBackground: true });
  await writeFile(new URL(`../public/${name}.png`, import.meta.url), png);
}
await browser.close();
