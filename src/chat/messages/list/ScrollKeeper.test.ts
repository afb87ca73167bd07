import { fireEvent } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ScrollKeeper } from './ScrollKeeper';

const ROW_PX = 100;

/** Rows of one height, each with a button or words as high as itself. */
function openList(count: number) {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
    },
  );
  /** How high what stands above the list is. */
  let above = 0;
  /** How much the last row has grown, as by a reaction. */
  let grown = 0;
  const [scroller, content] = [document.createElement('main'), document.createElement('div')];
  scroller.append(content);
  Object.defineProperties(scroller, {
    clientHeight: { value: 3 * ROW_PX },
    scrollHeight: { get: () => content.children.length * ROW_PX + grown },
  });
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    const row = this.closest('[data-row]');
    const top = row ? [...content.children].indexOf(row) * ROW_PX - scroller.scrollTop : 0;
    return new DOMRect(0, above + top, ROW_PX, ROW_PX);
  });
  const nothing = () => undefined;
  const keeper = new ScrollKeeper(scroller, content, {
    ...{ redraw: nothing, rowInGap: nothing, measured: nothing, atEnd: nothing, reachTop: nothing },
  });
  function add(tag = 'button') {
    const row = document.createElement('div');
    row.dataset.row = String(content.children.length);
    row.append(document.createElement(tag));
    content.append(row);
    keeper.settle();
  }
  for (let n = 0; n < count; n++) add();
  document.elementFromPoint = (_, y) =>
    content.children[Math.floor((y - above + scroller.scrollTop) / ROW_PX)]?.firstElementChild ?? null;
  /** Whether what lies there is pressed. */
  const tap = (y: number) =>
    fireEvent.click(document.elementFromPoint(0, y) as Element, { detail: 1, clientY: y });
  function putAbove(height: number) {
    above = height;
    keeper.settle();
  }
  function grow(height: number) {
    grown = height;
    keeper.settle();
  }
  return { add, tap, putAbove, grow, keeper, scroller };
}

test('a tap just as a new message moves all others up presses nothing that it has brought there', () => {
  let time = 10_000;
  vi.spyOn(performance, 'now').mockImplementation(() => time);
  const { add, tap } = openList(5);
  time += 1000;
  expect(tap(150)).toBe(true);
  time += 1000;
  add();
  time += 200;
  expect(tap(150)).toBe(false);
  time += 1000;
  expect(tap(150)).toBe(true);
  // Where only words stood, nothing else can have been meant.
  for (const tag of ['p', 'button', 'button']) {
    time += 1000;
    add(tag);
  }
  time += 200;
  expect(tap(150)).toBe(true);
});

test('nor does one just as a line above all messages, such as for a call elsewhere, comes or goes', () => {
  let time = 20_000;
  vi.spyOn(performance, 'now').mockImplementation(() => time);
  const { tap, putAbove } = openList(3);
  for (const height of [ROW_PX, 0]) {
    time += 1000;
    expect(tap(150)).toBe(true);
    time += 1000;
    putAbove(height);
    time += 200;
    expect(tap(150)).toBe(false);
  }
  // Whoever turns the window has moved them themselves.
  time += 1000;
  vi.stubGlobal('innerHeight', 400);
  putAbove(ROW_PX);
  expect(tap(150)).toBe(true);
});

test('a list opened at its last unread words goes on to show what is written after a reaction to them', () => {
  const { add, grow, keeper, scroller } = openList(5);
  keeper.show({ id: 3, offset: ROW_PX }, false);
  keeper.settle();
  expect(scroller.scrollTop).toBe(2 * ROW_PX);
  grow(30);
  expect(scroller.scrollTop).toBe(2 * ROW_PX + 30);
  // Where the unread ones begin stays in view.
  grow(0);
  keeper.show({ id: 2, offset: 0 }, false);
  keeper.settle();
  grow(30);
  expect(scroller.scrollTop).toBe(2 * ROW_PX);
  add();
  expect(scroller.scrollTop).toBe(3 * ROW_PX + 30);
  // Whoever has scrolled back in that very moment stays there.
  keeper.show({ id: 4, offset: ROW_PX }, false);
  grow(0);
  fireEvent.wheel(scroller);
  scroller.scrollTop -= 40;
  grow(30);
  expect(scroller.scrollTop).toBe(3 * ROW_PX - 40);
});
