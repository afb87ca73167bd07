import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useNewPhoto } from './useNewPhoto';

test('a photo that could not be pinned is there when the panel is opened again, until it is dropped', async () => {
  const shot = new Blob(['sunset']);
  const open = () =>
    renderHook(() =>
      useNewPhoto(
        'den',
        async () => shot,
        () => undefined,
      ),
    );
  const first = open();
  await act(() => first.result.current.take());
  act(() => first.result.current.setCaption('The evening'));
  first.unmount();
  first.result.current.keep();

  const second = open();
  expect(second.result.current).toMatchObject({ shot, caption: 'The evening' });
  act(() => second.result.current.drop());
  expect(open().result.current.shot).toBeNull();
});
