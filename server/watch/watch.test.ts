// @vitest-environment node
import { expect, test } from 'vitest';
import type {
  SharedWatchCollection,
  WatchBookmark,
  WatchCollection,
  WatchEntry,
  WatchSeasonEpisodes,
  WatchTitleDetails,
} from '@/core/wire/watch';
import { next, type Person, startServer } from '../testServer';

const ELEVEN_DOORS = 5001;
/**
 * The title sent here has to lose against the catalogue's, which newEntry prefers when it knows
 * the id.
 */
const SERIES = { kind: 'tv', tmdbId: ELEVEN_DOORS, title: 'whatever' };

const create = (person: Person, name: string) =>
  person.call<WatchCollection>('POST', '/api/watch/collections', { name, description: '', shared: false });

async function withSeries(person: Person) {
  const { id } = await create(person, 'Evenings');
  const path = `/api/watch/collections/${id}`;
  const { entries } = await person.call<WatchCollection>('POST', `${path}/entries`, SERIES);
  const [entry] = entries;
  if (!entry) throw new Error('Nothing was added');
  // Every change is laid over the entry as it was first added, not over the last answer, so
  // whatever a call leaves out is sent with its first value, such as season 0 and rating null.
  const progress = (change: Partial<WatchEntry>) =>
    person.call<WatchCollection>('PUT', `${path}/entries/${entry.id}`, { ...entry, ...change });
  return { path, entry, progress };
}

test('a collection belongs to its owner, and holds a title of the catalogue once', async () => {
  const { signIn } = await startServer();
  const [ada, ben] = [await signIn('ada'), await signIn('ben')];
  const { path, entry } = await withSeries(ada);
  expect(entry).toMatchObject({ title: 'Eleven Doors', year: '2025', status: 'planned' });
  expect(entry.poster).toMatch(/^http:\/\/127\.0\.0\.1:\d+\/api/);

  // addEntry passes over a kind and id it already holds without an error, so the second request
  // succeeds and changes nothing.
  const again = await ada.call<WatchCollection>('POST', `${path}/entries`, SERIES);
  expect(again.entries).toHaveLength(1);
  await expect(ben.call('GET', path)).rejects.toThrow('does not exist');
  await expect(ben.call('DELETE', path)).rejects.toThrow('does not exist');
  await expect(ada.call('PUT', `${path}/entries/${entry.id}`, { rating: 11 })).rejects.toThrow('Rating');
});

test('a shared link shows no notes, dies with sharing, and never comes back', async () => {
  const { signIn } = await startServer();
  const [ada, ben] = [await signIn('ada'), await signIn('ben')];
  const { path, progress } = await withSeries(ada);
  // Gives the shared view one field to blank and one to keep.
  await progress({ notes: 'Not for Ben', rating: 9 });
  const share = (shared: boolean) =>
    ada.call<WatchCollection>('PUT', path, { name: 'Evenings', description: '', shared });
  const { shareToken } = await share(true);

  const seen = await ben.call<SharedWatchCollection>('GET', `/api/watch/shared/${shareToken}`);
  expect(seen).toMatchObject({ ownerName: 'Ada', mine: false, entries: [{ notes: '', rating: 9 }] });
  await expect(ada.call('PUT', `/api/watch/bookmarks/${shareToken}`)).rejects.toThrow('your own');
  await ben.call('PUT', `/api/watch/bookmarks/${shareToken}`);

  const hub = await ben.openHub();
  // The wait has to begin before sharing ends, or the event could pass before anyone listens.
  const told = next(hub, 'WatchChanged');
  await share(false);
  await told;
  const [bookmark] = await ben.call<WatchBookmark[]>('GET', '/api/watch/bookmarks');
  // The bookmark keeps its name and count after the link has died; available is what turns false.
  expect(bookmark).toMatchObject({ name: 'Evenings', count: 1, available: false });

  // setShared draws a new token at each opening, so the old one matches no list even while the
  // collection is shared again.
  expect((await share(true)).shareToken).not.toBe(shareToken);
  await expect(ben.call('GET', `/api/watch/shared/${shareToken}`)).rejects.toThrow('does not exist');
});

test('friends hear of what was watched only while it is shared, and history outlives the collection', async () => {
  const { app, signIn } = await startServer();
  const ada = await signIn('ada');
  // Reads the server's own state: one number for each record of this series, so [3] also proves
  // that two saves left a single record.
  const news = () =>
    [...app.world.watchedTitles.values()]
      .filter(({ userId, tmdbId }) => userId === ada.user.id && tmdbId === ELEVEN_DOORS)
      .map(({ episodes }) => episodes.length);
  const { path, progress } = await withSeries(ada);
  const marks = [1, 2, 3].map((episode) => ({ season: 1, episode }));
  await progress({ watchedEpisodes: marks.slice(0, 1) });
  await progress({ watchedEpisodes: marks });
  expect(news()).toEqual([3]);
  await progress({ watchedEpisodes: marks.slice(0, 2) });
  expect(news()).toEqual([2]);

  const hub = await ada.openHub();
  await hub.invoke('SetActivitySharing', { enabled: false, friends: true, serverIds: [] });
  await progress({ watchedEpisodes: marks, status: 'finished' });
  // Still two: the third episode was marked again while sharing was off, so the record was left as
  // it stood.
  expect(news()).toEqual([2]);

  await ada.call('DELETE', path);
  const library = await ada.call<WatchCollection[]>('GET', '/api/watch/library');
  const history = library.find((one) => one.history);
  expect(history?.entries.some(({ tmdbId }) => tmdbId === ELEVEN_DOORS)).toBe(true);
});

test('the history follows what is noted of a title later, and gets none back that was removed', async () => {
  const { signIn } = await startServer();
  const ada = await signIn('ada');
  // Asks anew each time, and gives undefined both without a history and without the title in it.
  const watched = async () => {
    const library = await ada.call<WatchCollection[]>('GET', '/api/watch/library');
    return library.find(({ history }) => history)?.entries.find(({ tmdbId }) => tmdbId === ELEVEN_DOORS);
  };
  const { progress } = await withSeries(ada);
  await progress({ status: 'finished' });
  await progress({ status: 'finished', rating: 9, season: 2, episode: 4 });
  expect(await watched()).toMatchObject({ rating: 9, season: 2, episode: 4 });
  // Another collection that tells nothing of it takes nothing back.
  const other = await withSeries(ada);
  // This copy still has rating null and season 0, the same as nothing noted, so updateWatched
  // finds no such change to carry over; notes are not among the parts it compares.
  await other.progress({ status: 'finished', notes: 'Again?' });
  expect(await watched()).toMatchObject({ rating: 9, season: 2, episode: 4, notes: '' });
  // Here null does count, because this collection had 9 before: a difference is carried over, not
  // a value.
  await progress({ status: 'finished', rating: null, season: 2, episode: 4 });
  expect(await watched()).toMatchObject({ rating: null, season: 2 });

  // The history entry has an id of its own, so it is asked for there rather than taken from the
  // collection.
  await ada.call('DELETE', `/api/watch/history/${(await watched())?.id}`);
  // The title was finished before this save too, so this is a later change, which may update a
  // place in the history but not make one.
  await progress({ status: 'finished', rating: 7 });
  expect(await watched()).toBeUndefined();
});

test('every title of the catalogue has its poster, and every series its episodes', async () => {
  const { base, signIn } = await startServer();
  const ada = await signIn('ada');
  const { items } = await ada.call<{ items: WatchTitleDetails[] }>(
    'GET',
    '/api/watch/browse?kind=tv&q=&sort=vote_average.desc&page=1&category=k-drama',
  );
  // An empty page would skip the loop below and let the test pass with nothing proven.
  expect(items.length).toBeGreaterThan(3);
  for (const { id, poster } of items) {
    const drawing = await fetch(poster ?? base);
    expect(drawing.headers.get('content-type')).toContain('image/svg+xml');
    const { episodes } = await ada.call<WatchSeasonEpisodes>('GET', `/api/watch/tv/${id}/seasons/1`);
    expect(episodes.length).toBeGreaterThan(0);
  }
});
