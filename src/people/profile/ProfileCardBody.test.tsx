/*
 * Checks that the call button which replaces "Cancel" is animated as something newly moved under
 * the pointer.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import { ProfileCardBody } from './ProfileCardBody';
import { offerProfileParts } from './profileParts';

afterEach(cleanup);

test('whoever takes a friend request back does not call somebody who accepts it just then', async () => {
  // Never settles, so the extras do not arrive and cause no further drawing during the test.
  vi.spyOn(api, 'profileExtras').mockReturnValue(new Promise(() => {}));
  const settling: (string | null)[] = [];
  // Stands in for the browser's animations, which the test DOM lacks, and records the text of
  // whatever is animated.
  Element.prototype.animate = function (this: Element) {
    settling.push(this.textContent);
    return {} as Animation;
  };
  offerProfileParts({ CallButtons: () => <button type="button">Call</button> });
  const ben = { id: 'ben', userName: 'ben', displayName: 'Ben' } as PersonSummary;
  useSocialStore.setState({ pending: [{ user: ben, direction: 'outgoing' }] });
  render(<ProfileCardBody person={ben} isSelf={false} />);
  expect(screen.getByRole('button', { name: /Cancel/ })).toBeTruthy();
  await act(async () => useSocialStore.setState({ pending: [], friends: [ben] }));
  // The full list is compared, so an animation during the first drawing would fail the test as
  // well.
  expect(settling).toEqual(['Call']);
});
