import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { DrawerBackdrop } from './DrawerBackdrop';
import { closeDrawers, useWorkspaceStore } from './workspaceStore';

afterEach(() => {
  cleanup();
  closeDrawers();
  vi.unstubAllGlobals();
});

test.each([
  ['whoever searches in the drawer goes on there when the window is made wider', false, 'Search'],
  ['whoever closes the drawer goes on with their half-written message', true, 'Message'],
])('%s', async (_, isClosed, writesIn) => {
  const layout = new EventTarget();
  let isPhone = true;
  vi.stubGlobal('matchMedia', (query: string) =>
    Object.assign(layout, { matches: query.includes('pointer') || isPhone }),
  );
  render(
    <>
      <textarea aria-label="Message" />
      <input aria-label="Search" />
      <DrawerBackdrop />
    </>,
  );
  screen.getByLabelText('Message').focus();
  await act(async () => useWorkspaceStore.setState({ navOpen: true }));
  screen.getByLabelText('Search').focus();
  await act(async () => {
    if (isClosed) return closeDrawers();
    isPhone = false;
    layout.dispatchEvent(new Event('change'));
  });
  expect(document.activeElement).toBe(screen.getByLabelText(writesIn));
});
