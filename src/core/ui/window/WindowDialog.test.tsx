import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { WindowDialog } from './WindowDialog';

afterEach(cleanup);

test('the slow second of two taps on what has opened a window presses nothing in it', () => {
  const end = vi.fn();
  const tap = (name: string) =>
    fireEvent.click(screen.getByText(name, { selector: 'button' }), { detail: 1 });
  // All at once: drawing the window between the taps may take a busy machine longer than a hand.
  render(
    <>
      <button type="button">Film night</button>
      <WindowDialog title="Film night" mark="prompt-overlay" widthPx={720} onClose={() => {}}>
        <button type="button" onClick={end}>
          End Event
        </button>
      </WindowDialog>
    </>,
  );
  tap('Film night');
  tap('End Event');
  expect(end).not.toHaveBeenCalled();
  tap('End Event');
  expect(end).toHaveBeenCalledOnce();
});
