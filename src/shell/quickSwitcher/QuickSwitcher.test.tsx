/*
 * Checks that Enter is withheld from a text field between opening the switcher and closing it
 * again, while its dialog is still loading.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { QuickSwitcher } from './QuickSwitcher';

// Never resolves, so the dialog stays on its way for the whole test.
vi.mock('./SwitcherDialog', () => new Promise(() => undefined));

it('keeps what is typed for it from a half-written message while it is loading', () => {
  render(
    <>
      <textarea />
      <QuickSwitcher onOpen={() => undefined} />
    </>,
  );
  const press = (init: KeyboardEventInit) => fireEvent.keyDown(screen.getByRole('textbox'), init);
  // True means that nobody prevented the default.
  expect(press({ key: 'Enter' })).toBe(true);
  press({ code: 'KeyK', ctrlKey: true });
  expect(press({ key: 'Enter' })).toBe(false);
  press({ code: 'KeyK', ctrlKey: true });
  expect(press({ key: 'Enter' })).toBe(true);
});
