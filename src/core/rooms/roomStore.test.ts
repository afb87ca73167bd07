import { beforeEach, expect, test, vi } from 'vitest';
import { confirmRoomSwitch, confirmVoiceSwitch, useRoomStore } from './roomStore';

const { getState: get, setState: set, getInitialState } = useRoomStore;

beforeEach(() => {
  set(getInitialState(), true);
  get().enter({ id: 'lounge', name: 'Lounge', close: () => {} });
});

test('moves on without a question when no room, or the same one, is open', async () => {
  expect(await confirmRoomSwitch('lounge', 'Lounge')).toBe(true);
  get().exit('lounge');
  set({ autoEnterChannelId: 'former' });
  expect(await confirmRoomSwitch('camp', 'Camp')).toBe(true);
  expect(get().autoEnterChannelId).toBeNull();
  // Whoever wants to be in the room itself still does.
  set({ autoEnterChannelId: 'camp' });
  await confirmRoomSwitch('camp', 'Camp');
  expect(get().autoEnterChannelId).toBe('camp');
});

test.each([
  { name: 'who leaves goes into the next room', answer: true, next: 'camp' },
  { name: 'who stays is taken nowhere later', answer: false, next: null },
])('$name', async ({ answer, next }) => {
  const first = confirmRoomSwitch('camp', 'Camp');
  expect(await confirmRoomSwitch('cinema', 'Cinema')).toBe(false);
  get().switchRequest?.resolve(answer);
  expect(await first).toBe(answer);
  expect(get()).toMatchObject({ switchRequest: null, autoEnterChannelId: next });
});

test('voice stays in the room until it is decided what becomes of unsaved changes there', async () => {
  const leaveFor = vi.fn<(goOn: () => void) => void>();
  get().enter({ id: 'den', name: 'My Room', close: () => {}, leaveFor });
  const asked = confirmVoiceSwitch('camp', 'Camp');
  get().switchRequest?.resolve(true);
  await vi.waitFor(() => expect(leaveFor).toHaveBeenCalled());
  expect(get().autoEnterChannelId).toBeNull();
  leaveFor.mock.lastCall?.[0]();
  expect(await asked).toBe(true);
  expect(get().autoEnterChannelId).toBe('camp');
});

test('a room that closes answers its question with no, and takes the tablet with it', async () => {
  get().openTablet();
  const asked = confirmRoomSwitch('camp', 'Camp');
  get().exit('another');
  expect(get().tabletOpen).toBe(true);
  get().exit('lounge');
  expect(await asked).toBe(false);
  expect(get()).toMatchObject({ room: null, tabletOpen: false, switchRequest: null });
});
