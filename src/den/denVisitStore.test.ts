/*
 * Checks what happens to the current room when a visit to another Den is asked for: the question
 * whether to switch, a hold because of unsaved changes, and the state of voice afterwards. The
 * stores are shared by all tests, so each starts by entering Ada's Den anew.
 */
import { beforeEach, expect, test } from 'vitest';
import { useRoomStore } from '@/core/rooms/roomStore';
import { useCallStore } from '@/voice/callStore';
import { silencedLast } from '@/voice/silencedLast';
import { useVoiceStore } from '@/voice/voiceStore';
import { useDenVisitStore } from './denVisitStore';
import { onLeaveRequest } from './leaveRequest';

const { visit } = useDenVisitStore.getState();
/**
 * Reads the store on each call, since a state taken earlier would not show later changes.
 */
const openId = () => useDenVisitStore.getState().open?.id;
/** Answers the question whether to switch rooms, if there is one. */
const answer = (isYes: boolean) => useRoomStore.getState().switchRequest?.resolve(isYes);

beforeEach(async () => {
  // With no room to leave, the visit below can be awaited without anyone answering a question.
  useRoomStore.setState({ room: null });
  await visit('ada', 'Ada');
  useRoomStore.getState().enter({ id: 'ada', name: 'My Room', close: () => undefined });
});

test('another Den opens only when the person wants to leave this one', async () => {
  // Not awaited yet: the visit waits for the answer, so awaiting it here would never end.
  const staying = visit('ben', 'Ben');
  answer(false);
  await staying;
  expect(openId()).toBe('ada');

  useRoomStore.getState().openTablet();
  // Asks nothing, as this Den is already open, but puts the tablet away.
  await visit('ada', 'Ada');
  expect(useRoomStore.getState()).toMatchObject({ tabletOpen: false, switchRequest: null });
});

test('a Den with unsaved changes stays until its owner has decided', async () => {
  let proceed: (() => void) | undefined;
  const stop = onLeaveRequest((leave) => {
    proceed = leave.proceed;
    // True holds the leaving back until `proceed` is called.
    return true;
  });
  const leaving = visit('ben', 'Ben');
  answer(true);
  // The visit ends here although Ada's Den is still open; `proceed` makes the change later.
  await leaving;
  expect(openId()).toBe('ada');
  proceed?.();
  expect(openId()).toBe('ben');
  expect(useRoomStore.getState().room).toBeNull();
  stop();
});

test('whoever leaves a voice channel’s room for a Den is not heard there while they wait at the door', async () => {
  useRoomStore.getState().enter({ id: 'lounge', name: 'Lounge', close: () => undefined });
  // The order matters: the channel is muted first and the call second, which makes the call the
  // last one silenced.
  useVoiceStore.setState({ channelId: 'lounge', muted: true });
  useCallStore.setState({ muted: true });
  const leaving = visit('ben', 'Ben');
  answer(true);
  await leaving;
  expect(openId()).toBe('ben');
  expect(useVoiceStore.getState()).toMatchObject({ channelId: null, muted: true });
  // "Unmute" is still for the call beside it, which was muted last.
  expect(silencedLast.muted).toBe(useCallStore);
});
