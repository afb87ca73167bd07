/*
 * Renders a list that acts at once beside one that waits, and checks which keys are kept from
 * choosing while the list is closed.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { SelectBox } from './SelectBox';

test('a key that would choose in the closed list opens it, where choosing acts at once', () => {
  HTMLSelectElement.prototype.showPicker = vi.fn();
  const options = [
    ['', 'Timeout…'],
    ['clear', 'Clear timeout'],
  ] as const;
  const props = { options, value: '' as const, onChange: () => undefined };
  render(
    <>
      <SelectBox {...props} label="Acts" acts />
      <SelectBox {...props} label="Waits" />
    </>,
  );
  // fireEvent returns false once a handler has called preventDefault(), so true means that the key
  // is left to the browser.
  const isLeft = (label: string, key: string) => fireEvent.keyDown(screen.getByLabelText(label), { key });
  expect(['ArrowDown', 'c', 'Tab', ' '].map((key) => isLeft('Acts', key))).toEqual([
    false,
    false,
    true,
    true,
  ]);
  expect(HTMLSelectElement.prototype.showPicker).toHaveBeenCalledTimes(2);
  expect(isLeft('Waits', 'ArrowDown')).toBe(true);
});
