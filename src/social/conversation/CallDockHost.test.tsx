import { act, render } from '@testing-library/react';
import { expect, it } from 'vitest';
import { useRoomStore } from '@/core/rooms/roomStore';
import { useCallStore } from '@/voice/callStore';
import { CallDockHost } from './CallDockHost';

it('leaves the call to its small window while a 3D room hides the conversation', () => {
  useCallStore.setState({ status: 'active', conversationId: 'c' });
  render(<CallDockHost conversationId="c" />);
  const hasCall = () => !!useCallStore.getState().dockSlot;
  expect(hasCall()).toBe(true);
  const { enter, openTablet } = useRoomStore.getState();
  act(() => enter({ id: 'r', name: 'Lounge', close: () => undefined }));
  expect(hasCall()).toBe(false);
  act(openTablet);
  expect(hasCall()).toBe(true);
});
