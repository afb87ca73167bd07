/*
 * Renders the crop dialog and checks that it counts as unsaved work from mounting until it is
 * unmounted.
 */
import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import { ImageCropDialog } from './ImageCropDialog';

test('a reload asks before it takes along an image that is being adjusted', () => {
  // No image has to load here, because the guard depends on mounting alone.
  URL.createObjectURL = () => 'blob:';
  URL.revokeObjectURL = () => undefined;
  const nothing = () => undefined;
  const file = new File(['cat'], 'cat.png');
  const { unmount } = render(
    <ImageCropDialog file={file} aspect={1} outWidth={512} onCancel={nothing} onConfirm={nothing} />,
  );
  expect(holdsUnsavedWork()).toBe(true);
  unmount();
  expect(holdsUnsavedWork()).toBe(false);
});
