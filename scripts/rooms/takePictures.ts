import { fileURLToPath } from 'node:url';
import type { WorldTheme } from '@/core/rooms/roomLayouts';
import { openPage, savePicture, settings } from '../pictures/openPage';
import type { draw, open, race } from './stage';
import { GUESTS, VIEWS } from './views';

/**
 * npx tsx scripts/rooms/takePictures.ts <theme> [view...] [race] [lamps]
 * `race` compares the time of a frame with the same room without light; `lamps` leaves its worked-out light away.
 */
const [theme = 'Lounge', ...words] = process.argv.slice(2) as [WorldTheme, ...string[]];
const wanted = words.filter((word) => word !== 'race' && word !== 'lamps');
const views = VIEWS[theme].filter(({ name }) => !wanted.length || wanted.includes(name));

const page = await openPage(fileURLToPath(new URL('./stage.ts', import.meta.url)));
try {
  const { width, height } = settings;
  await page.ask<typeof open>(
    'open',
    theme,
    words.includes('race') ? [] : GUESTS[theme],
    width,
    height,
    words.includes('lamps'),
  );
  for (const view of views) {
    const { data, ...numbers } = await page.ask<typeof draw>('draw', view);
    console.log(view.name, JSON.stringify(numbers));
    await savePicture(`${theme.toLowerCase()}-${view.name}`, data);
  }
  if (words.includes('race') && views[0]) console.log('race', await page.ask<typeof race>('race', views[0]));
} finally {
  await page.close();
}
