/*
 * Hovers over a row until the card shows the shared picture, then disables that person's video and
 * expects the picture to go while the card's words stay.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { StreamHoverCard } from './StreamHoverCard';
import { useVoiceStore } from './voiceStore';

vi.mock('./controls/VideoTile', () => ({ VideoTile: () => 'Their screen' }));

afterEach(cleanup);

it('shows nothing of somebody whose video one has disabled', async () => {
  useVoiceStore.setState({
    peers: { link: { userId: 'ben' } } as never,
    screenStreams: { link: {} as MediaStream },
  });
  render(
    <StreamHoverCard userId="ben" isMe={false} name="Ben" onWatch={() => undefined}>
      Ben
    </StreamHoverCard>,
  );
  const row = screen.getByText('Ben');
  fireEvent.pointerEnter(row);
  fireEvent(row, Object.assign(new MouseEvent('pointermove', { bubbles: true }), { pointerType: 'mouse' }));
  // The capital T matters: the card's own words contain "their screen" and would satisfy a looser
  // pattern. The wait covers the hover delay and the lazily loaded card.
  await screen.findByText(/Their screen/, {}, { timeout: 5000 });
  useSettingsStore.getState().toggleUserVideo('ben');
  await vi.waitFor(() => expect(screen.queryByText(/Their screen/)).toBeNull());
  expect(screen.getByText('Ben is sharing their screen')).toBeTruthy();
});
