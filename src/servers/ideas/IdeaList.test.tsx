/*
 * Checks that a click does not vote when a reordering has just put another idea under the finger,
 * and that the following click does.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { Suggestion } from '@/core/wire/suggestions';
import { IdeaList } from './IdeaList';
import { useSuggestionsStore } from './suggestionsStore';

afterEach(cleanup);

it('gives no vote to the idea that comes into the place of another by a slow second tap', () => {
  const vote = vi.fn();
  // Stands in for the store's action, so that votes are only recorded.
  useSuggestionsStore.setState({ vote });
  const list = (...titles: string[]) => {
    const ideas = titles.map((title) => ({
      id: title,
      title,
      status: 0,
      images: [],
      createdAt: '2026-12-01',
    }));
    return (
      <IdeaList
        ideas={ideas as unknown as Suggestion[]}
        userId="ada"
        canModerate={false}
        actions={{} as never}
      />
    );
  };
  const { rerender } = render(list('Soup', 'Tea'));
  // A `detail` of 1 is what browsers report when two taps are too far apart for a double click.
  const tap = (title: string) => fireEvent.click(screen.getByLabelText(`Upvote ${title}`), { detail: 1 });
  tap('Soup');
  rerender(list('Tea', 'Soup'));
  tap('Tea');
  expect(vote.mock.calls).toEqual([['Soup']]);
  // Nothing has moved since the last tap, so this one counts.
  tap('Tea');
  expect(vote).toHaveBeenLastCalledWith('Tea');
});
