/*
 * Checks with fake time that the bubble ignores a press just after its line has changed.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { HeroBubble } from './HeroBubble';

it('does nothing for a press that was meant for the line before', () => {
  vi.useFakeTimers();
  const actions = { dm: vi.fn(), join: vi.fn() };
  render(
    <HeroBubble
      lines={[
        { text: 'Ben sent you a message', action: 'dm' },
        { text: '2 people are in Base camp. Join them?', action: 'join' },
      ]}
      isHovered={{ current: false }}
      actions={actions}
    />,
  );
  // The second line comes at 6000 ms, so this press falls within the 500 ms of grace.
  act(() => vi.advanceTimersByTime(6100));
  const join = screen.getByText('Join');
  fireEvent.click(join);
  expect(actions.join).not.toHaveBeenCalled();
  // Past the grace, yet well before the next turn at 12000 ms.
  vi.advanceTimersByTime(1000);
  fireEvent.click(join);
  expect(actions.join).toHaveBeenCalledOnce();
  vi.useRealTimers();
});
