/*
 * Renders DenRoomView for the den's own owner, with voice ready, the den resolved and the calls
 * for statistics and memories rejected, and presses buttons in its header. The mocked Visit hands
 * over a session as it renders and returns just the header extras and children, so no 3D room is
 * needed.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { defaultDen } from '@/core/den/presets';
import type { VisitProps } from '@/visit/Visit';
import { openMemories, useVisitStore } from '@/visit/visitStore';
import { DenRoomView } from './DenRoomView';

/**
 * Visit's mock reads this when it renders, well after the hoisted vi.mock call, so the const is
 * set by then. Decorate checks isPlaying at the click.
 */
const games = { isPlaying: true };
vi.mock('./useDenVoice', () => ({ useDenVoice: () => ({ isReady: true, error: '' }) }));
vi.mock('@/visit/Visit', () => ({
  Visit({ den, headerExtras, children }: VisitProps) {
    den?.onSession?.({ games, onJoined: vi.fn(), connection: { on: vi.fn() } } as never);
    return [headerExtras, children];
  },
}));

beforeEach(() => {
  vi.spyOn(api, 'den').mockResolvedValue(defaultDen());
  vi.spyOn(api, 'denStats').mockRejectedValue(new Error());
  vi.spyOn(api, 'memories').mockRejectedValue(new Error());
  const people = new Map();
  render(<DenRoomView ownerId="ann" userId="ann" ownerName="Ann" usersById={people} onClose={vi.fn()} />);
});
afterEach(cleanup);

test('nobody furnishes during their own game, where the room can’t be saved and a move is due', async () => {
  const decorate = await screen.findByRole('button', { name: 'Decorate' });
  fireEvent.click(decorate);
  expect(screen.getByText(/while a game is being played/)).toBeTruthy();
  // The same button still being in the page shows that the refusal left the header mounted.
  expect(decorate.isConnected).toBe(true);
});

test.each(['Music', 'Guestbook', 'Dashboard'])('the memories make way for “%s”', async (name) => {
  openMemories();
  fireEvent.click(await screen.findByRole('button', { name }));
  expect(useVisitStore.getState().memories).toMatchObject({ isOpen: false, makeWay: true });
});
