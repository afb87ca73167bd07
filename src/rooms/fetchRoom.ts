import { roomFile } from '@/core/roomFile';
import type { WorldTheme } from '@/core/rooms/roomLayouts';
import type { RoomTheme } from '@/core/wire/servers';

const surface = (name: string) => ['diff', 'normal'].map((kind) => `${name}-${kind}.jpg`);
const INDOORS = [...surface('environment/boards'), ...surface('environment/plaster')];
const GRAINS = ['detail/fabric.webp', 'detail/wood.webp', 'detail/pile.webp'];

/** What each room shows from the start. A file that is missing here only comes a little later. */
export const ROOM_FILES: Readonly<Record<WorldTheme, readonly string[]>> = {
  Lounge: [...INDOORS, 'detail/rug.webp', 'detail/foliage.webp', 'campground/meadow-diff.jpg'],
  NightLounge: INDOORS,
  GameRoom: INDOORS,
  Campfire: [
    ...['meadow', 'cobble', 'bark', 'trail'].flatMap((name) => surface(`campground/${name}`)),
    'detail/foliage.webp',
    'detail/needles.webp',
  ],
  Cinema: [],
};

const BUILDERS: Readonly<Record<WorldTheme | 'Den', () => Promise<unknown>>> = {
  Lounge: () => import('./readyMade/lounge/buildLoungeRoom'),
  NightLounge: () => import('./readyMade/nightLounge/buildNightLoungeRoom'),
  GameRoom: () => import('./readyMade/gameRoom/buildGameRoom'),
  Campfire: () => import('./readyMade/campfire/buildCampfireRoom'),
  Cinema: () => import('./readyMade/cinema/buildCinemaRoom'),
  Den: () => import('./furnished/buildDenRoom'),
};

/**
 * Asks at once for all that a room will need. Left to itself, each part would be asked for only when the one before has
 * arrived and run. Whoever uses a part says when it can't be had.
 */
export function fetchRoom(theme: RoomTheme): void {
  const known = theme === 'None' ? 'Lounge' : theme;
  const scripts = [import('./scene/createVisitScene'), BUILDERS[known]?.()];
  const files = known === 'Den' ? [] : [`light/${known}.light`, ...(ROOM_FILES[known] ?? []), ...GRAINS];
  // After the scripts, which have much to do before they need them. Read to the end, or the browser would keep only the
  // beginning.
  const reads = files.map(async (file) => (await fetch(roomFile(file), { priority: 'low' })).arrayBuffer());
  void Promise.allSettled([...scripts, ...reads]);
}
