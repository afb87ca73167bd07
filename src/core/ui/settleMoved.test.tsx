/*
 * Checks that a press is dropped for a moment after others have moved something under it, and goes
 * through when the change was one's own doing or the moment is over. Dropped presses show in three
 * ways: a stubbed `animate` records the rows that were blocked, `fireEvent` returns false for a
 * cancelled event, or a click handler was not called. The last press and the blocked places live
 * in the modules and outlast a test, so most tests move a mocked clock forward from where earlier
 * presses were.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { Popover } from './Popover';
import { settleGone, settleMoved, settleNotice } from './settleMoved';
import { settleTurned } from './settleTurned';

afterEach(() => {
  Reflect.deleteProperty(Element.prototype, 'animate');
  cleanup();
});

it('takes no press for a moment on rows that have come into the place of others', async () => {
  const settling: (string | null)[] = [];
  let forMs: unknown;
  // Rows are blocked by an animation of `pointerEvents`, so this records which rows were blocked
  // and for how long.
  Element.prototype.animate = function (this: Element, _, time) {
    settling.push(this.textContent);
    forMs = time;
    return {} as Animation;
  };
  const list = (names: string[]) => (
    <ul ref={settleMoved}>
      {names.map((name) => (
        <li key={name}>
          {name === 'Cleo' ? (
            <select aria-label="Timeout">
              <option>{name}</option>
            </select>
          ) : (
            <button type="button">{name}</button>
          )}
        </li>
      ))}
    </ul>
  );
  const { rerender } = render(list([]));
  rerender(list(['Ada', 'Ben', 'Cleo']));
  // A `MutationObserver` reports in a microtask. Without this wait, the check that nothing was
  // blocked would pass before the observer had run.
  await act(async () => undefined);
  expect(settling).toEqual([]);
  // The places 1 and 2 have changed hands, and what stood in each could be pressed, so both rows
  // are blocked. "Ada" keeps place 0 and stays free.
  rerender(list(['Ada', 'Cleo', 'Ben']));
  await waitFor(() => expect(settling.splice(0)).toEqual(['Cleo', 'Ben']));
  rerender(list(['Cleo', 'Ben']));
  await waitFor(() => expect(settling.splice(0)).toEqual(['Cleo', 'Ben']));

  // What a press has brought about was expected.
  fireEvent.click(screen.getByText('Ben'));
  rerender(list(['Ben', 'Cleo']));
  await act(async () => undefined);
  expect(settling).toEqual([]);
  // On a slow line as well: the next row is pressed as soon as that one is seen to have gone. A press before that was
  // one more for the row that took so long.
  const later = () => vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  // The second click on "Ben" comes 1000 ms after the first, which is over `SETTLE_MS`. So "Cleo"
  // is blocked although a press has just been made, but only for the 250 ms of `REACTION_MS`.
  later();
  fireEvent.click(screen.getByText('Ben'));
  rerender(list(['Cleo']));
  await waitFor(() => expect(settling.splice(0)).toEqual(['Cleo']));
  expect(forMs).toBeLessThan(300);
  vi.restoreAllMocks();
  // What was pressed has only made room for news from somebody else.
  fireEvent.click(screen.getByText('Cleo'));
  rerender(list(['Cleo', 'Dan']));
  await act(async () => undefined);
  later();
  // "Cleo" was clicked 1000 ms ago and is still in the list, so this change is no answer to that
  // click and both rows are blocked for the full time.
  rerender(list(['Dan', 'Cleo']));
  await waitFor(() => expect(settling).toEqual(['Dan', 'Cleo']));
  vi.restoreAllMocks();
});

it('knows which rows have moved in a list that grows upwards', async () => {
  const settling: (string | null)[] = [];
  Element.prototype.animate = function (this: Element) {
    settling.push(this.textContent);
    return {} as Animation;
  };
  // Made once, outside the render: React would detach and attach a new function each time, and the
  // watcher would forget the rows from before.
  const settle = (element: Element | null) => settleMoved(element, true);
  const list = (names: string[]) => (
    <div ref={settle}>
      {names.map((name) => (
        <button type="button" key={name}>
          {name}
        </button>
      ))}
    </div>
  );
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  const { rerender } = render(list(['Ada', 'Ben', 'Cleo']));
  rerender(list(['Ada', 'Cleo']));
  // Counted from the end, "Cleo" keeps place 0 and "Ada" comes to place 1, where "Ben" was.
  // Counted from the start, "Cleo" would be blocked instead.
  await waitFor(() => expect(settling).toEqual(['Ada']));
  now.mockRestore();
});

it('takes no press for a moment where a list that grows upwards has just come or gone', async () => {
  let [time, height] = [performance.now() + 200_000, 50];
  const now = vi.spyOn(performance, 'now').mockImplementation(() => time);
  const settle = (list: Element | null) => {
    Object.defineProperty(list ?? {}, 'clientHeight', { get: () => height });
    // The lower edge stays at 300, so a second row moves the top from 250 to 200.
    if (list) list.getBoundingClientRect = () => new DOMRect(0, 300 - height, 100, height);
    return settleMoved(list, true);
  };
  const dock = (...rows: string[]) => (
    <div ref={settle}>
      {rows.map((row) => (
        <i key={row} />
      ))}
    </div>
  );
  const { rerender } = render(dock('Leave'));
  const isTaken = (clientY: number) => fireEvent.pointerDown(document.body, { clientX: 50, clientY });
  for (const rows of [['Leave', 'Music'], ['Leave']]) {
    height = 50 * rows.length;
    rerender(dock(...rows));
    await act(async () => undefined);
    // Only the strip from 200 to 250 is blocked, both when the row comes and when it goes: then
    // the height is -50 from 250, and `DOMRect` still gives 200 as its top. The rows are no
    // buttons, so none is blocked by itself.
    expect([190, 220].map(isTaken)).toEqual([true, false]);
    time += 600;
    expect(isTaken(220)).toBe(true);
  }
  now.mockRestore();
});

it('takes no press for a moment on an open panel that moves with its control, nor where it was', async () => {
  let time = performance.now() + 300_000;
  const now = vi.spyOn(performance, 'now').mockImplementation(() => time);
  render(<Popover anchor={{ x: 0, y: 0 }} label="Sounds" onClose={vi.fn()} children="" />);
  const holder = screen.getByRole('dialog').parentElement as HTMLElement;
  const isTaken = (clientY: number) => fireEvent.pointerDown(document.body, { clientX: 50, clientY });
  async function stand(top: number, height: number) {
    holder.getBoundingClientRect = () => new DOMRect(0, top, 100, height);
    holder.style.top = `${top}px`;
    await act(async () => undefined);
  }
  await stand(-400, 200);
  // It comes, and grows as its list is loaded.
  await stand(300, 200);
  await stand(200, 300);
  // Growing from 300–500 to 200–500 blocks nothing, even in the part that is new.
  expect(isTaken(250)).toBe(true);
  await stand(150, 300);
  // The panel goes from 200–500 to 150–450. At 160 only the new place is hit, at 490 only the old
  // one, and 100 lies outside both.
  expect([100, 160, 490].map(isTaken)).toEqual([true, false, false]);
  time += 600;
  expect(isTaken(160)).toBe(true);
  now.mockRestore();
});

it('drops the Enter that was meant for an answer to which one has just gone by Tab', () => {
  let time = performance.now() + 5000;
  const now = vi.spyOn(performance, 'now').mockImplementation(() => time);
  const { rerender } = render(
    <footer ref={settleGone}>
      <button type="button">Decline</button>
    </footer>,
  );
  // Tab does not count as a press that changes something. If it did, the footer that goes 200 ms
  // later would pass for one's own doing, and Enter would reach the text field.
  fireEvent.keyDown(document.body, { key: 'Tab' });
  screen.getByText('Decline').focus();
  time += 200;
  // The caller gives up.
  rerender(<textarea defaultValue="Half a" />);
  const isTaken = () => fireEvent.keyDown(screen.getByRole('textbox'), { key: 'Enter' });
  expect(isTaken()).toBe(false);
  time += 600;
  expect(isTaken()).toBe(true);
  now.mockRestore();
});

it('takes no press for a moment on buttons that others have just turned round', async () => {
  const press = vi.fn();
  let song = 'Soup';
  const bar = (...names: string[]) => (
    <div ref={settleTurned}>
      {names.map((name, place) => (
        <button type="button" key={place} data-once={song} onClick={() => press(name)}>
          {name}
        </button>
      ))}
    </div>
  );
  let time = performance.now() + 10_000;
  const now = vi.spyOn(performance, 'now').mockImplementation(() => time);
  const { rerender } = render(bar('Pause', 'Stop'));
  const become = async (...names: string[]) => {
    rerender(bar(...names));
    await act(async () => undefined);
  };
  // Tells whether the click reached the handler, and empties the record for the next check.
  const pressed = (name: string) => {
    fireEvent.click(screen.getByText(name));
    return press.mock.calls.splice(0).length === 1;
  };
  await become('Play', 'Stop');
  expect(pressed('Play')).toBe(false);
  time += 600;
  expect(pressed('Play')).toBe(true);
  // The answer to one's own press, on a slow line.
  time += 1500;
  await become('Pause', 'Stop');
  expect(pressed('Pause')).toBe(true);
  // "Play next" has gone, and "Stop" stands in its place.
  time += 10_000;
  await become('Pause', 'Play next', 'Stop');
  time += 600;
  await become('Pause', 'Stop');
  expect(pressed('Stop')).toBe(false);
  // It has gone by its own press.
  time += 600;
  expect(pressed('Stop')).toBe(true);
  time += 1500;
  await become('Pause');
  expect(pressed('Pause')).toBe(true);
  // Somebody else has skipped the song that both are tired of.
  await become('Skip');
  time += 10_000;
  song = 'Stew';
  await become('Skip');
  expect(pressed('Skip')).toBe(false);
  time += 600;
  expect(pressed('Skip')).toBe(true);
  // Then the next one, soon after one's own press was answered.
  for (song of ['Salad', 'Soup']) {
    // One press accounts for one change: "Salad" comes 2000 ms after it as its answer, "Soup" at
    // 4000 ms is taken for the doing of others.
    time += 2000;
    await become('Skip');
  }
  expect(pressed('Skip')).toBe(false);
  now.mockRestore();
});

it('takes no press for a moment where others have brought another button under a mouse that rests', async () => {
  const press = vi.fn();
  const row = (...names: string[]) => (
    <>
      {names.map((name) => (
        <button type="button" key={name} onClick={() => press(name)}>
          {name}
        </button>
      ))}
    </>
  );
  let time = performance.now() + 100_000;
  const now = vi.spyOn(performance, 'now').mockImplementation(() => time);
  const { rerender } = render(row('Play next', 'Stop', 'Leave'));
  // Shared by all events below, so a change of `clientX` also moves the presses that follow.
  const mouse = { pointerType: 'mouse', clientX: 100, clientY: 100 };
  const pressed = (name: string) => {
    const button = screen.getByText(name);
    // A press is judged by its `pointerdown`, and its click shares that fate, so both are sent.
    for (const event of [fireEvent.pointerDown, fireEvent.click]) event(button, mouse);
    return press.mock.calls.splice(0).length === 1;
  };
  fireEvent.pointerOver(screen.getByText('Play next'), mouse);
  time += 1000;
  rerender(row('Stop', 'Leave'));
  // Browsers tell it, though the mouse has not moved.
  fireEvent.pointerOver(screen.getByText('Stop'), mouse);
  expect(pressed('Stop')).toBe(false);
  time += 600;
  expect(pressed('Stop')).toBe(true);
  // The answer to one's own press, on a slow line.
  time += 1000;
  rerender(row('Leave'));
  fireEvent.pointerOver(screen.getByText('Leave'), mouse);
  expect(pressed('Leave')).toBe(true);
  // Also when the hand has moved a little since.
  Object.assign(mouse, { clientX: 108 });
  fireEvent.pointerMove(screen.getByText('Leave'), mouse);
  time += 1000;
  rerender(row('Join'));
  fireEvent.pointerOver(screen.getByText('Join'), mouse);
  expect(pressed('Join')).toBe(true);
  Object.assign(mouse, { clientX: 100 });
  // From the edge of one button, the mouse itself has gone to the next.
  time += 10_000;
  rerender(row('Leave', 'Mute'));
  // At the point where the mouse was, "Leave" is still found, so "Mute" came under it by the 3
  // pixels that the mouse itself went.
  document.elementFromPoint = () => screen.getByText('Leave');
  Object.assign(mouse, { clientX: 103 });
  fireEvent.pointerOver(screen.getByText('Mute'), mouse);
  expect(pressed('Mute')).toBe(true);
  Reflect.deleteProperty(document, 'elementFromPoint');
  now.mockRestore();
});

it('takes no press for a moment where a notice was that has moved up in place of a dismissed one', () => {
  let time = performance.now() + 400_000;
  const now = vi.spyOn(performance, 'now').mockImplementation(() => time);
  const notices = (...names: string[]) =>
    names.map((name, place) => (
      <button
        type="button"
        key={name}
        ref={(notice) => {
          // Each notice takes 90 pixels of a step of 100. As "Soup" goes, its cleanup still finds
          // "Kites" at 100–190, because the ref with the new place is attached only afterwards.
          if (notice) notice.getBoundingClientRect = () => new DOMRect(0, 100 * place, 100, 90);
          return settleNotice(notice);
        }}
      >
        {name}
      </button>
    ));
  const { rerender } = render(notices('Soup', 'Kites'));
  fireEvent.click(screen.getByText('Soup'));
  rerender(notices('Kites'));
  const isTaken = (clientY: number) => fireEvent.pointerDown(document.body, { clientX: 50, clientY });
  // At 150 "Kites" has just been, so that press is dropped. The place of "Soup" stays free, as its
  // own click made it go.
  expect([50, 150].map(isTaken)).toEqual([true, false]);
  time += 600;
  expect(isTaken(150)).toBe(true);
  now.mockRestore();
});
