/*
 * Checks the two things ProfileTrigger does: a small card for a pointer that rests, and the whole
 * profile on a click, which OpenProfile draws apart from the row. Timers are faked, so the rest of
 * 350 ms can be tested to the millisecond. The request for a profile's extras stays pending, so no
 * answer changes the cards midway.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import { OpenProfile } from './OpenProfile';
import { ProfileTrigger } from './ProfileTrigger';
import { ProfileCardBody, ProfileOverlay } from './profilePieces';

vi.mock('@/core/api/api', () => ({ api: { profileExtras: () => new Promise(() => {}) } }));

const ADA = { id: 'ada', userName: 'ada', displayName: 'Ada', customStatus: 'The kettle is on' };

beforeAll(async () => {
  // Both pieces are loaded ahead, since the tests look for them without waiting for an import.
  ProfileCardBody.preload();
  ProfileOverlay.preload();
  await vi.dynamicImportSettled();
});
beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

/**
 * The card hides from screen readers, so queries by role miss it; it is also drawn into the body,
 * outside the trigger.
 */
const glance = () => document.querySelector('.float[aria-hidden]');
/**
 * `act` lets React apply what the timers have set before the next check.
 */
const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));

/**
 * Entering alone does not count as pointing: a move has to follow.
 */
function pointAt(element: Element) {
  fireEvent.pointerEnter(element, { pointerType: 'mouse' });
  fireEvent.pointerMove(element, { pointerType: 'mouse' });
}

test('the card comes to a pointer that rests, and goes with it', () => {
  render(
    <ProfileTrigger person={ADA as PersonSummary} isSelf={false}>
      Ada
    </ProfileTrigger>,
  );
  const name = screen.getByRole('button', { name: 'Ada' });

  // The page has moved, and not the pointer.
  fireEvent.pointerEnter(name, { pointerType: 'mouse' });
  wait(1000);
  expect(glance()).toBeNull();

  pointAt(name);
  // One millisecond short of the rest. Leaving then clears the timer, so the second that follows
  // brings no card.
  wait(349);
  fireEvent.pointerLeave(name);
  wait(1000);
  expect(glance()).toBeNull();

  pointAt(name);
  wait(350);
  expect(glance()?.textContent).toContain('The kettle is on');
  fireEvent.pointerLeave(name);
  expect(glance()).toBeNull();
});

test('a click opens the profile, which neither presses the row nor goes with it', () => {
  const onRow = vi.fn();
  const list = (row: string) => (
    <>
      {/* biome-ignore lint/a11y: stands for a row that does something of its own when pressed. */}
      <div key={row} onClick={onRow}>
        <ProfileTrigger person={ADA as PersonSummary} isSelf={false}>
          Ada
        </ProfileTrigger>
      </div>
      <OpenProfile />
    </>
  );
  const { rerender } = render(list('online'));
  const name = screen.getByRole('button', { name: 'Ada' });
  pointAt(name);
  fireEvent.click(name);
  // Long enough for the timer that pointing started; the click must have cleared it.
  wait(1000);
  const profile = screen.getByRole('dialog', { name: 'Profile of Ada' });
  expect(glance()).toBeNull();
  expect(onRow).not.toHaveBeenCalled();
  // The new key makes React throw the row and its trigger away and build others, as when a person
  // goes offline.
  rerender(list('offline'));
  expect(profile.isConnected).toBe(true);
  // It follows what the person changes meanwhile.
  act(() => useSocialStore.setState({ friends: [{ ...ADA, displayName: 'Ada L.' } as PersonSummary] }));
  // `toBe` asks for the same element: the open profile is updated and not built anew, which would
  // lose what is being written in it.
  expect(screen.getByRole('dialog', { name: 'Profile of Ada L.' })).toBe(profile);
});
