import { act, render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { AttachmentTray } from './AttachmentTray';
import type { Draft } from './draft';
import type { PendingAttachment } from './pendingAttachment';

test('a press that comes just as a file has gone out stops no other upload', async () => {
  const settling: (string | undefined)[] = [];
  Element.prototype.animate = function (this: Element) {
    settling.push(this.querySelector('span[title]')?.textContent ?? undefined);
    return {} as Animation;
  };
  const fileNamed = (name: string): PendingAttachment => ({
    ...{ id: name, name, file: new File([], name), url: '', kind: 'file', progress: 0 },
    ...{ description: '', spoiler: false, sending: true },
  });
  const tray = (...names: string[]) => (
    <AttachmentTray draft={{} as Draft} files={names.map(fileNamed)} onLastRemoved={() => undefined} />
  );
  const { rerender } = render(tray('a', 'b', 'c'));
  rerender(tray('b', 'c'));
  await act(async () => undefined);
  expect(settling).toEqual(['b', 'c']);
});
