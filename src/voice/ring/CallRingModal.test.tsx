import { render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '../callStore';
import { CallRingModal } from './CallRingModal';

const fill = (element: Element) =>
  Object.defineProperty(document, 'fullscreenElement', { value: element, configurable: true });

afterEach(() => void Reflect.deleteProperty(document, 'fullscreenElement'));

it.each([
  ['a video, which would hide it', () => document.createElement('video'), 1],
  ['no page, on which it is seen', () => document.documentElement, 0],
])('a ring ends the full screen of %s', (_, shown, times) => {
  document.exitFullscreen = vi.fn(async () => undefined);
  fill(shown());
  const other = { id: 'ben', displayName: 'Ben' } as PersonSummary;
  useCallStore.setState({ status: 'incoming', conversationId: 'c', other });
  const { unmount } = render(<CallRingModal />);
  expect(screen.getByRole('dialog', { name: 'Ben is calling' })).toBeTruthy();
  expect(document.exitFullscreen).toHaveBeenCalledTimes(times);
  unmount();
});
