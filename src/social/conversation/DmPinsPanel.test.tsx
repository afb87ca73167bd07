/*
 * Checks that the pins panel closes itself when clearWindows asks open windows to leave. No call
 * is started: clearWindows is called directly in its place.
 */
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { clearWindows } from '@/core/ui/leaveWindows';
import type { PersonSummary } from '@/core/wire/people';
import { DmPinsPanel } from './DmPinsPanel';

afterEach(cleanup);

it('makes way for a call, whose controls it would hide on a phone', () => {
  const onClose = vi.fn();
  // The person is cast from two fields, which is enough while no pin card is drawn.
  render(
    <DmPinsPanel
      anchor={{ current: document.body }}
      conversationId="c"
      other={{ id: 'ben', displayName: 'Ben' } as PersonSummary}
      onClose={onClose}
      onJump={() => undefined}
    />,
  );
  clearWindows();
  expect(onClose).toHaveBeenCalledOnce();
});
