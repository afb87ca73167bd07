import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { WindowDialog } from './WindowDialog';

afterEach(cleanup);

test('the slow second of two taps on what has opened a window presses nothing in it', () => {
  const end = vi.fn();
  const tap = (name: string) => fireEvent.click(screen.getByText(name), { detail: 1 });
  const { rerender } = render(<button type="button">Film night</button>);
  tap('Film night');
  rerender(
    <WindowDialog title="Film night" mark="prompt-overlay" widthPx={720} onClose={() => {}}>
      <button type="button" onClick={end}>
        End Event
      </button>
    </WindowDialog>,
  );
  tap('End Event');
  expect(end).not.toHaveBeenCalled();
  tap('End Event');
  expect(end).toHaveBeenCalledOnce();
});
