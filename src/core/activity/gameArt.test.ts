// @vitest-environment node
import { beforeEach, expect, it, vi } from 'vitest';

/**
 * Hoisted because `vi.mock` runs before the imports. The same two mocks serve each fresh copy of
 * the module.
 */
const api = vi.hoisted(() => ({ gameArt: vi.fn(), gameDetails: vi.fn() }));
vi.mock('@/core/api/api', () => ({ api }));

let art: typeof import('./gameArt');

beforeEach(async () => {
  // The module keeps its answers in top-level maps, so only a new import starts a test with empty
  // ones.
  vi.resetModules();
  // Only the date is faked: expiry can be tested while promises and timers run as usual.
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.spyOn(console, 'warn').mockReturnValue();
  api.gameArt.mockReset().mockResolvedValue({ appId: 7, image: 'https://store.example/7.jpg' });
  api.gameDetails.mockReset();
  art = await import('./gameArt');
});

// Case, spaces and signs drop out of the key: '  counter strike 2 ' and 'Counter-Strike 2' both
// become 'counterstrike2'.
it.each([
  ['  counter strike 2 ', 730, /\/730\/header\.jpg$/, '#f0a500', 'cover'],
  ['R.E.P.O', 3241660, /\/3241660\//, '#d4b32a', 'cover'],
  ['minecraft', null, /Minecraft-creeper-face\.svg\?width=256$/, '#5d9c4b', 'contain'],
])('knows %s without asking', async (name, appId, image, color, fit) => {
  await art.resolveGameArt(name);
  expect(art.steamAppIdFor(name)).toBe(appId);
  expect(art.gameArtFor(name)).toEqual({ image: expect.stringMatching(image), color, fit });
  expect(api.gameArt).not.toHaveBeenCalled();
});

// Guards the list of three-letter beginnings in `gameArt.ts`. A game whose beginning is missing
// there would get a computed colour instead of its own.
it('finds every game that it knows', async () => {
  const { KNOWN_GAMES } = await import('./knownGames');
  for (const { name, color } of KNOWN_GAMES) {
    // Once loaded, the list serves all names, so a missing beginning would go unnoticed without a
    // new module for each game.
    vi.resetModules();
    const fresh = await import('./gameArt');
    await fresh.resolveGameArt(name);
    expect(fresh.gameArtFor(name).color, name).toBe(color);
  }
});

it('asks once for every way of writing a name, and again when the answer has aged', async () => {
  // The hash of 'abc' is 96354, and 96354 % 360 gives the hue 234.
  expect(art.gameArtFor('abc')).toEqual({ color: 'hsl(234 55% 52%)', image: null, fit: 'contain' });
  await Promise.all([art.resolveGameArt('Tiny Orchard'), art.resolveGameArt('tiny-orchard')]);
  expect(api.gameArt).toHaveBeenCalledOnce();
  expect(art.gameArtFor('TINY ORCHARD')).toMatchObject({
    image: 'https://store.example/7.jpg',
    fit: 'cover',
  });

  // One millisecond past the day for which a found answer is kept.
  vi.setSystemTime(Date.now() + 24 * 60 * 60_000 + 1);
  api.gameArt.mockRejectedValueOnce(new Error('unreachable'));
  await art.resolveGameArt('Tiny Orchard');
  // A failed lookup leaves the aged entry in place, so the number is still known and the next call
  // asks again: three requests in all.
  expect(art.steamAppIdFor('Tiny Orchard')).toBe(7);
  await art.resolveGameArt('Tiny Orchard');
  expect(api.gameArt).toHaveBeenCalledTimes(3);
});

// The list of known games ships with the page, so its colours need no request.
it('asks nobody about a game that is kept private, and still knows its colour', async () => {
  for (const name of ['Minecraft', 'Tiny Orchard']) await art.resolveGameArt(name, true);
  expect(art.gameArtFor('Minecraft').color).toBe('#5d9c4b');
  expect(api.gameArt).not.toHaveBeenCalled();
});

// '!!!' would be stripped to nothing, so the key falls back to the signs themselves. 'constructor'
// would find an inherited property if the keys lived in a plain object.
it('keeps apart the games whose names are made of signs, or of words that objects know', async () => {
  art.rememberGameArt('!!!', 1, null);
  expect([art.steamAppIdFor('!!!'), art.steamAppIdFor('???'), art.steamAppIdFor('constructor')]).toEqual([
    1,
    null,
    null,
  ]);
});

it('replaces a picture that is gone by the one the store shows now, once', async () => {
  art.rememberGameArt('Deepline', 9, 'https://store.example/old.jpg');
  api.gameDetails.mockResolvedValue({ headerImage: 'https://store.example/new.jpg' });
  expect(await art.repairGameArt('Deepline', 'https://store.example/old.jpg')).toBe(true);
  expect(art.gameArtFor('Deepline').image).toBe('https://store.example/new.jpg');
  // The replacement itself has failed now; it is remembered, so the answer is no without a second
  // request.
  expect(await art.repairGameArt('Deepline', 'https://store.example/new.jpg')).toBe(false);
  expect(api.gameDetails).toHaveBeenCalledOnce();
});
