/*
 * Renders one idea card under a faked `matchMedia` and checks that it is draggable with a mouse
 * but not on a touch screen.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { Suggestion } from '@/core/wire/suggestions';
import { IdeaColumn } from './IdeaColumn';

afterEach(cleanup);

// The last column is the `draggable` attribute expected; null means that it is absent.
it.each([
  ['mouse', false, 'true'],
  ['finger', true, null],
])('ideas can be dragged by mouse alone: %s', (_name, isTouch, draggable) => {
  // Only the '(hover: none)' query can match, and only in the finger row.
  vi.stubGlobal('matchMedia', (query: string) => ({
    matches: isTouch && query === '(hover: none)',
    addEventListener() {},
    removeEventListener() {},
  }));
  const idea = {
    id: 'i1',
    title: 'Board games night',
    status: 0,
    images: [],
    createdAt: '2026-12-01T10:00:00Z',
  };
  render(
    <IdeaColumn
      look={{ value: 0, label: 'Suggested', hint: '', icon: '' }}
      ideas={[idea as unknown as Suggestion]}
      userId="ada"
      canModerate
      dragged={null}
      actions={{} as never}
      onDrop={() => undefined}
      onClear={() => undefined}
    />,
  );
  const card = screen.getByText('Board games night').closest('article');
  expect(card?.getAttribute('draggable')).toBe(draggable);
});
