// @vitest-environment node
import { expect, test, vi } from 'vitest';
import { TableGame } from './tableGame';

test('nobody wins by claiming a turn before its player’s page could act on it', () => {
  vi.useFakeTimers();
  const layout = {
    centre: { x: 0, z: 0 },
    size: 1,
    feltY: 1,
    roomSeats: [],
    armchairs: [0, 1, 2, 3],
    stools: [],
  };
  const table = new TableGame(0, layout);
  table.setUp({ game: 'draughts', speed: 'fast', ranked: true }, 0);
  table.beginWith((seat) => ['ada', 'ben'][seat]);
  vi.advanceTimersByTime(15_100);
  expect(table.claimTimeout(0)).toBe(false);
  vi.advanceTimersByTime(4000);
  expect(table.claimTimeout(1)).toBe(false);
  expect(table.claimTimeout(0)).toBe(true);
  expect(table.record.result).toMatchObject({ kind: 'abandoned', loser: 0 });
  vi.useRealTimers();
});
