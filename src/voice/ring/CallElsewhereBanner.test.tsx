/*
 * Checks that a banner which comes or goes above a list makes the list refuse presses for a short
 * while, since the rows have just moved under the pointer.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import type { PersonSummary } from '@/core/wire/people';
import { CallElsewhereBanner } from './CallElsewhereBanner';

afterEach(cleanup);
afterEach(() => void vi.restoreAllMocks());

test('nobody is taken for somebody else as a call on another device moves the list below', async () => {
  const now = vi.spyOn(performance, 'now').mockReturnValue(5000);
  const call = {
    conversationId: 'c',
    other: { displayName: 'Ben' } as PersonSummary,
    video: false,
    left: false,
  };
  const home = (isCalling: boolean) => (
    <aside>
      {isCalling && <CallElsewhereBanner call={call} />}
      <ul>
        <button type="button">Dan</button>
      </ul>
    </aside>
  );
  // fireEvent returns false when a handler has called preventDefault, so true means that the press
  // got through to Dan.
  const isTaken = () => fireEvent.pointerDown(screen.getByText('Dan'));
  const { rerender } = render(home(false));
  expect(isTaken()).toBe(true);
  for (const isCalling of [true, false]) {
    rerender(home(isCalling));
    await Promise.resolve();
    expect(isTaken()).toBe(false);
    // A call's “Mute” may lie over the list.
    expect(fireEvent.pointerDown(document.body)).toBe(true);
    // A second later presses count again. The clock moves from 5000 to 6000 in the first round and
    // to 7000 in the second.
    now.mockReturnValue(performance.now() + 1000);
    expect(isTaken()).toBe(true);
  }
});
