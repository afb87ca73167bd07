import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { AttachmentEditor } from './AttachmentEditor';
import { rotateImage } from './rotateImage';

vi.mock('./rotateImage');

afterEach(cleanup);

test('a picture can only be sent on once it is turned', async () => {
  let turn = (_: Blob | null) => {};
  vi.mocked(rotateImage).mockReturnValue(
    new Promise((resolve) => {
      turn = resolve;
    }),
  );
  const item = {
    url: '',
    kind: 'image',
    name: 'a.png',
    type: 'image/png',
    description: '',
    spoiler: false,
  } as const;
  const onClose = vi.fn();
  render(<AttachmentEditor item={item} onSave={vi.fn()} onReplace={vi.fn()} onClose={onClose} />);
  fireEvent.click(screen.getByText('Rotate left'));
  for (const way of [screen.getByText('Save'), screen.getByText('Cancel'), screen.getByLabelText('Close')])
    fireEvent.click(way);
  expect(onClose).not.toHaveBeenCalled();
  await act(async () => turn(null));
  fireEvent.click(screen.getByText('Save'));
  expect(onClose).toHaveBeenCalledOnce();
});
