/*
 * Checks that the row of a loaded iframe is never taken out of the page while the list is scrolled
 * far off and back, though other rows are.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { createRef } from 'react';
import { expect, test, vi } from 'vitest';
import { MessageList, type MessageListHandle } from './MessageList';

test('a film plays on while the list is scrolled away from it', async () => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 500, 100));
  const list = createRef<MessageListHandle>();
  const nothing = () => undefined;
  render(
    <MessageList
      ref={list}
      rows={Array.from({ length: 300 }, (_, id) => ({ id }))}
      renderRow={({ id }) => id === 150 && <iframe title="film" />}
      label="Messages"
      scroller={createRef()}
      {...{ onAtEnd: nothing, onReachTop: nothing, onLeave: nothing }}
    />,
  );
  const show = (id: number) => act(async () => list.current?.show(id, 'top'));
  await show(150);
  const film = screen.getByTitle('film');
  // The list looks for rows in use when a frame loads, so row 150 can be noted before the
  // scrolling starts.
  fireEvent.load(film);
  const row = film.closest('[data-row]') as HTMLElement;
  // Browsers load a frame anew that is taken out, even if it comes back at once.
  const removed: Node[] = [];
  const watcher = new MutationObserver((changes) => {
    for (const { removedNodes } of changes) removed.push(...removedNodes);
  });
  watcher.observe(row.parentElement as HTMLElement, { childList: true });
  // Stops lie 100 rows apart, 10,000 px at the mocked height, far beyond the 1100 px drawn past
  // the edges.
  for (const id of [50, 150, 250]) await show(id);
  // Without any removal, the next check would pass vacuously.
  expect(removed.length).toBeGreaterThan(0);
  expect(removed).not.toContain(row);
});
