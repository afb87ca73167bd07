// @vitest-environment node
import { expect, it } from 'vitest';
import type { PersonSummary } from '@/core/wire/people';
import { gamePlayers } from './gamePlayers';

// The records hold one case each for a repeated friend, a stranger and another game.
it('lists every friend once: who plays now first, then by the longest time that any server knows', () => {
  const friends = ['ben', 'cleo', 'dan', 'eva'].map((id) => ({ id }) as PersonSummary);
  const played = (userId: string, minutes: number, game = 'Deepline') => ({
    userId,
    game,
    minutes,
    lastPlayedAt: '',
  });
  // Cleo counts as playing, but Ben's "deepline" differs in case, so he is ranked by his record of
  // 50, not 10.
  const players = gamePlayers({
    game: 'Deepline',
    friends,
    activities: { cleo: 'Deepline', ben: 'deepline' },
    records: [
      played('ben', 10),
      played('dan', 30),
      played('ben', 50),
      played('cleo', 90),
      played('stranger', 99),
      played('eva', 99, 'Mossward'),
    ],
  });
  // Cleo's 90 minutes are not given, as she is playing now. Eva has no record for this game.
  expect(players.map(({ friend, lately }) => [friend.id, lately?.minutes])).toEqual([
    ['cleo', undefined],
    ['ben', 50],
    ['dan', 30],
  ]);
});
