/*
 * Tests the bots panel and its dialog with the real stores, while the API call and the browser's
 * observer are replaced. Each test starts from an overview with one bot and one server that
 * doesn't have it yet, and opens the dialog by its button.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { usePageNotices } from '@/core/notifications/pageNotices';
import type { BotsOverview } from '@/core/wire/media';
import { useBotsStore } from '../botsStore';
import { BotsPanel } from './BotsPanel';

/**
 * Becomes the callback of the newest observer, so that a test can play a change of size.
 */
let grow = () => {};
beforeEach(() => {
  const observer = class {
    constructor(tell: () => void) {
      grow = tell;
    }
    observe() {}
    disconnect() {}
  };
  vi.stubGlobal('ResizeObserver', observer);
  const overview = {
    bots: [{ id: 'dj', userName: 'dj', displayName: 'DJ', inServerIds: [] }],
    servers: [{ id: 's', name: 'Owls', canManage: true }],
  } as unknown as BotsOverview;
  useBotsStore.setState({ overview, loading: false });
});
afterEach(() => {
  // The second test writes animate straight onto the prototype, which cleanup doesn't undo.
  Reflect.deleteProperty(Element.prototype, 'animate');
  cleanup();
});

test('whoever has gone on elsewhere hears that a bot could not be added', async () => {
  // This text must not reach the person: the store puts its own message in its place.
  vi.spyOn(api, 'addBotToServer').mockRejectedValue(new Error('The line is lost.'));
  const { unmount } = render(<BotsPanel />);
  fireEvent.click(screen.getByText('Manage servers'));
  fireEvent.click(screen.getByText('Add'));
  // Leaves before the refusal is handled, so the page counts as closed by then.
  unmount();
  await vi.waitFor(() =>
    expect(usePageNotices.getState().notices).toMatchObject([
      { title: 'DJ', body: 'Could not add the bot to that server.' },
    ]),
  );
});

test('no server takes a tap for a moment once late alerts have moved it, a shorter one for quick hands', () => {
  const settling: unknown[] = [];
  Element.prototype.animate = function (this: Element, _frames, ms) {
    if (this.contains(screen.getByText('Add'))) settling.push(ms);
    return {} as Animation;
  };
  render(<BotsPanel />);
  fireEvent.click(screen.getByText('Manage servers'));
  grow();
  // The press just above makes the first change count as quick hands, with 250. A second later
  // that press is old, and the next change gets 500.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  grow();
  expect(settling).toEqual([250, 500]);
});
