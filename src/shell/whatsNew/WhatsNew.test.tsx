/*
 * Checks when the release guide opens by itself and what it shows for given notes. The first test
 * works on the hook and its entry in `localStorage`, the second renders the window with notes of
 * its own.
 */
import { act, cleanup, render, renderHook, screen, within } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { CURRENT_RELEASE } from './currentRelease';
import type { ReleaseNotes } from './releaseNotes';
import { useWhatsNew } from './useWhatsNew';
import { WhatsNew } from './WhatsNew';

const SEEN = 'velmora:whatsnew:seen';

afterEach(() => {
  cleanup();
  localStorage.clear();
});

test.each([
  ['a first start', null, false],
  ['the release already seen', CURRENT_RELEASE, false],
  ['the first start after an update', '0.0.9', true],
])('%s', (_name, seen, opens) => {
  if (seen) localStorage.setItem(SEEN, seen);
  const { result } = renderHook(useWhatsNew);
  expect(result.current.open).toBe(opens);
  // Runs in the cases where nothing was open too: closing has to leave the current release stored
  // in all three.
  act(() => result.current.close());
  expect(result.current.open).toBe(false);
  expect(localStorage.getItem(SEEN)).toBe(CURRENT_RELEASE);
});

test('each platform counts its own features, and empty sections stay away', () => {
  // Shared by both features; only the titles differ, since they serve as React keys.
  const feature = { description: 'It changed.', emoji: '✨' };
  const notes: ReleaseNotes = {
    version: '1.0',
    date: 'soon',
    name: 'A release',
    summary: '',
    visual: '',
    features: [
      { ...feature, title: 'For all' },
      { ...feature, title: 'For phones', platform: 'android' },
    ],
    fixes: [],
  };
  render(<WhatsNew notes={notes} onClose={vi.fn()} />);
  // The phone feature is second in the notes but first in its section, so its number is 01.
  expect(within(screen.getByRole('region', { name: 'On Android' })).getByText('01')).toBeTruthy();
  expect(screen.queryByRole('heading', { name: 'On Windows' })).toBeNull();
  expect(screen.queryByText('Fixes & polish')).toBeNull();
  // "soon" is no date and has to appear unchanged.
  expect(screen.getByText('soon')).toBeTruthy();
});
