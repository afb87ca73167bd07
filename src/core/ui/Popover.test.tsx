import { cleanup, fireEvent, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { Popover } from './Popover';

afterEach(cleanup);

test('a finger that opened a sheet by resting does not close it as it lifts', () => {
  const close = vi.fn();
  render(
    <Popover anchor={{ x: 10, y: 10 }} label="Ada" className="phone-sheet" onClose={close}>
      User Volume
    </Popover>,
  );
  const backdrop = document.querySelector('.sheet-backdrop') as Element;
  fireEvent.click(backdrop);
  expect(close).not.toHaveBeenCalled();
  fireEvent.pointerDown(backdrop);
  fireEvent.click(backdrop);
  expect(close).toHaveBeenCalledOnce();
});
