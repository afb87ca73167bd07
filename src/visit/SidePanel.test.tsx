import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { SidePanel } from './SidePanel';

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
  room.focus();
  fireEvent.click(room);
  screen.getByLabelText(writesIn).focus();
  fireEvent.click(screen.getByLabelText('Close'));
  const { activeElement } = document;
  expect(activeElement?.getAttribute('aria-label') ?? activeElement?.textContent).toBe(goesOnIn);
});
