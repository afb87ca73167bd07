import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useMusicStore } from '../musicStore';
import { VoiceBotCard } from './VoiceBotCard';

it('takes no press for a moment once a song that others queue has moved its buttons', () => {
  let grow = () => {};
  const observer = class {
    constructor(tell: () => void) {
      grow = tell;
    }
    observe() {}
    disconnect() {}
  };
  vi.stubGlobal('ResizeObserver', observer);
  let time = performance.now() + 10_000;
  vi.spyOn(performance, 'now').mockImplementation(() => time);
  const current = { title: 'Lamplight' };
  useMusicStore.setState({ byChannel: { c: { current, queue: [], paused: false } } } as never);
  const face = { displayName: 'DJ' } as never;
  render(<VoiceBotCard userId="dj" face={face} channelId="c" onMenu={vi.fn()} />);
  const isTaken = () => fireEvent.pointerDown(screen.getByLabelText('Stop & clear'));
  grow();
  expect(isTaken()).toBe(false);
  time += 600;
  expect(isTaken()).toBe(true);
});
