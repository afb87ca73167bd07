/*
 * Checks the tray at two delicate moments of sending: when a file leaves and those behind it move
 * up, and when a file is uploaded but its message is still being posted.
 */
import { act, render, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { AttachmentTray } from './AttachmentTray';
import type { Draft } from './draft';
import type { PendingAttachment } from './pendingAttachment';

const fileNamed = (name: string): PendingAttachment => ({
  ...{ id: name, name, file: new File([], name), url: '', kind: 'file', progress: 0 },
  ...{ description: '', spoiler: false, sending: true },
});

test('a press that comes just as a file has gone out stops no other upload', async () => {
  const settling: (string | undefined)[] = [];
  // Moves nothing, but notes the file name of each entry that is animated, read from the span that
  // carries it as a title.
  Element.prototype.animate = function (this: Element) {
    settling.push(this.querySelector('span[title]')?.textContent ?? undefined);
    return {} as Animation;
  };
  const tray = (...names: string[]) => (
    <AttachmentTray draft={{} as Draft} files={names.map(fileNamed)} onLastRemoved={() => undefined} />
  );
  const { rerender } = render(tray('a', 'b', 'c'));
  rerender(tray('b', 'c'));
  await act(async () => undefined);
  // Both remaining entries moved up by one place, so each is animated exactly once.
  expect(settling).toEqual(['b', 'c']);
});

test('nobody can seem to stop a file whose message is being posted', () => {
  const uploaded = { url: '/a', name: 'a', type: '', size: 1 };
  // Only the first file is both `sending` and `uploaded`, and only its button is disabled. The
  // second can still be stopped, and the third, no longer on its way, can be removed.
  const files = [
    { ...fileNamed('posted'), uploaded },
    fileNamed('next'),
    { ...fileNamed('refused'), uploaded, sending: false },
  ];
  const { container } = render(
    <AttachmentTray draft={{} as Draft} files={files} onLastRemoved={() => undefined} />,
  );
  const buttons = within(container).getAllByRole('button', { name: /Stop uploading|Remove/ });
  expect(buttons.map((button) => button.matches(':enabled'))).toEqual([false, true, true]);
});
