// @vitest-environment node
import { expect, it } from 'vitest';
import { messageActions } from './messageActions';

it('offers what can be done with a picture of somebody else', () => {
  // Joining the names checks their order too; the empty content is why `copyText` is absent.
  expect(messageActions({ content: '', attachmentType: 'image/png' }, false).join(' ')).toBe(
    'react reply forward copyId copyImage saveImage pin markUnread',
  );
});
