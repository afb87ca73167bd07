/*
 * Renders the collection page, the collections view and the collection editor against a stubbed
 * `watchApi` and checks what they do when answers, presses and changes from elsewhere arrive in an
 * awkward order. Where the moment of an answer matters, the stub returns a promise that the test
 * settles itself through a local `answer` function. Other stubs answer at once, or read a local
 * variable that stands for what is stored. Stubs on `Element.prototype` and the clock outlive a
 * single render, so they are taken down again explicitly.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { sendPageEvent } from '@/core/pageEvents';
import type { WatchCollection, WatchEntry } from '@/core/wire/watch';
import type { WatchLibrary } from '../useWatchLibrary';
import { watchApi } from '../watchApi';
import { CollectionEditor } from './CollectionEditor';
import { CollectionPage } from './CollectionPage';
import { CollectionsView } from './CollectionsView';

afterEach(() => {
  // One test puts its own `animate` on the prototype. Left there, it would go on recording into
  // that test's array during the tests after it.
  Reflect.deleteProperty(Element.prototype, 'animate');
  cleanup();
});
beforeEach(() => {
  // jsdom has no `matchMedia`, so a component that asks for it would throw. This one says that no
  // query matches.
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
});

test('titles marked as watched one right after the other are all marked', async () => {
  const entries = ['Night Train', 'Day Boat'].map(
    (title) =>
      ({
        id: title,
        kind: 'movie',
        tmdbId: null,
        title,
        status: 'planned',
        genres: [],
      }) as unknown as WatchEntry,
  );
  const collection = { id: 'c', name: 'Trips', description: '', entries } as unknown as WatchCollection;
  vi.spyOn(watchApi, 'list').mockResolvedValue(collection);
  const save = vi.spyOn(watchApi, 'progress').mockResolvedValue(collection);
  const none = vi.fn();
  render(<CollectionPage id="c" onBack={none} onCreate={none} onDiscover={none} />);
  await screen.findByText('Night Train');
  // Both presses happen in the same tick, before the first save has had a chance to answer. The
  // page has to queue the second one instead of dropping it.
  for (const button of screen.getAllByLabelText('Mark watched')) fireEvent.click(button);
  await act(async () => undefined);
  await vi.waitFor(() => expect(save).toHaveBeenCalledTimes(2));

  save.mockRejectedValue(new Error('The line is lost.'));
  // The page starts this save from a promise callback, so it runs after the synchronous
  // `cleanup()` below. The failure therefore arrives when there is no card left to show it, and
  // has to turn up among the page notices.
  fireEvent.click(screen.getAllByLabelText('Mark watched')[0] as HTMLElement);
  cleanup();
  // Whoever has gone on elsewhere hears of it there.
  await vi.waitFor(() => expect(usePageNotices.getState().notices).toHaveLength(1));
});

test('a title marked as watched while genres are loaded is marked after them', async () => {
  const entry = { id: 'e', kind: 'movie', tmdbId: 7, title: 'Night Train', status: 'planned', genres: null };
  const collection = { id: 'old', name: 'Trips', description: '', entries: [entry] } as never;
  vi.spyOn(watchApi, 'list').mockResolvedValue(collection);
  const save = vi.spyOn(watchApi, 'progress').mockResolvedValue(collection);
  let answer = () => {};
  vi.spyOn(watchApi, 'refreshGenres').mockReturnValue(
    new Promise((resolve) => {
      // Hands the promise's `resolve` out to the test, so that the genres stay on their way until
      // `answer()` is called.
      answer = () => resolve(collection);
    }),
  );
  const none = vi.fn();
  render(<CollectionPage id="old" onBack={none} onCreate={none} onDiscover={none} />);
  fireEvent.click(await screen.findByText('Load missing genres'));
  // Pressed while the genre request is still open. The save may wait for it, but has to follow
  // once the answer is in.
  fireEvent.click(screen.getByLabelText('Mark watched'));
  await act(async () => answer());
  await vi.waitFor(() => expect(save).toHaveBeenCalledOnce());
});

test('no title is marked by a press that was meant for the one before in its place', async () => {
  // Collects the label of each element that is animated, in the order of the calls, which shows
  // which cards have moved.
  const settling: (string | null)[] = [];
  Element.prototype.animate = function (this: Element) {
    settling.push(this.getAttribute('aria-label'));
    return {} as Animation;
  };
  const entry = (title: string, updatedAt: string) =>
    ({ id: title, kind: 'movie', tmdbId: null, title, status: 'planned', genres: [], updatedAt }) as never;
  const answer = (entries: WatchEntry[]) =>
    vi.spyOn(watchApi, 'list').mockResolvedValue({ id: 'moved', name: 'Trips', entries } as never);
  answer([entry('Night Train', '2026-12-02'), entry('Day Boat', '2026-12-01')]);
  const none = vi.fn();
  render(<CollectionPage id="moved" onBack={none} onCreate={none} onDiscover={none} />);
  await screen.findByText('Night Train');
  // The first appearance of the cards must not count as a move.
  expect(settling).toEqual([]);
  // While the argument is worked out the spy still calls the real clock, so time stands still from
  // here on at about one second after the present.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  // Day Boat now has the later date of the two, 3 December against 2 December, so the cards change
  // places. Both are expected to animate, with Day Boat first.
  answer([entry('Night Train', '2026-12-02'), entry('Day Boat', '2026-12-03')]);
  sendPageEvent('watch-library-changed');
  await vi.waitFor(() => expect(settling).toEqual(['Day Boat', 'Night Train']));
  vi.restoreAllMocks();
});

// The last column is the heading of the dialog expected at the end. It is `undefined` where no
// dialog may be open; the overlay of the third case has no dialog role and so isn't found as one.
test.each([
  ['a new collection begun', () => fireEvent.click(screen.getByText('New collection')), 'New collection'],
  ['what is written elsewhere', () => fireEvent(document.body, new InputEvent('input')), undefined],
  ['a window opened', () => render(<div className="ideas-overlay" />), undefined],
])('a tracker that was waited for does not open over %s meanwhile', async (_, goOn, opened) => {
  const entries = [
    { id: 'e', kind: 'movie', tmdbId: null, title: 'Night Train', status: 'planned', genres: [] },
  ];
  let answer = () => {};
  vi.spyOn(watchApi, 'list').mockReturnValue(
    new Promise((resolve) => {
      answer = () => resolve({ id: 'slow', name: 'Trips', description: '', entries } as never);
    }),
  );
  const library = { collections: [] } as unknown as WatchLibrary;
  const opening = { collectionId: 'slow', entryId: 'e' };
  render(<CollectionsView library={library} opening={opening} onDiscover={vi.fn()} />);
  await screen.findByText('New collection');
  // Happens while the collection is still loading, which is the time in which the request to open
  // the tracker has to lapse.
  goOn();
  await act(async () => answer());
  expect(await screen.findByText('Night Train')).toBeTruthy();
  expect(screen.queryByRole('dialog')?.querySelector('h2')?.textContent).toBe(opened);
});

test('the name of a new collection can be typed at once', () => {
  const none = vi.fn();
  render(<CollectionEditor onSaved={none} onClose={none} />);
  expect(document.activeElement).toBe(screen.getByLabelText('Name'));
});

test('a description changed on another device meanwhile is there to go on from', () => {
  const none = vi.fn();
  const editor = (description: string) => (
    <CollectionEditor
      collection={{ id: 'c', name: 'Trips', description } as WatchCollection}
      onSaved={none}
      onClose={none}
    />
  );
  const { rerender } = render(editor('By train'));
  // The description is edited and then put back, so it ends up equal to what the form began with.
  // A field in that state has to follow the newer value, while the name, which really differs,
  // keeps what was typed.
  for (const value of ['By trains', 'By train']) {
    fireEvent.change(screen.getByLabelText('Description'), { target: { value } });
  }
  fireEvent.change(screen.getByLabelText('Name'), { target: { value: 'Journeys' } });
  rerender(editor('By train and boat'));
  expect(screen.getByLabelText('Description')).toHaveProperty('value', 'By train and boat');
  expect(screen.getByLabelText('Name')).toHaveProperty('value', 'Journeys');
});

test('a description from another device is replaced only by whoever has been told of it', async () => {
  // Plays the part of the server: `list` reads it at the time of the call and `update` replaces
  // it.
  let stored = { id: 'c', name: 'Cosy', description: '', shared: false } as WatchCollection;
  vi.spyOn(watchApi, 'list').mockImplementation(async () => stored);
  vi.spyOn(watchApi, 'update').mockImplementation(async (_, name, description) => {
    stored = { ...stored, name, description };
    return stored;
  });
  const editor = () => <CollectionEditor collection={stored} onSaved={vi.fn()} onClose={vi.fn()} />;
  const { rerender } = render(editor());
  fireEvent.change(screen.getByLabelText('Description'), { target: { value: 'For rain' } });
  // The other device writes after the form has been edited, so the draft "For rain" and the stored
  // "For snow" now disagree.
  stored = { ...stored, description: 'For snow' };
  // The page below has heard of it, which the form does not show.
  rerender(editor());

  fireEvent.click(screen.getByText('Save collection'));
  expect((await screen.findByRole('alert')).textContent).toContain('It has been changed elsewhere.');
  expect(stored.description).toBe('For snow');
  // The first press was refused and left "For snow" in place. Having shown the alert, the form
  // lets the same press through the second time.
  fireEvent.click(screen.getByText('Save collection'));
  await vi.waitFor(() => expect(stored.description).toBe('For rain'));
});
