import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '../callStore';

afterEach(cleanup);

it('a tap that brings the hidden controls back works none of them', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  const { CallMain } = await import('./CallMain');
  vi.useFakeTimers();
  useCallStore.setState({ status: 'active', muted: true, videoStreams: { b1: {} as MediaStream } });
  const ben = { id: 'ben', displayName: 'Ben' } as PersonSummary;
  render(<CallMain tiles={[]} other={ben} isPhone isDocked={false} focus={null} onFocus={() => undefined} />);
  act(() => void vi.advanceTimersByTime(3000));

  // The finger comes down on the picture, and goes up from the button that is there by then.
  const tap = () => {
    fireEvent.pointerDown(screen.getByLabelText('Call with Ben'));
    fireEvent.click(screen.getByLabelText('Unmute'), { detail: 1 });
  };
  tap();
  expect(useCallStore.getState().muted).toBe(true);
  tap();
  expect(useCallStore.getState().muted).toBe(false);
  vi.useRealTimers();
});
