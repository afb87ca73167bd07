import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '../callStore';
import { CallRingModal } from './CallRingModal';

const fill = (element: Element) =>
  Object.defineProperty(document, 'fullscreenElement', { value: element, configurable: true });

afterEach(() => void Reflect.deleteProperty(document, 'fullscreenElement'));

const other = { id: 'ben', displayName: 'Ben' } as PersonSummary;

it.each([
  ['a video, which would hide it', () => document.createElement('video'), 1],
  ['no page, on which it is seen', () => document.documentElement, 0],
])('a ring ends the full screen of %s', (_, shown, times) => {
  document.exitFullscreen = vi.fn(async () => undefined);
  fill(shown());
  useCallStore.setState({ status: 'incoming', conversationId: 'c', other });
  const { unmount } = render(<CallRingModal />);
  expect(screen.getByRole('dialog', { name: 'Ben is calling' })).toBeTruthy();
  expect(document.exitFullscreen).toHaveBeenCalledTimes(times);
  unmount();
});

it('takes no answer from the keys of somebody who goes on writing', () => {
  useCallStore.setState({ status: 'incoming', conversationId: 'c', other });
  render(<CallRingModal />);
  const press = (key: string) => fireEvent.keyDown(screen.getByRole('button', { name: 'Video' }), { key });
  expect(press('Enter')).toBe(true);
  press('A');
  expect([press(' '), press('Enter')]).toEqual([false, false]);
});
