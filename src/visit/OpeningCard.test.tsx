import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { OpeningCard } from './OpeningCard';

afterEach(cleanup);

test('a half-written message is not sent by Enter while a room opens over it', () => {
  const send = vi.fn();
  const page = (isOpening: boolean) => (
    <>
      <textarea onKeyDown={send} />
      {isOpening && <OpeningCard icon={null} title="Opening My Room…" note="" />}
    </>
  );
  const { rerender } = render(page(false));
  const field = screen.getByRole('textbox');
  field.focus();
  rerender(page(true));
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(send).not.toHaveBeenCalled();
  rerender(page(false));
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(send).toHaveBeenCalledOnce();
});

test('whoever writes in a window above a room that opens goes on there', () => {
  const page = (isOpening: boolean) => (
    <>
      <div className="scrim">
        <input />
      </div>
      {isOpening && <OpeningCard icon={null} title="Opening My Room…" note="" />}
    </>
  );
  const { rerender } = render(page(false));
  const field = screen.getByRole('textbox');
  field.focus();
  rerender(page(true));
  expect(fireEvent.keyDown(field, { key: 'Enter' })).toBe(true);
});
