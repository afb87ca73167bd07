/*
 * Checks where the keyboard goes once something over the room has closed, and that furnishing gets
 * the person up from a game table. The focus tests follow one course: focus an element, block the
 * room, take the focus away so that the body has it, then unblock. Unblocking runs the cleanup in
 * useSceneSwitches that gives the focus back. Elements are removed at the end, since the tests
 * share one document.
 */
import { act, fireEvent, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useRoomStore } from '@/core/rooms/roomStore';
import { useVisitStore } from '../visitStore';
import { useSceneSwitches } from './useSceneSwitches';

/**
 * Returns the new input, as appendChild gives back what it has added.
 */
const field = (place: HTMLElement) => place.appendChild(document.createElement('input'));

test.each([
  ['keyDown', '', 'the room'],
  ['pointerDown', 'Half a private', 'the room'],
  ['pointerDown', '', 'a message begun there'],
] as const)(
  'when a call over the room ends after %s in its chat with “%s” in it, the keyboard is for %s',
  (press, words, whose) => {
    const room = document.body.appendChild(document.createElement('div'));
    // A div takes focus from a script only with a tabindex.
    room.tabIndex = -1;
    const { rerender, unmount } = renderHook(
      ({ isBlocked }) => useSceneSwitches({ current: room }, isBlocked),
      { initialProps: { isBlocked: false } },
    );
    // Focused before the call, so this is the field the hook can return to.
    const message = field(room);
    act(() => message.focus());
    rerender({ isBlocked: true });
    const inCall = field(document.body);
    inCall.value = words;
    act(() => inCall.focus());
    // The key matters only to keyDown; for a pointerDown it says nothing.
    fireEvent[press](inCall, { key: 'e' });
    // Removing the focused input leaves the body active. Otherwise the cleanup would return at its
    // first check.
    inCall.remove();
    rerender({ isBlocked: false });
    expect(document.activeElement).toBe(whose === 'the room' ? room : message);
    unmount();
    room.remove();
  },
);

test.each([
  ['over the room goes on there once a call has rung', false],
  ['on the tablet goes on with their message to the room afterwards', true],
])('whoever looks for an emoji %s', (_, isOnTablet) => {
  const room = document.body.appendChild(document.createElement('div'));
  const picker = document.body.appendChild(document.createElement('div'));
  // The class is what the hook's second focus memory, the one for searches, looks for.
  picker.className = 'reaction-picker';
  const { rerender, unmount } = renderHook(
    ({ isBlocked }) => useSceneSwitches({ current: room }, isBlocked),
    { initialProps: { isBlocked: false } },
  );
  const message = field(room);
  const search = field(picker);
  act(() => message.focus());
  // An inert room stands for one that the tablet covers, where the search belongs to the tablet
  // and the message is what counts.
  room.inert = isOnTablet;
  act(() => search.focus());
  rerender({ isBlocked: true });
  search.blur();
  rerender({ isBlocked: false });
  expect(document.activeElement).toBe(isOnTablet ? message : search);
  unmount();
  room.remove();
  picker.remove();
});

test.each([
  ['whoever writes in a panel beside the room goes on there after a look at the tablet', false],
  ['so does whoever was looking for an emoji for it', true],
])('%s', (_, isSearching) => {
  const room = document.body.appendChild(document.createElement('div'));
  room.tabIndex = -1;
  const panel = document.body.appendChild(document.createElement('aside'));
  panel.setAttribute('data-keeps-keys', '');
  const { unmount } = renderHook(() =>
    useSceneSwitches(
      { current: room },
      useRoomStore((state) => state.tabletOpen),
    ),
  );
  const note = field(panel);
  act(() => note.focus());
  const picker = document.body.appendChild(document.createElement('div'));
  picker.className = 'reaction-picker';
  const search = field(picker);
  if (isSearching) act(() => search.focus());
  act(() => useRoomStore.setState({ tabletOpen: true }));
  // A search field that is gone can't take the focus, so the hook falls back on the field in the
  // panel.
  picker.remove();
  note.blur();
  act(() => useRoomStore.setState({ tabletOpen: false }));
  expect(document.activeElement).toBe(note);
  unmount();
  room.remove();
  panel.remove();
});

test.each([
  ['the room has the keyboard after a call where a pressed button of its panel has gone', ''],
  ['a window over the room gets the keyboard back itself after a call', 'scrim'],
])('%s', (_, above) => {
  // Hides the global window within this test. With an empty class it matches no scrim, so the hook
  // goes on to the room.
  const window = document.body.appendChild(document.createElement('div'));
  window.className = above;
  const room = document.body.appendChild(document.createElement('div'));
  const panel = room.appendChild(document.createElement('div'));
  room.tabIndex = panel.tabIndex = -1;
  const { rerender, unmount } = renderHook(
    ({ isBlocked }) => useSceneSwitches({ current: room }, isBlocked),
    { initialProps: { isBlocked: false } },
  );
  act(() => panel.focus());
  rerender({ isBlocked: true });
  panel.blur();
  // The panel stays in the document but can't be focused any more, so the hook's first attempt
  // leaves the body active and the room gets its turn.
  panel.removeAttribute('tabindex');
  rerender({ isBlocked: false });
  expect(document.activeElement).toBe(above ? document.body : room);
  unmount();
  room.remove();
  window.remove();
});

test('whoever furnishes gets up from a game table, where the next game would begin with them', () => {
  const sitOrStand = vi.fn();
  // Any other method the hook calls on the scene gets a fresh mock, so only sitOrStand is counted.
  const scene = new Proxy({ sitOrStand }, { get: (known, name) => Reflect.get(known, name) ?? vi.fn() });
  const tables = [{ armchairs: [4, 5], stools: [6] }];
  const furnishFrom = (seat: number) => {
    const session = { self: { seat }, setTablet: vi.fn(), setDecorating: vi.fn() };
    useVisitStore.setState({ scene, session } as never);
    const den = { data: {}, tables, decorating: true } as never;
    // Effects have run by the time renderHook returns, so it can unmount at once.
    renderHook(() => useSceneSwitches({ current: null }, false, den)).unmount();
  };
  // Seat 3 belongs to no table; seat 4 is an armchair of the only one. The mock is shared, so the
  // single call comes from the second round.
  furnishFrom(3);
  expect(sitOrStand).not.toHaveBeenCalled();
  furnishFrom(4);
  expect(sitOrStand).toHaveBeenCalledOnce();
});
