/*
 * Takes one sheet of den pictures per run. The first word on the command line decides the path: a
 * key of `ROOMS` draws whole rooms, a key of `LIGHT` draws single pieces at that hour and mood.
 * Further words narrow the choice. Either way the opened page does the drawing and returns a log
 * with the picture, and it is closed even when that fails.
 */
import { fileURLToPath } from 'node:url';
import { DEN_ITEM_CATALOG } from '@/core/den/itemCatalog';
import { openPage, savePicture, settings } from '../pictures/openPage';
import { FIRST_LOOKS } from './denFirstLooks';
import { PRESETS } from './denPresets';
import type { pieces, rooms } from './denStage';
import { GATHERED, STYLES } from './denStyles';

/**
 * npx tsx scripts/rooms/takeDenPictures.ts presets|styles|first [label...]
 * npx tsx scripts/rooms/takeDenPictures.ts day|dusk|evening|night [piece or piece:variant...]
 */
const LIGHT = {
  day: { hour: 11, mood: 'warm' },
  dusk: { hour: 18, mood: 'golden' },
  evening: { hour: 20, mood: 'warm' },
  night: { hour: 23, mood: 'night' },
} as const;
const ROOMS = { presets: PRESETS, styles: [...STYLES, ...GATHERED], first: FIRST_LOOKS } as const;

const [what = 'evening', ...only] = process.argv.slice(2);
const page = await openPage(fileURLToPath(new URL('./denStage.ts', import.meta.url)));

function takeRooms(shots: (typeof ROOMS)[keyof typeof ROOMS]) {
  // A word matches the beginning of a label, so one word can pick several rooms.
  const wanted = shots.filter(({ label }) => !only.length || only.some((word) => label.startsWith(word)));
  if (what === 'first')
    return page.ask<typeof rooms>(
      'rooms',
      wanted,
      Math.min(4, wanted.length),
      settings.width,
      settings.height,
    );
  // Styles are squares of 300 pixels, up to eight in a row; presets are 480 by 270, up to four.
  const styles = what === 'styles';
  const columns = Math.min(styles ? 8 : 4, wanted.length);
  const width = styles ? 300 : 480;
  return page.ask<typeof rooms>('rooms', wanted, columns, width, styles ? 300 : 270);
}

function takePieces(light: (typeof LIGHT)[keyof typeof LIGHT]) {
  const kinds = only.length ? only : Object.keys(DEN_ITEM_CATALOG);
  const columns = Math.min(9, kinds.length);
  // `piece:variant` becomes a kind with `options: { variant }`. Without a colon `variant` is
  // undefined, and spreading that adds no `options` at all.
  const showings = kinds.map((word) => {
    const [kind = '', variant] = word.split(':');
    return { kind, ...light, ...(variant && { options: { variant } }) };
  });
  // The row is kept within 1840 pixels: nine columns get 204 each, while three would get 613 and
  // are held to 480.
  return page.ask<typeof pieces>('pieces', showings, columns, Math.min(480, Math.floor(1840 / columns)));
}

try {
  const { data, log } =
    what in ROOMS
      ? await takeRooms(ROOMS[what as keyof typeof ROOMS])
      : await takePieces(LIGHT[what as keyof typeof LIGHT]);
  console.log(log.join('\n'));
  // The ending keeps a partial run from overwriting the full sheet.
  await savePicture(`den-${what}${only.length ? '-some' : ''}`, data);
} finally {
  await page.close();
}
