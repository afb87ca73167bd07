/** Collections of films and series, their progress, and the collections that others have shared. */
import type { Area } from '../area';
import { badRequest, notFound } from '../refusal';
import { now, type UserRecord, type WatchListRecord } from '../state';
import { originOf, titleKey } from './catalogRoutes';
import { forgetWatched, markKey, noteWatched } from './watchedActivity';
import {
  addEntry,
  collectionFor,
  collectionsOf,
  collectionView,
  createList,
  entriesFor,
  entryIn,
  listsOf,
  loadGenres,
  markWatched,
  newEntry,
  setShared,
  sharedList,
  updateWatched,
} from './watchLists';

/**
 * Checked before a collection is created: with 499 the next one still goes in, with 500 it is
 * refused.
 */
const MAX_COLLECTIONS = 500;

/**
 * Registers the handlers on the area's world and hub. A handler that changes something looks its
 * record up first, alters it in place, then calls `changed`, and only then builds the view it
 * returns. `changed` has to come after the change, because it copies the collection's name and
 * count into the bookmarks.
 */
export function watchRoutes({ handle, world, hub }: Area): void {
  const bookmarksOf = (user: UserRecord) =>
    [...world.watchBookmarks.values()].filter(({ userId }) => userId === user.id);

  /** Tells the person's pages, and whoever keeps the collection at hand. */
  function changed(user: UserRecord, collection?: WatchListRecord, token = collection?.shareToken): void {
    // Bookmarks are found by token, not by collection id. Without a token no bookmark matches, and
    // just the person is told.
    const holders = token ? [...world.watchBookmarks.values()].filter((one) => one.token === token) : [];
    if (collection) {
      // A bookmark carries its own copy of name and count, so that it can be listed without the
      // collection. The copies go stale unless they are renewed here.
      for (const bookmark of holders) {
        bookmark.name = collection.name;
        bookmark.count = collection.entries.length;
      }
    }
    hub.toUsers([user.id, ...holders.map(({ userId }) => userId)], 'WatchChanged');
  }

  // An owner can be found only by way of a collection, so the one check covers an unknown token as
  // well as an owner who is gone. Both give the same refusal.
  function sharedFor(token: string): { collection: WatchListRecord; owner: UserRecord } {
    const collection = sharedList(world, token);
    const owner = collection && world.users.get(collection.userId);
    if (!owner) throw notFound('This shared collection');
    return { collection, owner };
  }

  // Sends the number of entries instead of the entries, and whether there is a share token instead
  // of the token itself.
  handle('watchCollections', ({ user }) =>
    collectionsOf(world, user).map(({ id, name, description, shareToken, entries }) => ({
      id,
      name,
      description,
      shared: shareToken !== null,
      count: entries.length,
    })),
  );
  handle('watchLibrary', ({ user, request }) =>
    listsOf(world, user).map((one) => collectionView(one, originOf(request))),
  );
  handle('watchCollection', ({ user, params, request }) =>
    collectionView(collectionFor(world, user, params.collectionId), originOf(request)),
  );

  handle('createWatchCollection', ({ user, body, request }) => {
    const { name, description, shared } = body;
    if (collectionsOf(world, user).length >= MAX_COLLECTIONS) {
      throw badRequest(`You can have at most ${MAX_COLLECTIONS} collections.`);
    }
    const collection = createList(world, user, name, description);
    setShared(collection, shared);
    // No collection is passed, for nobody can have bookmarked one that was made a moment ago.
    changed(user);
    return collectionView(collection, originOf(request));
  });
  handle('updateWatchCollection', ({ user, params, body, request }) => {
    const collection = collectionFor(world, user, params.collectionId);
    const { name, description, shared } = body;
    // Kept from before `setShared`, which may change the token. Holders have bookmarked the old
    // one, and with the new value they would not hear that sharing has ended.
    const token = collection.shareToken;
    Object.assign(collection, { name, description });
    setShared(collection, shared);
    changed(user, collection, token);
    return collectionView(collection, originOf(request));
  });
  handle('removeWatchCollection', ({ user, params }) => {
    const collection = collectionFor(world, user, params.collectionId);
    world.watchLists.delete(collection.id);
    // The record is out of the world but still in hand, so its token still leads to the holders.
    // Their bookmarks stay; whether the collection is available is looked up when they are listed.
    changed(user, collection);
  });
  handle('loadWatchCollectionGenres', ({ user, params, request }) => {
    const collection = collectionFor(world, user, params.collectionId);
    loadGenres(collection);
    changed(user, collection);
    return collectionView(collection, originOf(request));
  });

  handle('addWatchEntry', ({ user, params, body, request }) => {
    const collection = collectionFor(world, user, params.collectionId);
    addEntry(collection, body);
    changed(user, collection);
    return collectionView(collection, originOf(request));
  });
  handle('updateWatchEntry', ({ user, params, body, request }) => {
    const collection = collectionFor(world, user, params.collectionId);
    const entry = entryIn(collection, params.entryId);
    // A shallow copy, so that the replacement and the deletion below leave the request body as it
    // came.
    const changes = { ...body };
    // Keeps one mark per episode: 1:2, 1:3, 1:2 becomes 1:2, 1:3. Without this a repeated new
    // episode would be counted twice in `added`.
    if (changes.watchedEpisodes) {
      changes.watchedEpisodes = [
        ...new Map(changes.watchedEpisodes.map((mark) => [markKey(mark), mark])).values(),
      ];
    }
    // The catalogue knows better.
    if (entry.tmdbId !== null) delete changes.genres;

    const before = entry.watchedEpisodes ?? [];
    // Undefined means that the request does not speak of episodes, so nothing counts as added or
    // removed. Null means that none are left, so all former ones count as removed.
    const after = changes.watchedEpisodes === undefined ? before : (changes.watchedEpisodes ?? []);
    // With 1:1 and 1:2 before and 1:2 and 1:3 after, `added` is 1:3 and `removed` is 1:1.
    const [had, has] = [new Set(before.map(markKey)), new Set(after.map(markKey))];
    const added = after.filter((one) => !had.has(markKey(one)));
    const removed = before.filter((one) => !has.has(markKey(one)));

    // The next line changes the entry in place, so the comparisons further down need this copy of
    // how it was.
    const former = { ...entry };
    // The time comes last, so it wins over an `updatedAt` in the changes.
    Object.assign(entry, changes, { updatedAt: now() });
    if (removed.length > 0) forgetWatched(world, user, entry, removed);
    // The check on the length matters: `noteWatched` takes an empty list for the whole title.
    if (added.length > 0) noteWatched(world, user, entry, added);
    updateWatched(world, user, entry, former);
    // Only the step to finished counts. Saving an entry that was finished already does not mark it
    // again.
    if (entry.status === 'finished' && former.status !== 'finished') markWatched(world, user, entry);
    changed(user, collection);
    return collectionView(collection, originOf(request));
  });
  handle('removeWatchEntry', ({ user, params }) => {
    const collection = collectionFor(world, user, params.collectionId);
    const { id } = entryIn(collection, params.entryId);
    collection.entries = collection.entries.filter((entry) => entry.id !== id);
    changed(user, collection);
  });

  handle('addToWatchHistory', ({ user, params }) => {
    markWatched(world, user, newEntry({ ...titleKey(params), title: '' }));
    changed(user);
  });
  handle('removeFromWatchHistory', ({ user, params }) => {
    const history = listsOf(world, user).find((one) => one.history);
    if (!history) throw notFound('That title');
    const entry = entryIn(history, params.entryId);
    // Without episodes this takes back only the records of the whole title; those of single
    // episodes stay.
    forgetWatched(world, user, entry);
    history.entries = history.entries.filter(({ id }) => id !== entry.id);
    changed(user);
  });
  handle('loadWatchHistoryGenres', ({ user }) => {
    loadGenres(listsOf(world, user).find((one) => one.history));
    changed(user);
  });

  handle('sharedWatchCollection', ({ user, params, request }) => {
    const { collection, owner } = sharedFor(params.token);
    return {
      name: collection.name,
      ownerName: owner.displayName,
      description: collection.description,
      mine: owner.id === user.id,
      // What the owner noted down is for them alone.
      entries: entriesFor(collection, originOf(request)).map((entry) => ({ ...entry, notes: '' })),
    };
  });
  // Name, owner and count come from the bookmark itself, so a row is still there when the
  // collection is no longer shared. Only `available` is looked up afresh.
  handle('watchBookmarks', ({ user }) =>
    bookmarksOf(user).map(({ token, name, ownerName, count }) => ({
      token,
      name,
      ownerName,
      count,
      available: sharedList(world, token) !== undefined,
    })),
  );
  handle('addWatchBookmark', ({ user, params }) => {
    const { collection, owner } = sharedFor(params.token);
    if (owner.id === user.id) throw badRequest('This collection is your own.');
    // Lower case makes one id of `AB12` and `ab12`. The removal below builds the id in the same
    // way, and has to, or it would miss the bookmark.
    const token = params.token.toLowerCase();
    world.watchBookmarks.add({
      id: `${user.id} ${token}`,
      userId: user.id,
      token,
      name: collection.name,
      ownerName: owner.displayName,
      count: collection.entries.length,
    });
    changed(user);
  });
  handle('removeWatchBookmark', ({ user, params }) => {
    world.watchBookmarks.delete(`${user.id} ${params.token.toLowerCase()}`);
    changed(user);
  });
}
