/*
 * Checks that the card refuses presses for a moment after its buttons may have moved, and takes
 * them again afterwards. The clock and the ResizeObserver are stubs, so the test decides when the
 * card grows and how much time passes.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useCallStore } from '../callStore';
import { useMusicStore } from '../musicStore';
import { VoiceBotCard } from './VoiceBotCard';

it('takes no press for a moment once others have moved its buttons by a song, or a ring over it was answered', async () => {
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
  // fireEvent returns false if a handler has prevented the default, which is how a refused press
  // shows.
  const isTaken = () => fireEvent.pointerDown(screen.getByLabelText('Stop & clear'));
  // The card reacts only to the change from incoming to active, so the ring has to be there first.
  useCallStore.setState({ status: 'incoming' });
  for (const change of [grow, () => useCallStore.setState({ status: 'active' })]) {
    change();
    // After an answered ring the card settles in a timeout, so one has to pass here too.
    await new Promise((resolve) => setTimeout(resolve));
    expect(isTaken()).toBe(false);
    time += 600;
    expect(isTaken()).toBe(true);
  }
});
