/*
 * Mounts and unmounts the hook as a panel does, to check when an unpinned photo survives. What
 * survives lies in a map by room outside React, so mounting again with the same room id finds it.
 * On unmount the hook asks the visit store whether the panel is still open or had to make way, so
 * each test sets that before.
 */
import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import { useVoiceStore } from '@/voice/voiceStore';
import { closeMemories, openMemories, replaceMemories, resetVisit } from '../visitStore';
import { useNewPhoto } from './useNewPhoto';

const shot = new Blob(['sunset']);
const open = () =>
  renderHook(() =>
    useNewPhoto(
      'den',
      async () => shot,
      () => undefined,
    ),
  );
afterEach(() => {
  useVoiceStore.setState(useVoiceStore.getInitialState(), true);
  resetVisit();
});

test('a photo that could not be pinned is there when the panel is opened again, until it is dropped', async () => {
  useVoiceStore.setState({ channelId: 'den' });
  // Its owner has decorated before.
  replaceMemories();
  openMemories();
  const first = open();
  await act(() => first.result.current.take());
  // A reload asks first.
  expect(holdsUnsavedWork()).toBe(true);
  act(() => first.result.current.setCaption('The evening'));
  closeMemories();
  first.unmount();
  expect(holdsUnsavedWork()).toBe(false);
  // The panel is gone, but its last render still holds the shot and caption, so a pin that fails
  // late can keep them.
  first.result.current.keep();
  expect(holdsUnsavedWork()).toBe(true);

  const second = open();
  expect(second.result.current).toMatchObject({ shot, caption: 'The evening' });
  act(() => second.result.current.drop());
  expect(open().result.current.shot).toBeNull();
  expect(holdsUnsavedWork()).toBe(false);
});

test.each([
  ['its room, which somebody leaves in the middle of its caption', () => undefined],
  [
    'the room that closes because voice goes to another window',
    () => useVoiceStore.setState({ channelId: null }),
  ],
  ['what opens in place of its panel, such as the editor with which its owner adds a board', replaceMemories],
])('a photo outlasts %s', async (_, strike) => {
  useVoiceStore.setState({ channelId: 'den' });
  openMemories();
  const first = open();
  await act(() => first.result.current.take());
  strike();
  first.unmount();
  const second = open();
  expect(second.result.current.shot).toBe(shot);
  // The map outlives both the hook and the reset, so the next case would begin with this photo.
  act(() => second.result.current.drop());
});

test('a photo on its way to the wall is not offered again to whoever leaves its room and comes back', async () => {
  openMemories();
  const first = open();
  await act(() => first.result.current.take());
  first.unmount();
  const second = open();
  expect(second.result.current.shot).toBe(shot);
  // Takes the photo out of the map, and stops the unmount from putting it back.
  act(() => second.result.current.setPinning(true));
  second.unmount();
  const third = open();
  expect(third.result.current.shot).toBeNull();
  // It could not be pinned.
  act(() => second.result.current.keep());
  // The empty third panel had left its setter in the module, so the photo reaches it without
  // another mount.
  expect(third.result.current.shot).toBe(shot);
});
