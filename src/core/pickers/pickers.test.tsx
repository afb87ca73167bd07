/*
 * Checks the emoji search and the two placement functions as plain input and output, then the
 * rendered reaction picker in the situations where it must close, stay open or give the focus
 * back. The placement rows are numbers worked out from the margin and sizes in `pickerPlacement`,
 * so a change there changes them too. In the rendered tests `onClose` is mostly a mock, which
 * leaves the picker standing after it has asked to close.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { Dialog } from '@/core/ui/Dialog';
import { clearWindows } from '@/core/ui/leaveWindows';
import { EMOJIS, searchEmojis } from './emojis';
import { placeMediaPicker, placeReactionPicker } from './pickerPlacement';
import { ReactionPicker } from './ReactionPicker';

// The picker renders into a portal on the body, so one left over would give the next test's
// `screen` queries a second search box.
afterEach(cleanup);

const found = (query: string) => searchEmojis(query).map(({ e }) => e);

describe('searchEmojis', () => {
  it('finds parts of words, word pairs and pasted emoji', () => {
    // A blank query, spaces included, yields the whole list.
    expect(found('  ')).toHaveLength(128);
    expect(found('ART')).toEqual(expect.arrayContaining(['💙', '🎉', '🥳']));
    expect(found(' heart eyes ')).toEqual(['😍']);
    expect(found('🔥')).toEqual(['🔥']);
    // The order of the words counts: the same two found one emoji above.
    expect(found('eyes heart')).toEqual([]);
  });

  it('keeps joined emoji joined', () => {
    // Written as escapes because the joiner U+200D cannot be seen; without it this would be two
    // emoji.
    expect(found('exhale')).toEqual(['\u{1F62E}\u200D\u{1F4A8}']);
    expect(found('heart fire')).toEqual(['\u2764\uFE0F\u200D\u{1F525}']);
    // `EmojiBrowser` takes the emoji as the React key of its button, so none may occur twice.
    expect(new Set(EMOJIS.map(({ e }) => e)).size).toBe(128);
  });
});

// The picker is 300 by 320 with a margin of 8. In a window 800 high its top may be 472 at most: a
// button ending at 130 puts it at 138, while one ending at 730 would need 738, so it goes above,
// to 700 - 8 - 320 = 372. In the keyboard row, above would be 412, which is cut to 450 - 320 - 8 =
// 122.
describe('placeReactionPicker', () => {
  const button = (top: number, right: number) => ({ top, bottom: top + 30, right });
  it.each([
    ['below its button, right edges aligned', button(100, 700), 1000, 800, { top: 138, left: 400 }],
    ['above near the bottom', button(700, 700), 1000, 800, { top: 372, left: 400 }],
    ['at the bottom edge of a short window', button(180, 700), 1000, 400, { top: 72, left: 400 }],
    ['above a keyboard that has come up over its button', button(740, 380), 390, 450, { top: 122, left: 80 }],
    ['inside the left edge', button(100, 40), 1000, 800, { top: 138, left: 8 }],
    ['in the corner without a button', undefined, 1000, 800, { top: 8, left: 692 }],
    ['in a tiny window', button(10, 90), 200, 200, { top: 8, left: 8, width: 184, height: 184 }],
  ])('%s', (_name, anchor, width, height, expected) => {
    // Matches loosely, since only the row for the tiny window names a size.
    expect(placeReactionPicker(anchor, { width, height })).toMatchObject(expected);
  });
});

// With the button at 200 there is room for 200 - 16 = 184, less than the minimum height of 240.
// The picker keeps the 240 and starts at the margin, so it reaches down to 248, over the button.
it.each([
  ['above its button', 800, 380, 420, { top: 372, left: 520 }],
  ['over its button, when there is no room', 200, 380, 240, { top: 8, left: 520 }],
])('places the media picker %s', (_name, top, width, height, place) => {
  const anchor = { top, bottom: top + 30, right: 900 };
  expect(placeMediaPicker(anchor, { width: 1000, height: 900 })).toEqual({ width, height, ...place });
  // 300 less both margins is 284, which leaves 8 as the only possible left edge.
  expect(placeMediaPicker(anchor, { width: 300, height: 900 })).toMatchObject({ width: 284, left: 8 });
});

describe('ReactionPicker', () => {
  it('makes way for a call, whose controls it would hide', () => {
    const onClose = vi.fn();
    render(<ReactionPicker onPick={vi.fn()} onClose={onClose} />);
    clearWindows();
    expect(onClose).toHaveBeenCalledOnce();
  });

  it('closes by a tap on a picture of a call, which stays as it is, and lets "Mute" be pressed', () => {
    const [onClose, enlarge, mute] = [vi.fn(), vi.fn(), vi.fn()];
    render(
      <>
        <figure data-tile="ada">
          <button type="button" onClick={enlarge}>
            Ada
          </button>
        </figure>
        <button type="button" className="call-mini-stage" onClick={enlarge}>
          Small window
        </button>
        <button type="button" onClick={mute}>
          Mute
        </button>
        <ReactionPicker onPick={vi.fn()} onClose={onClose} />
      </>,
    );
    // `useTapOnCall` reacts to touch alone, and a `MouseEvent` has no `pointerType`, so it is
    // added by hand. No pointerdown is sent, which keeps Radix's own handling of outside presses
    // out of the count.
    const tap = (name: string) =>
      fireEvent(
        screen.getByText(name),
        Object.assign(new MouseEvent('click', { bubbles: true }), { pointerType: 'touch' }),
      );
    tap('Mute');
    expect(mute).toHaveBeenCalledOnce();
    tap('Ada');
    expect(onClose).toHaveBeenCalledOnce();
    tap('Small window');
    expect(onClose).toHaveBeenCalledTimes(2);
    // The click is stopped in the capture phase at the window, before React hands it to the
    // buttons.
    expect(enlarge).not.toHaveBeenCalled();
  });

  it('closes for a window that a press outside opens', async () => {
    const onClose = vi.fn();
    function Page() {
      const [isOpen, setIsOpen] = useState(false);
      return (
        <>
          <button type="button" onClick={() => setIsOpen(true)}>
            Settings
          </button>
          <ReactionPicker onPick={vi.fn()} onClose={onClose} />
          {isOpen && (
            <Dialog title="Settings" mark="prompt-overlay" onClose={vi.fn()}>
              Theme
            </Dialog>
          )}
        </>
      );
    }
    render(<Page />);
    // A picker hears presses outside from the moment after it has opened.
    await act(() => new Promise((resolve) => setTimeout(resolve)));
    // Looked up before the dialog opens, whose title has the same text.
    const button = screen.getByText('Settings');
    // Not where the picker of another test has just gone.
    fireEvent.pointerDown(button, { clientX: 9 });
    fireEvent.click(button);
    // Press, click and the new dialog together may report no more than one close.
    await waitFor(() => expect(onClose).toHaveBeenCalledOnce());
  });

  it('stays for whoever mutes in the middle of a search', async () => {
    const onClose = vi.fn();
    render(
      <>
        <button type="button" aria-label="Mute" />
        <ReactionPicker onPick={vi.fn()} onClose={onClose} />
      </>,
    );
    const search = screen.getByPlaceholderText('Search emoji');
    await waitFor(() => expect(document.activeElement).toBe(search));
    const mute = screen.getByLabelText('Mute');
    fireEvent.change(search, { target: { value: 'smi' } });
    fireEvent.pointerDown(mute);
    fireEvent.click(mute);
    // Gives a delayed close the time to happen; checked at once, its absence would prove little.
    await act(() => new Promise((resolve) => setTimeout(resolve)));
    expect(onClose).not.toHaveBeenCalled();
  });

  it('leaves the caret where somebody writes in a window below', async () => {
    function Page() {
      const [isOpen, setIsOpen] = useState(false);
      return (
        <Dialog title="Profile" mark="prompt-overlay" onClose={vi.fn()}>
          <input aria-label="Status" defaultValue="Out by the lake" />
          <button type="button" onClick={() => setIsOpen(true)}>
            Mood
          </button>
          {isOpen && <ReactionPicker onPick={vi.fn()} onClose={() => setIsOpen(false)} />}
        </Dialog>
      );
    }
    render(<Page />);
    const status = screen.getByLabelText<HTMLInputElement>('Status');
    status.focus();
    // Puts the caret after "Out". Had the field been selected anew as a whole, the last check
    // would read 0 and 15.
    status.setSelectionRange(3, 3);
    fireEvent.click(screen.getByText('Mood'));
    const search = screen.getByPlaceholderText('Search emoji');
    expect(document.activeElement).toBe(search);
    fireEvent.keyDown(search, { key: 'Escape' });
    // The focus may come back only some time after the picker has gone, hence the wait.
    await waitFor(() => expect(document.activeElement).toBe(status));
    expect([status.selectionStart, status.selectionEnd]).toEqual([3, 3]);
  });

  it('picks without closing, and keeps Escape to itself', () => {
    const onPick = vi.fn();
    const onClose = vi.fn();
    const onWindowKey = vi.fn();
    // Listens in the bubbling phase, so it hears a key only if nothing on the way has stopped it.
    window.addEventListener('keydown', onWindowKey);
    render(<ReactionPicker onPick={onPick} onClose={onClose} />);
    const search = screen.getByPlaceholderText('Search emoji');
    expect(document.activeElement).toBe(search);

    fireEvent.change(search, { target: { value: 'pumpkin' } });
    // A button's title is the full keyword text of its emoji, of which the query is just a part.
    fireEvent.click(screen.getByTitle('pumpkin halloween'));
    expect(onPick).toHaveBeenCalledWith('🎃');
    expect(onClose).not.toHaveBeenCalled();

    fireEvent.change(search, { target: { value: 'nothing' } });
    expect(screen.getByText('No match.')).toBeTruthy();
    fireEvent.keyDown(search, { key: 'Escape' });
    expect(onClose).toHaveBeenCalledOnce();
    // The change events above send no keydown, so Escape is the one key that could have arrived
    // here.
    expect(onWindowKey).not.toHaveBeenCalled();
    // `cleanup` unmounts components but leaves listeners that a test has put on the window.
    window.removeEventListener('keydown', onWindowKey);
  });
});
