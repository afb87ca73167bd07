import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useVoiceStore } from '@/voice/voiceStore';
import { DenEntryGate } from './DenEntryGate';

vi.mock('./knockAtDen', () => ({ knockAtDen: vi.fn(() => () => undefined) }));

test('whoever goes to talk elsewhere no longer waits at the door', () => {
  const onClose = vi.fn();
  const channelOf = (channelId: string | null) => act(() => useVoiceStore.setState({ channelId }));
  channelOf('kitchen');
  render(
    <DenEntryGate ownerId="ada" ownerName="Ada" onClose={onClose}>
      The room
    </DenEntryGate>,
  );
  channelOf(null);
  expect(onClose).not.toHaveBeenCalled();
  channelOf('attic');
  expect(onClose).toHaveBeenCalledOnce();
});
