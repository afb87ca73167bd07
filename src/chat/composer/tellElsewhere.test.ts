/*
 * Checks when a failed send becomes a page notice. Each test ties a draft to a channel through the
 * hook, makes sending fail, and reads the notices from their shared store. A notice is expected
 * when the field is unmounted or covered, and none when it is open again or the message did
 * arrive.
 */
import { renderHook } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { NOT_ARRIVED, UnsureDelivery } from '@/core/messages/UnsureDelivery';
import { setForceDesktopNotifications } from '@/core/notifications/coverFlags';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { useCoversPage } from '@/core/ui/hooks/useCoversPage';
import { createDraft } from './draft';
import { useToldElsewhere } from './tellElsewhere';

// The store outlives a single test, so notices left by one case would count in the next.
beforeEach(() => usePageNotices.setState({ notices: [] }));

test.each([
  ['is told of a refusal', true, new Error('Slow down.'), ['Slow down.']],
  [
    'is told of a loss once it is certain',
    true,
    new UnsureDelivery(null, Promise.resolve(false)),
    [NOT_ARRIVED],
  ],
  ['hears nothing of what arrived', true, new UnsureDelivery(null, Promise.resolve(true)), []],
  ['reads it in the field when back there', false, new Error('Slow down.'), []],
])('whoever goes elsewhere while a message is on its way %s', async (_name, staysAway, failure, told) => {
  const draft = createDraft();
  const open = () => renderHook(() => useToldElsewhere(draft, { channelId: 'general' }));
  const view = open();
  // Sending puts the promise's own reject here, so that the failure can be set off after the field
  // has been left or opened again.
  let refuse = (_reason: Error) => {};
  draft.write('Soup?');
  const sending = draft.send(() => new Promise((_, reject) => (refuse = reject)));
  view.unmount();
  if (!staysAway) open();
  refuse(failure);
  await sending;
  // Whether an unsure message arrived is known only from a further promise. A turn of the timer
  // lets what hangs on it run before the notices are read.
  await new Promise((resolve) => setTimeout(resolve));
  const { notices } = usePageNotices.getState();
  expect(notices.map(({ body }) => body)).toEqual(told);
  // Also holds for an empty list, so the cases that expect no notice pass here.
  expect(notices.every(({ target }) => target?.channelId === 'general')).toBe(true);
});

test.each([
  [
    'has gone back to a 3D room',
    () => {
      setForceDesktopNotifications(true);
      return () => setForceDesktopNotifications(false);
    },
  ],
  ['has opened the settings', () => renderHook(useCoversPage).unmount],
])('whoever %s is told there, where the field is covered', async (_name, cover) => {
  const draft = createDraft();
  const view = renderHook(() => useToldElsewhere(draft, { channelId: 'general' }));
  // The hook stays mounted in these cases, so only the cover can be what brings the notice.
  const uncover = cover();
  draft.write('Soup?');
  await draft.send(() => Promise.reject(new Error('Slow down.')));
  uncover();
  view.unmount();
  expect(usePageNotices.getState().notices).toMatchObject([{ body: 'Slow down.' }]);
});

test('a recording that arrived as the line broke is not said to be lost', async () => {
  // The upload succeeds, which leaves the sending step as the one that fails.
  vi.spyOn(api, 'upload').mockResolvedValue({ url: '/u/1', type: 'audio/webm', size: 1, name: 'voice' });
  const draft = createDraft();
  renderHook(() => useToldElsewhere(draft, { channelId: 'general' })).unmount();
  await draft.sendVoice(new File(['la'], 'voice.webm'), async () => {
    throw new UnsureDelivery(null, Promise.resolve(true));
  });
  expect(usePageNotices.getState().notices).toEqual([]);
});
