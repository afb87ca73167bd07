/*
 * Covers two matters of focus and taps: who has the keyboard once a call fills the window, and
 * what a second tap hits after the small call has gone. The components are imported inside the
 * tests, so that the stubs of `beforeEach` are there when their modules load.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import '@/core/ui/secondPress';

beforeEach(() => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
});
afterEach(cleanup);

const BEN = { id: 'ben', userName: 'ben', displayName: 'Ben', avatarUrl: null, accentColor: null };

/**
 * `tabIndex` -1 lets a script focus the section, which it otherwise could not.
 */
const panel = <section aria-label="Panel" data-keeps-keys tabIndex={-1} />;
/**
 * Its `value` is not empty, as the first option is chosen, yet nobody is writing in it. It must
 * not pass for half a sentence.
 */
const sorting = (
  <select aria-label="Panel">
    <option>Title: ascending</option>
  </select>
);

// The same panel loses the keyboard in the first row and keeps it in the second: the difference is
// the `inert` around it.
it.each([
  ['takes the keyboard from the editor of a Den behind it', true, panel, 'Call with Ben'],
  ['leaves the keyboard to what floats over it', false, panel, 'Panel'],
  ['takes the keyboard from a list in which something is chosen', false, sorting, 'Call with Ben'],
])('a call over the whole window %s', async (_, isBehind, focusedBefore, focused) => {
  // As it loads, it asks for the kind of pointer.
  const { CallMain } = await import('./CallMain');
  const page = (call?: React.ReactNode) => (
    <>
      <div inert={!!call && isBehind}>{focusedBefore}</div>
      {call}
    </>
  );
  // The page comes first without the call, so that the panel has the focus before the call mounts
  // and decides.
  const { rerender } = render(page());
  screen.getByLabelText('Panel').focus();
  rerender(
    page(
      <CallMain
        tiles={[]}
        other={BEN as never}
        isPhone={false}
        isDocked={false}
        focus={undefined}
        onFocus={() => undefined}
      />,
    ),
  );
  expect(document.activeElement?.getAttribute('aria-label')).toBe(focused);
});

it('calls nobody from the list below by the slow second tap on what has ended a small call', async () => {
  const { MiniCall } = await import('./MiniCall');
  const call = vi.fn();
  const page = (isCalling: boolean) => (
    <>
      <button type="button" onClick={call}>
        Call Eve
      </button>
      {isCalling && <MiniCall tiles={[]} other={BEN as never} isPhone box={null} onBox={() => undefined} />}
    </>
  );
  const { rerender } = render(page(true));
  // `detail` is 1 for a tap of its own; the browser would count the second of a quick double tap
  // as 2.
  const tap = (name: string) => fireEvent.click(screen.getByRole('button', { name }), { detail: 1 });
  tap('Leave call');
  rerender(page(false));
  tap('Call Eve');
  expect(call).not.toHaveBeenCalled();
  tap('Call Eve');
  expect(call).toHaveBeenCalledOnce();
});
