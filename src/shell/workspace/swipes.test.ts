/*
 * Sends touches through the listeners of startSwipes and reads in the store whether the navigation
 * drawer opened. The swipe is the same in each case; only the page under the finger differs.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { startSwipes } from './swipes';
import { useWorkspaceStore } from './workspaceStore';

afterEach(() => {
  document.body.innerHTML = '';
  useWorkspaceStore.setState({ navOpen: false });
});

it.each([
  ['a conversation', '<div class="app"><p></p></div>', true],
  ['a dialog', '<div class="app"><div class="prompt-overlay"><p></p></div></div>', false],
  ['a call that covers it, or a 3D room', '<div class="app"></div><div><p></p></div>', false],
])('a swipe over %s', (_name, page, opens) => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  document.body.innerHTML = page;
  const stop = startSwipes();
  const swipe = (type: string, clientX: number) => {
    const fingers = [{ clientX, clientY: 300 }];
    // It has to bubble, since the listeners sit on window.
    const event = new Event(type, { bubbles: true });
    document
      .querySelector('p')
      ?.dispatchEvent(Object.assign(event, { touches: fingers, changedTouches: fingers }));
  };
  // 240 px to the right without any drift, from within 30 px of the edge.
  swipe('touchstart', 10);
  swipe('touchend', 250);
  stop();
  expect(useWorkspaceStore.getState().navOpen).toBe(opens);
});
