import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { settleMoved } from './settleMoved';

it('takes no press for a moment on rows that have come into the place of others', async () => {
  const settling: (string | null)[] = [];
  Element.prototype.animate = function (this: Element) {
    settling.push(this.textContent);
    return {} as Animation;
  };
  const list = (names: string[]) => (
    <ul ref={settleMoved}>
      {names.map((name) => (
        <li key={name}>
          <button type="button">{name}</button>
        </li>
      ))}
    </ul>
  );
  const { rerender } = render(list([]));
  rerender(list(['Ada', 'Ben', 'Cleo']));
  await act(async () => undefined);
  expect(settling).toEqual([]);
  rerender(list(['Ada', 'Cleo', 'Ben']));
  await waitFor(() => expect(settling.splice(0)).toEqual(['Cleo', 'Ben']));
  rerender(list(['Cleo', 'Ben']));
  await waitFor(() => expect(settling.splice(0)).toEqual(['Cleo', 'Ben']));

  // What a press has brought about was expected.
  fireEvent.click(screen.getByText('Ben'));
  rerender(list(['Ben', 'Cleo']));
  await act(async () => undefined);
  expect(settling).toEqual([]);
});

it('knows which rows have moved in a list that grows upwards', async () => {
  const settling: (string | null)[] = [];
  Element.prototype.animate = function (this: Element) {
    settling.push(this.textContent);
    return {} as Animation;
  };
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
  await waitFor(() => expect(settling).toEqual(['Ada']));
  now.mockRestore();
});
