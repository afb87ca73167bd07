/*
 * Drives rendered menus through pointer, key and page events, and checks when they open, where
 * they stand, which item is chosen and where focus goes. The code of the menus is fetched once by
 * the first menu that opens, so most tests wait for an item or the panel before they act. Time
 * matters as much as order here: several tests replace performance.now or an event's time stamp,
 * to place a press just after or long after an opening, a change or some writing. What they
 * replace is shared by the whole file, so it has to be put back or set anew between tests.
 */
import { act, cleanup, createEvent, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useEffect } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sendPageEvent } from '@/core/pageEvents';
import { ContextMenu, MenuButton, MenuItem } from './ContextMenu';
import { Dialog } from './Dialog';
import { leaveWindows } from './leaveWindows';
import './passOn';

// jsdom has no layout and so cannot tell what lies at a point. The empty list means nothing lies
// there, and setting it before each test also undoes the list that the test of presses beside a
// menu puts in.
beforeEach(() => {
  document.elementsFromPoint = () => [];
});
// Queries search the whole page, so a menu left standing would be found by the next test too.
afterEach(cleanup);

// The first one here, as later ones find the menu's code loaded.
test('a menu that is still loading does not open any more once people go on elsewhere', async () => {
  render(
    <>
      <MenuButton trigger={<button type="button">More</button>}>
        <MenuItem onSelect={() => {}}>Remove friend</MenuItem>
      </MenuButton>
      <input />
    </>,
  );
  const field = screen.getByRole('textbox');
  const button = screen.getByText('More');
  // Nothing in this loop awaits, so the import cannot finish between the click and what follows
  // it. Both rounds therefore meet a menu that is still loading.
  for (const goOn of [
    () => fireEvent.pointerDown(field),
    () => fireEvent.input(field, { target: { value: 'T' } }),
  ]) {
    fireEvent.click(button);
    // The button tells that it is open from its own state, before there is any menu to see.
    expect(button.ariaExpanded).toBe('true');
    goOn();
    expect(button.ariaExpanded).toBe('false');
  }
  // Two openings given up must not spoil a third: with nothing done after this click, the menu
  // does come.
  fireEvent.click(button);
  await screen.findByText('Remove friend');
});

test('an open menu stays in its place while what others do moves its button', async () => {
  const menu = (text: string) => (
    <MenuButton trigger={<button type="button">More</button>}>
      <MenuItem onSelect={() => {}}>{text}</MenuItem>
    </MenuButton>
  );
  const view = render(menu('Edit'));
  const button = screen.getByText('More');
  const place = vi.spyOn(button, 'getBoundingClientRect');
  // jsdom measures everything as zero, so the button gets a place of its own, with its top at 300.
  place.mockReturnValue(new DOMRect(0, 300, 20, 20));
  fireEvent.click(button);
  await screen.findByText('Edit');
  // The button is now 60 pixels higher. A menu that measured again on the next render would move
  // to 240px.
  place.mockReturnValue(new DOMRect(0, 240, 20, 20));
  view.rerender(menu('Edit message'));
  // The new text proves that the open menu has rendered since the button moved, so the place read
  // below is not merely the old output.
  await screen.findByText('Edit message');
  expect(document.querySelector<HTMLElement>('.menu-point')?.style.top).toBe('300px');
});

test('a menu has the keyboard again once a window over it closes', async () => {
  const page = (hasMenu: boolean, hasWindow: boolean) => (
    <>
      <textarea aria-label="message" />
      {hasMenu && (
        <ContextMenu label="Channel" x={10} y={10} onClose={() => {}}>
          <MenuItem onSelect={() => {}}>Mute channel</MenuItem>
        </ContextMenu>
      )}
      {hasWindow && (
        <Dialog title="Quick switcher" mark="prompt-overlay" onClose={() => {}}>
          <input aria-label="place" />
        </Dialog>
      )}
    </>
  );
  // The first render has no menu, so that the field can hold focus before the menu opens and takes
  // it.
  const { rerender } = render(page(false, false));
  screen.getByLabelText('message').focus();
  rerender(page(true, false));
  const menu = await screen.findByRole('menu');
  expect(document.activeElement).toBe(menu);
  rerender(page(true, true));
  fireEvent.keyDown(screen.getByLabelText('place'), { key: 'Escape' });
  // Both onClose functions do nothing, so it is this render that takes the window away, as its
  // owner would after Escape.
  rerender(page(true, false));
  // Focus may come back a little after the window is gone, so the check waits 20 ms of real time.
  await act(() => new Promise((resolve) => setTimeout(resolve, 20)));
  // Enter would send what stands half-written below.
  expect(menu.contains(document.activeElement)).toBe(true);
});

test('what others take out of a menu leaves no other item in its place for Enter', async () => {
  const menu = (isScheduled: boolean) => (
    <ContextMenu label="Event" x={10} y={10} onClose={() => {}}>
      {isScheduled && <MenuItem onSelect={() => {}}>Edit event</MenuItem>}
      <MenuItem onSelect={() => {}}>Cancel event</MenuItem>
    </ContextMenu>
  );
  const { rerender } = render(menu(true));
  const panel = await screen.findByRole('menu');
  // The first arrow down leads from the panel to its first item, the one that is about to vanish.
  fireEvent.keyDown(panel, { key: 'ArrowDown' });
  await waitFor(() => expect(document.activeElement).toBe(screen.getByText('Edit event')));
  rerender(menu(false));
  // A browser drops focus to the body when the focused element is removed. The wait ends as soon
  // as something else has it.
  await waitFor(() => expect(document.activeElement).not.toBe(document.body));
  // Focus on the panel means that Enter chooses nothing. On the item that moved up, it would
  // cancel the event.
  expect(document.activeElement).toBe(panel);
});

test('a ring closes what a menu offers, which Enter would otherwise choose after the call', async () => {
  const close = vi.fn();
  function Ring() {
    // The event goes out when this mounts, which happens in a render after the menu has opened and
    // can hear it.
    useEffect(() => sendPageEvent('velmora:call-rings'), []);
    return null;
  }
  const page = (isRinging: boolean) => (
    <>
      {isRinging && <Ring />}
      <ContextMenu label="Message" x={10} y={10} onClose={() => close()}>
        <MenuItem onSelect={() => {}}>Delete message</MenuItem>
      </ContextMenu>
    </>
  );
  const { rerender } = render(page(false));
  await screen.findByRole('menuitem');
  rerender(page(true));
  expect(close).toHaveBeenCalledOnce();
});

test('a menu closes for whoever is led elsewhere, where it would take the keys', async () => {
  render(
    <MenuButton trigger={<button type="button">More</button>}>
      <MenuItem onSelect={() => {}}>Mute server</MenuItem>
    </MenuButton>,
  );
  fireEvent.click(screen.getByText('More'));
  await screen.findByRole('menu');
  // No window here holds anything unsaved, so nothing is asked, and act applies the closing before
  // the next line looks.
  act(() => leaveWindows(() => {}));
  expect(screen.queryByRole('menu')).toBeNull();
});

test('the release of a press that opened a menu, or began beside it, chooses nothing', async () => {
  const choose = vi.fn();
  const openedAt = performance.now();
  // The clock stands still, so the first release comes zero milliseconds after the opening,
  // however slow the machine is.
  const now = vi.spyOn(performance, 'now').mockReturnValue(openedAt);
  render(
    <ContextMenu label="Channel" x={10} y={10} onClose={() => {}}>
      <MenuItem onSelect={choose}>Mute channel</MenuItem>
    </ContextMenu>,
  );
  const item = await screen.findByRole('menuitem');
  fireEvent.pointerUp(item);
  expect(choose).not.toHaveBeenCalled();
  // Held on purpose until it was over the item.
  now.mockReturnValue(openedAt + 1000);
  fireEvent.pointerUp(item);
  expect(choose).toHaveBeenCalledOnce();
  // This press begins on the backdrop. Its release over the item comes late enough to count, yet
  // the number of choices stays at one.
  fireEvent.pointerDown(document.querySelector('.menu-backdrop') as Element);
  fireEvent.pointerUp(item);
  expect(choose).toHaveBeenCalledOnce();
  now.mockRestore();
});

/**
 * Shared by both runs below. Each adds ten seconds to the larger of this and the real clock, so
 * the second run starts well after any moment the first one noted.
 */
let time = 0;
test.each(['click', 'Enter'])(
  '%s on an item that others have just turned round chooses nothing',
  async (how) => {
    const choose = vi.fn();
    const menu = (text: string) => (
      <ContextMenu label="Message" x={10} y={10} onClose={() => {}}>
        <MenuItem onSelect={() => choose(text)}>{text}</MenuItem>
      </ContextMenu>
    );
    time = Math.max(time, performance.now()) + 10_000;
    const now = vi.spyOn(performance, 'now').mockImplementation(() => time);
    const { rerender } = render(menu('Pin message'));
    const item = await screen.findByRole('menuitem');
    const press = () => (how === 'click' ? fireEvent.click(item) : fireEvent.keyDown(item, { key: how }));
    rerender(menu('Unpin message'));
    // Lets effects and promises that follow the new text finish before the press.
    await act(async () => undefined);
    press();
    expect(choose).not.toHaveBeenCalled();
    // The argument is read from the clock as mocked, so time now stands 600 ms after the change.
    // The same press then counts, and chooses what the item says now.
    now.mockReturnValue(performance.now() + 600);
    press();
    expect(choose).toHaveBeenCalledExactlyOnceWith('Unpin message');
    now.mockRestore();
  },
);

// Waits count from the typing, so the first row presses Enter at 101, 701 and 2001: gaps of 100,
// 600 and 1300 ms, and no choice. In the second row the first Enter comes only after 2000 ms, and
// one choice is made. Text that looks for the item, as its beginning "delete m" or its first
// letter repeated in "dd", lets Enter choose after 100 ms.
test.each([
  ['dinner at six?', [100, 700, 2000], 0],
  ['dinner at six?', [2000, 3000], 1],
  ['delete m', [100], 1],
  ['dd', [100], 1],
])(
  '"%s" and Enter after %j ms in an open menu choose "Delete message" %i times',
  async (typed, waits, times) => {
    const choose = vi.fn();
    render(
      <ContextMenu label="Message" x={10} y={10} onClose={() => {}}>
        <MenuItem onSelect={choose}>Delete message</MenuItem>
      </ContextMenu>,
    );
    const item = await screen.findByRole('menuitem');
    item.focus();
    // An event's timeStamp can only be read, so a property of the same name on the event itself
    // covers it.
    const press = (key: string, value: number) =>
      fireEvent(item, Object.defineProperty(createEvent.keyDown(item, { key }), 'timeStamp', { value }));
    for (const key of typed) press(key, 1);
    for (const wait of waits) press('Enter', 1 + wait);
    expect(choose).toHaveBeenCalledTimes(times);
  },
);

test.each([
  ['Leave call', 'beside it', 1],
  ['Leave direct call', 'beside it', 1],
  ['Disconnect from voice', 'beside it', 1],
  ['Leave call', 'in it', 0],
])(
  'a press that ends on "%s" beside an open menu, and began %s, leaves %i times',
  async (name, begins, times) => {
    const leave = vi.fn();
    render(
      <>
        <button type="button" aria-label={name} onClick={leave} />
        <MenuButton trigger={<button type="button">More</button>}>
          <MenuItem onSelect={() => {}}>Remove friend</MenuItem>
        </MenuButton>
      </>,
    );
    fireEvent.click(screen.getByText('More'));
    const item = await screen.findByText('Remove friend');
    const backdrop = document.querySelector('.menu-backdrop') as Element;
    // The backdrop lies on top and the named button right below it, as in a page where the open
    // menu covers a call's controls.
    document.elementsFromPoint = () => [backdrop, screen.getByLabelText(name)];
    fireEvent.pointerDown(begins === 'in it' ? item : backdrop);
    // The click lands on the backdrop in every row, so only the place where the press began
    // decides whether the button below gets it.
    fireEvent.click(backdrop);
    // A press may be passed on after the click itself, so a timer runs out before the calls are
    // counted.
    await act(() => new Promise((resolve) => setTimeout(resolve)));
    expect(leave).toHaveBeenCalledTimes(times);
  },
);

test('whoever writes on after a press in a menu that stays open does not take it back', async () => {
  const choose = vi.fn();
  render(
    <ContextMenu label="Ben" x={10} y={10} onClose={() => {}}>
      <MenuItem checked keepOpen onSelect={choose}>
        Mute
      </MenuItem>
    </ContextMenu>,
  );
  const item = await screen.findByRole('menuitemcheckbox');
  // One press by pointer sends all three of these events, and together they must choose once, not
  // twice.
  fireEvent.pointerDown(item);
  fireEvent.pointerUp(item);
  fireEvent.click(item);
  item.focus();
  // The text begins with a space, which on a focused item would otherwise press it and switch the
  // choice back.
  for (const key of ' and so on') fireEvent.keyDown(item, { key });
  expect(choose).toHaveBeenCalledOnce();
  // Home is no writing. After it, Enter is meant for the item again, and the count goes from one
  // to two.
  fireEvent.keyDown(item, { key: 'Home' });
  fireEvent.keyDown(item, { key: 'Enter' });
  expect(choose).toHaveBeenCalledTimes(2);
});

test('Enter for a menu that others have just taken away sends nothing half-written', async () => {
  const page = (hasMenu: boolean) => (
    <>
      <textarea defaultValue="Half a" />
      {hasMenu && (
        <ContextMenu label="Message" x={10} y={10} onClose={() => {}}>
          <MenuItem onSelect={() => {}}>Pin message</MenuItem>
        </ContextMenu>
      )}
    </>
  );
  const { rerender } = render(page(true));
  const menu = await screen.findByRole('menu');
  // Five seconds on, the menu is no longer new, so the result does not hang on its having only
  // just opened.
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 5000);
  fireEvent.keyDown(menu, { key: 'ArrowDown' });
  rerender(page(false));
  // fireEvent returns false when a listener prevented the default. Enter reaches the field after
  // the menu is gone, and must be stopped there.
  expect(fireEvent.keyDown(screen.getByRole('textbox'), { key: 'Enter' })).toBe(false);
  now.mockRestore();
});
