/*
 * Checks how long page notices stay and what a press on them does. The first two tests drive the
 * countdown with fake timers and announce focus first, since a notice counts down only in a
 * focused window. The notices live in a store that outlasts cleanup, so what one test leaves there
 * is still present in the next.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { showOnPage, usePageNotices } from '@/core/notifications/pageNotices';
import { PageNotices } from './PageNotices';

afterEach(cleanup);

test('a press on news that goes by itself in that moment presses nothing below', () => {
  vi.useFakeTimers();
  const call = vi.fn();
  render(
    <>
      <button type="button" onClick={call}>
        Call Ben
      </button>
      <PageNotices />
    </>,
  );
  act(() => {
    window.dispatchEvent(new Event('focus'));
    showOnPage({ title: 'A new idea', body: 'Soup' });
  });
  // Pointer down and click together, as a real press sends them; a click alone would leave out its
  // beginning.
  const press = () => {
    fireEvent.pointerDown(screen.getByText('Call Ben'));
    fireEvent.click(screen.getByText('Call Ben'));
  };
  // The fifteenth tick of one second falls exactly here, so the notice vanishes just before the
  // press.
  act(() => void vi.advanceTimersByTime(15_000));
  press();
  expect(call).not.toHaveBeenCalled();
  // Shortly afterwards the same press has to reach the button again.
  act(() => void vi.advanceTimersByTime(600));
  press();
  expect(call).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

test('news goes by itself once it could be read, and words that are nowhere else stay', () => {
  vi.useFakeTimers();
  render(<PageNotices />);
  act(() => {
    window.dispatchEvent(new Event('focus'));
    showOnPage({ title: '#plans', body: 'You were writing: “Shall we”', stays: true });
    for (const title of ['A new idea', 'Another idea']) showOnPage({ title, body: 'Soup' });
    showOnPage({ title: 'Film night', body: 'It begins now.' });
  });
  expect(screen.getByText('It begins now.')).toBeTruthy();
  // No time has passed yet, so it was the later news and not the countdown that removed this one.
  expect(screen.queryByText('A new idea')).toBeNull();
  // Behind a question, small windows show none.
  const question = document.body.appendChild(document.createElement('div'));
  question.role = 'alertdialog';
  // Four times the 15 seconds, yet the notice stays, because an open alertdialog halts its
  // countdown.
  act(() => void vi.advanceTimersByTime(60_000));
  expect(screen.getByText('It begins now.')).toBeTruthy();
  question.remove();
  act(() => void vi.advanceTimersByTime(60_000));
  expect(screen.queryByText('It begins now.')).toBeNull();
  act(() => {
    for (const body of ['Soup', 'Kites', 'Boats']) showOnPage({ title: '#ideas', body, stays: true });
  });
  // Older than the three that have just come, and still there.
  expect(screen.getByText('You were writing: “Shall we”')).toBeTruthy();
  vi.useRealTimers();
});

test('whoever presses the words of a notice while writing goes on with that, and can copy their own', () => {
  // Clears what the test before has left in the store.
  usePageNotices.setState({ notices: [] });
  render(<PageNotices />);
  act(() => {
    showOnPage({ title: 'A new idea', body: 'Tea' });
    showOnPage({ title: '#plans', body: 'You were writing: “At eight”', stays: true });
  });
  // fireEvent returns false where the default was prevented. For 'Tea' that keeps the focus in the
  // field being written in; for the visitor's own words the default remains, so they can be
  // selected.
  expect(
    ['Tea', 'You were writing: “At eight”'].map((text) => fireEvent.mouseDown(screen.getByText(text))),
  ).toEqual([false, true]);
});
