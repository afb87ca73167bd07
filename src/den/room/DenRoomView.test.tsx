import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { defaultDen } from '@/core/den/presets';
import type { VisitProps } from '@/visit/Visit';
import { DenRoomView } from './DenRoomView';

const games = { isPlaying: true };
vi.mock('./useDenVoice', () => ({ useDenVoice: () => ({ isReady: true, error: '' }) }));
vi.mock('@/visit/Visit', () => ({
  Visit({ den, headerExtras, children }: VisitProps) {
    den?.onSession?.({ games, onJoined: vi.fn(), connection: { on: vi.fn() } } as never);
    return [headerExtras, children];
  },
}));

afterEach(cleanup);

test('nobody furnishes during their own game, where the room can’t be saved and a move is due', async () => {
  vi.spyOn(api, 'den').mockResolvedValue(defaultDen());
  vi.spyOn(api, 'denStats').mockRejectedValue(new Error());
  vi.spyOn(api, 'memories').mockRejectedValue(new Error());
  const people = new Map();
  render(<DenRoomView ownerId="ann" userId="ann" ownerName="Ann" usersById={people} onClose={vi.fn()} />);
  const decorate = await screen.findByRole('button', { name: 'Decorate' });
  fireEvent.click(decorate);
  expect(screen.getByText(/while a game is being played/)).toBeTruthy();
  expect(decorate.isConnected).toBe(true);
});
