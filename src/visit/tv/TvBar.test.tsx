import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { RoomVideo } from '@/rooms/session/roomTv';
import type { VisitSession } from '@/rooms/session/visitSession';
import { useVisitStore } from '../visitStore';
import { RoomTvPanel } from './RoomTvPanel';

test('a double click on "Play next" skips one video', () => {
  const queueNext = vi.fn(async () => undefined);
  const session = { tv: { queueNext } } as unknown as VisitSession;
  const entry = { id: '1', videoId: 'trainvideo2', addedBy: 'ada', voterIds: [] };
  useVisitStore.setState({ video: { videoId: 'trainvideo1' } as RoomVideo, queue: [entry] });
  render(<RoomTvPanel {...{ session, scene: null, usersById: new Map(), isWatching: true, onWatch() {} }} />);
  const button = screen.getByRole('button', { name: /^Play next/ });
  for (const detail of [1, 2]) fireEvent.click(button, { detail });
  expect(queueNext).toHaveBeenCalledOnce();
});
