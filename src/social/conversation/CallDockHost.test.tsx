/*
 * Renders the dock host against the stores themselves and reads dockSlot after each change, which
 * shows when the conversation gives the running call a place and when it takes that place away.
 */
import { act, render } from '@testing-library/react';
import { expect, it } from 'vitest';
import { useRoomStore } from '@/core/rooms/roomStore';
import { useDenVisitStore } from '@/den/denVisitStore';
import { useCallStore } from '@/voice/callStore';
import { CallDockHost } from './CallDockHost';

it('leaves the call to its small window while a 3D room or the door of a Den hides the conversation', () => {
  useCallStore.setState({ status: 'active', conversationId: 'c' });
  render(<CallDockHost conversationId="c" />);
  // React calls the host's ref when its element comes and again when it goes, so the slot follows
  // what is rendered.
  const hasCall = () => !!useCallStore.getState().dockSlot;
  expect(hasCall()).toBe(true);
  const { enter, exit, openTablet } = useRoomStore.getState();
  act(() => enter({ id: 'r', name: 'Lounge', close: () => undefined }));
  expect(hasCall()).toBe(false);
  act(openTablet);
  expect(hasCall()).toBe(true);
  act(() => exit('r'));
  expect(hasCall()).toBe(true);
  // The room has been left by now, so the open visit alone has to take the slot away.
  act(() => useDenVisitStore.setState({ open: { id: 'b', name: 'Ben' } }));
  expect(hasCall()).toBe(false);
});
