/*
 * These tests drive useTextFormatting through a real controlled textarea. The format helper mounts
 * a field, selects a range, lets the case press a key or a toolbar button, and returns the text
 * with both ends of the selection. Each expectation therefore checks the edit and where the
 * selection lands after React has taken over the new value. The last test looks at the toolbar
 * alone.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useRef, useState } from 'react';
import { afterEach, expect, it } from 'vitest';
import { useTextFormatting } from './useTextFormatting';

afterEach(cleanup);

/**
 * The value lives in state, as with a real owner of the field: an edit that sent no input event
 * would not reach onChange.
 */
function Field({ initial }: { initial: string }) {
  const ref = useRef<HTMLTextAreaElement>(null);
  const [value, setValue] = useState(initial);
  const { toolbar, onFormatKeyDown, onSelect, onBlur } = useTextFormatting(ref);
  return (
    <div>
      {toolbar}
      <textarea
        ref={ref}
        value={value}
        onChange={(event) => setValue(event.target.value)}
        onKeyDown={onFormatKeyDown}
        onSelect={onSelect}
        onBlur={onBlur}
      />
    </div>
  );
}

async function format(
  initial: string,
  start: number,
  end: number,
  act: (field: HTMLTextAreaElement) => void,
) {
  const view = render(<Field initial={initial} />);
  const field = screen.getByRole<HTMLTextAreaElement>('textbox');
  field.focus();
  field.setSelectionRange(start, end);
  // Moving the selection by script is not enough here: the toolbar appears on the select event,
  // and cases that click its buttons need it.
  fireEvent.select(field);
  act(field);
  // Waiting for a frame lets the new value be rendered first, so what is read is the selection
  // that outlasts it.
  await new Promise(requestAnimationFrame);
  const result = [field.value, field.selectionStart, field.selectionEnd];
  // A test calls this several times, and getByRole would fail on a second textbox.
  view.unmount();
  return result;
}

it('wraps the selection and keeps it selected', async () => {
  const bold = (field: HTMLElement) => fireEvent.keyDown(field, { key: 'B', ctrlKey: true });
  // The selection moves by the length of the opening mark, from 4–9 to 6–11, so the same word
  // stays selected and a second press can undo the first.
  expect(await format('say hello now', 4, 9, bold)).toEqual(['say **hello** now', 6, 11]);
  expect(await format('say ', 4, 4, bold)).toEqual(['say ****', 6, 6]);
  const spoiler = () => fireEvent.click(screen.getByRole('button', { name: 'Spoiler' }));
  expect(await format('say hello now', 4, 9, spoiler)).toEqual(['say ||hello|| now', 6, 11]);
});

it('takes marks away again, and tells bold from italic', async () => {
  const press = (key: string) => (field: HTMLElement) => fireEvent.keyDown(field, { key, ctrlKey: true });
  expect(await format('say **hello** now', 6, 11, press('b'))).toEqual(['say hello now', 4, 9]);
  expect(await format('****', 2, 2, press('b'))).toEqual(['', 0, 0]);
  // Two asterisks before "a" are bold and no italic, so a third is added. In the next case the run
  // of three holds an italic one, and a single asterisk goes from each side.
  expect(await format('**a**', 2, 3, press('i'))).toEqual(['***a***', 3, 4]);
  expect(await format('***a***', 3, 4, press('i'))).toEqual(['**a**', 2, 3]);
  expect(await format('*a*', 1, 2, press('b'))).toEqual(['***a***', 3, 4]);
});

it('quotes the line of the caret', async () => {
  const quote = () => fireEvent.click(screen.getByRole('button', { name: 'Quote' }));
  // The line of the selection's start counts. From 5 the line begins at 4, where "> " goes in; the
  // selection collapses to a caret at 5 + 2.
  expect(await format('one\ntwo', 5, 7, quote)).toEqual(['one\n> two', 7, 7]);
});

it('shows the toolbar only while text is selected', () => {
  render(<Field initial="hello" />);
  const field = screen.getByRole<HTMLTextAreaElement>('textbox');
  expect(screen.queryByRole('toolbar')).toBeNull();
  field.setSelectionRange(0, 2);
  fireEvent.select(field);
  expect(screen.getByRole('toolbar', { name: 'Text formatting' })).toBeTruthy();
  fireEvent.blur(field);
  expect(screen.queryByRole('toolbar')).toBeNull();
});
