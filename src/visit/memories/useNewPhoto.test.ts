import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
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
  // A reload asks first.
  expect(holdsUnsavedWork()).toBe(true);
  act(() => first.result.current.setCaption('The evening'));
  first.unmount();
  first.result.current.keep();
  expect(holdsUnsavedWork()).toBe(true);

  const second = open();
  expect(second.result.current).toMatchObject({ shot, caption: 'The evening' });
  act(() => second.result.current.drop());
  expect(open().result.current.shot).toBeNull();
  expect(holdsUnsavedWork()).toBe(false);
});
