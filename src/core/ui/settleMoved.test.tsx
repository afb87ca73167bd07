import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, it } from 'vitest';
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
