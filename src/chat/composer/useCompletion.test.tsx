/*
 * Changes the list of members between an arrow key and Enter, and checks that Enter still picks
 * the person who was highlighted, not whoever has moved to that position.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import type { KeyboardEvent } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import type { People } from '../messages/chatPerson';
import { useCompletion } from './useCompletion';

afterEach(cleanup);

const people = (...names: string[]) =>
  new Map(names.map((name) => [name, { id: name, userName: name, displayName: name }])) as unknown as People;
const press = (key: string) =>
  ({ key, preventDefault: () => undefined, stopPropagation: () => undefined }) as KeyboardEvent;

test('Enter mentions whom the list highlights, whoever joins or leaves meanwhile', () => {
  const onPick = vi.fn();
  const { result, rerender } = renderHook(
    (shown: People) => useCompletion({ people: shown, canMentionAll: false, hasCommands: false, onPick }),
    { initialProps: people('anna', 'anton', 'antje') },
  );
  act(() => result.current.look('Hello @an'));
  // The first is highlighted to begin with, so one step down reaches anton.
  act(() => void result.current.onKeyDown(press('ArrowDown')));
  rerender(people('andrea', 'anna', 'anton', 'antje'));
  act(() => void result.current.onKeyDown(press('Enter')));
  expect(onPick).toHaveBeenLastCalledWith(3, '@anton ');

  act(() => result.current.look('Hello @an'));
  // Up from the first wraps around: (0 - 1) % 4 is -1, which `at` takes as the last, antje.
  act(() => void result.current.onKeyDown(press('ArrowUp')));
  rerender(people('anna', 'antje'));
  act(() => void result.current.onKeyDown(press('Enter')));
  expect(onPick).toHaveBeenLastCalledWith(3, '@antje ');
});
