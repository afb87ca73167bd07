/** A picture and a colour for any game by its name: there at once in some form, and better once it was looked up. */
import { api } from '@/core/api/api';
import { GAME_IMAGE_URL, LOGO_URL } from '@/core/config';
import type { KnownGame } from './knownGames';

const KEEP_FOUND_MS = 24 * 60 * 60_000;
/** The store may not have known the name, or may not have answered. */
const KEEP_MISSING_MS = 5 * 60_000;

export interface GameArt {
  /** For CSS. */
  color: string;
  image: string | null;
  /** A store's picture fills its frame; a logo keeps its shape. */
  fit: 'cover' | 'contain';
}

interface Found {
  appId: number | null;
  image: string | null;
  /** In milliseconds since 1970. */
  expires: number;
}

// All of these are kept by `gameNameKey`, for as long as the page lives.
let known: ReadonlyMap<string, KnownGame> = new Map();
const found = new Map<string, Found>();
const repaired = new Map<string, string>();
const lookups = new Map<string, Promise<void>>();
const repairs = new Map<string, Promise<boolean>>();

/** The same for every way of writing a name. */
export function gameNameKey(name: string): string {
  const plain = name.trim().toLowerCase();
  // Names made of nothing but signs would all be one game otherwise.
  return plain.replace(/[^\p{L}\p{N}]/gu, '') || plain;
}

/** How the keys of `knownGames.ts` begin. The file is loaded only for a name that could be in it. */
const KNOWN_STARTS =
  'amo and ape bat cal cou cyb dea des dot eld fac fal for gen god gra hal hel hon int jet lea lef let mar min nom not out ove pal pha php por pro pub pyc rai red rep rio rob roc rus sea sta sub tea ter the uni unr val vis war web wut';

let loadingKnown: Promise<void> | undefined;

async function loadKnownGames(key: string): Promise<void> {
  if (!KNOWN_STARTS.includes(key.slice(0, 3))) return;
  loadingKnown ??= import('./knownGames').then(
    ({ KNOWN_GAMES }) => {
      known = new Map(KNOWN_GAMES.map((game) => [gameNameKey(game.name), game]));
    },
    () => {
      // Next time, perhaps. Until then these games are looked up like all others.
      loadingKnown = undefined;
    },
  );
  return loadingKnown;
}

/** Callers who want the same at the same time share the work. */
function share<T>(running: Map<string, Promise<T>>, key: string, work: () => Promise<T>): Promise<T> {
  let task = running.get(key);
  if (!task) {
    task = work().finally(() => running.delete(key));
    running.set(key, task);
  }
  return task;
}

/** The same name always has the same colour. */
function colorOf(name: string): string {
  let hash = 0;
  for (let index = 0; index < name.length; index++) hash = (hash * 31 + name.charCodeAt(index)) >>> 0;
  return `hsl(${hash % 360} 55% 52%)`;
}

/** What is known of the game's looks by now. Nobody is asked. */
export function gameArtFor(name: string): GameArt {
  const key = gameNameKey(name);
  const game = known.get(key);
  const color = game?.color ?? colorOf(name.trim());
  const appId = steamAppIdFor(name);
  if (appId) {
    const fromStore = game?.appId ? null : found.get(key)?.image;
    const image = repaired.get(key) ?? fromStore ?? `${GAME_IMAGE_URL}/steam/apps/${appId}/header.jpg`;
    return { color, image, fit: 'cover' };
  }
  const logo = game?.logo && encodeURIComponent(game.logo);
  const image = logo ? `${LOGO_URL}/wiki/Special:FilePath/${logo}?width=256` : null;
  return { color, image, fit: 'contain' };
}

/** The game's number in the store, as far as it is known. */
export function steamAppIdFor(name: string): number | null {
  const key = gameNameKey(name);
  return known.get(key)?.appId ?? found.get(key)?.appId ?? null;
}

/**
 * Ends once `gameArtFor` gives the best there is. It never fails.
 *
 * @param localOnly asks nobody, so that the server never learns the name
 */
export async function resolveGameArt(name: string, localOnly?: boolean): Promise<void> {
  const key = gameNameKey(name);
  await loadKnownGames(key);
  const game = known.get(key);
  if (localOnly || !key || game?.appId || game?.logo || (found.get(key)?.expires ?? 0) > Date.now()) return;
  await share(lookups, key, async () => {
    try {
      const { appId, image } = await api.gameArt(game?.name ?? name.trim());
      // The store's answer may have gaps.
      keep(key, appId ?? null, image ?? null);
    } catch (error) {
      console.warn('Could not resolve game artwork', error);
    }
  });
}

function keep(key: string, appId: number | null, image: string | null): void {
  found.set(key, { appId, image, expires: Date.now() + (appId ? KEEP_FOUND_MS : KEEP_MISSING_MS) });
}

/** What the store itself has told of a game. */
export function rememberGameArt(name: string, appId: number, image: string | null): void {
  keep(gameNameKey(name), appId, image);
}

/** Looks for another picture after one could not be loaded. Tells whether there is one now; it never fails. */
export function repairGameArt(name: string, failedImage: string): Promise<boolean> {
  const key = gameNameKey(name);
  return share(repairs, key, async () => {
    const earlier = repaired.get(key);
    if (earlier) return earlier !== failedImage;
    const appId = steamAppIdFor(name);
    if (!appId) return false;
    try {
      const { headerImage } = await api.gameDetails(appId);
      if (!headerImage || headerImage === failedImage) return false;
      repaired.set(key, headerImage);
      return true;
    } catch (error) {
      console.warn('Could not repair game artwork', error);
      return false;
    }
  });
}
