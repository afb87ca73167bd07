/*
 * Checks how a side panel treats the keyboard: where the focus goes when it closes, whether it can
 * be reached under a call that fills the window, and what Escape closes first. A small room with a
 * button, a chat field and a panel that opens on demand serves as the page. The call and the open
 * menu are set straight in their stores.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { useCallStore } from '@/voice/callStore';
import { SidePanel } from './SidePanel';
import { useVisitStore } from './visitStore';

afterEach(cleanup);

function Room() {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        Room
      </button>
      <input aria-label="Chat" />
      {isOpen && (
        <SidePanel label="Music" closeLabel="Close" onClose={() => setOpen(false)} header={null}>
          <input aria-label="Song" />
        </SidePanel>
      )}
    </>
  );
}

test.each([
  ['whoever writes in a panel is back in the room when it closes', 'Song', 'Room'],
  ['whoever writes beside a panel goes on there when it closes', 'Chat', 'Chat'],
])('%s', (_, writesIn, goesOnIn) => {
  render(<Room />);
  const room = screen.getByText('Room');
  // Focused by hand, since fireEvent.click sends a click without moving the focus as a real press
  // would; the panel then opens with the focus on this button.
  room.focus();
  fireEvent.click(room);
  screen.getByLabelText(writesIn).focus();
  fireEvent.click(screen.getByLabelText('Close'));
  const { activeElement } = document;
  // The fields are known by their label and the button by its text, so whichever is there names
  // the focused element.
  expect(activeElement?.getAttribute('aria-label') ?? activeElement?.textContent).toBe(goesOnIn);
});

test('a panel takes no keys while a call over the whole window covers it', () => {
  render(<Room />);
  fireEvent.click(screen.getByText('Room'));
  // An inert element takes its whole content out of reach, so the field's ancestors are searched
  // as well.
  const isInReach = () => !screen.getByLabelText('Song').closest('[inert]');
  act(() => useCallStore.setState({ status: 'active', docked: false }));
  expect(isInReach()).toBe(false);
  act(() => useCallStore.setState({ docked: true }));
  expect(isInReach()).toBe(true);
});

test('Escape closes a list that is open over the room before the panel one writes in', () => {
  render(<Room />);
  fireEvent.click(screen.getByText('Room'));
  const song = screen.getByLabelText('Song');
  song.focus();
  // With a list open over the room, the first Escape clears the menu and leaves the panel and its
  // focus alone. With the guide open instead, the same key closes the panel.
  useVisitStore.setState({ menu: 'invite' });
  fireEvent.keyDown(song, { key: 'Escape' });
  expect(useVisitStore.getState().menu).toBeNull();
  expect(document.activeElement).toBe(song);
  // The keyboard guide lies below the panel.
  useVisitStore.setState({ menu: 'keys' });
  fireEvent.keyDown(song, { key: 'Escape' });
  // Closing removes the panel from the page, and the field that was held from before goes with it.
  expect(song.isConnected).toBe(false);
});
