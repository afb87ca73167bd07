/*
 * Renders the editor with one fixed picture and checks what keeps it open: a rotation that is
 * still running, and unsaved changes when Escape is pressed.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { AttachmentEditor } from './AttachmentEditor';
import { rotateImage } from './rotateImage';

vi.mock('./rotateImage');

afterEach(cleanup);

const item = {
  url: '',
  kind: 'image',
  name: 'a.png',
  type: 'image/png',
  description: 'A lamp',
  spoiler: false,
} as const;

test('a picture can only be sent on once it is turned', async () => {
  // Replaced by the resolver of the mocked rotation, so that the test decides when the turning
  // ends.
  let turn = (_: Blob | null) => {};
  vi.mocked(rotateImage).mockReturnValue(
    new Promise((resolve) => {
      turn = resolve;
    }),
  );
  const onClose = vi.fn();
  render(<AttachmentEditor item={item} onSave={vi.fn()} onReplace={vi.fn()} onClose={onClose} />);
  fireEvent.click(screen.getByText('Rotate left'));
  for (const way of [screen.getByText('Save'), screen.getByText('Cancel'), screen.getByLabelText('Close')])
    fireEvent.click(way);
  expect(onClose).not.toHaveBeenCalled();
  // `null` stands for a rotation that gave no picture. It still ends the turning, after which Save
  // works again.
  await act(async () => turn(null));
  fireEvent.click(screen.getByText('Save'));
  expect(onClose).toHaveBeenCalledOnce();
});

test('a key loses neither a spoiler mark nor an emptied description', () => {
  const onClose = vi.fn();
  render(<AttachmentEditor item={item} onSave={vi.fn()} onClose={onClose} />);
  const leave = () => fireEvent.keyDown(screen.getByRole('dialog'), { key: 'Escape' });
  const toggle = () => fireEvent.click(screen.getByRole('switch'));
  const describe = (value: string) =>
    fireEvent.change(screen.getByLabelText('Description (Alt Text)'), { target: { value } });
  // Each change is tried alone: first the spoiler mark, then, with the mark back as it was, the
  // emptied description. Once the description is "A lamp" again nothing differs from `item`, and
  // Escape may close.
  toggle();
  leave();
  toggle();
  describe('');
  leave();
  expect(onClose).not.toHaveBeenCalled();
  describe('A lamp');
  leave();
  expect(onClose).toHaveBeenCalledOnce();
});
