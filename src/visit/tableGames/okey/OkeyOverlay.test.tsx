import { cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { OKEY_ENGINE, type OkeyMove, type OkeyState } from '@/core/tableGames/okey/okey';
import { OKEY101_ENGINE } from '@/core/tableGames/okey/okey101';
import { OkeyOverlay } from './OkeyOverlay';

afterEach(cleanup);

const deal = OKEY_ENGINE.init({ seed: 1, players: 4 });

/** A table where every move counts at once. */
function Table({ start, player }: { start: OkeyState; player: number | null }) {
  const [state, setState] = useState(start);
  return (
    <OkeyOverlay
      game="okey"
      state={player === null ? state : OKEY_ENGINE.view(state, player)}
      playerIndex={player}
      myTurn={state.turn === player}
      result={state.result}
      hasPanel={false}
      names={['Ada', 'Ben', 'Cleo', 'Dan']}
      people={[]}
      timer={null}
      onMove={(move) => setState(OKEY_ENGINE.apply(state, player as number, move as OkeyMove))}
    />
  );
}

test('a turn by keyboard: draw, choose a tile, lay it off', () => {
  const afterAda = OKEY_ENGINE.apply(deal, 0, { type: 'discard', tile: 20 });
  render(<Table start={afterAda} player={1} />);
  expect(screen.getByText('Draw from the pile or the previous discard')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'take yellow 8 from discard' })).toHaveProperty(
    'disabled',
    false,
  );

  fireEvent.click(screen.getByTestId('okey-draw-pile'));
  const drawn = screen.getByTestId(`okey-tile-${afterAda.pile[0]}`);
  // Without a pointer, clicks carry no count.
  fireEvent.click(drawn, { detail: 0 });
  expect(drawn.getAttribute('aria-pressed')).toBe('true');
  // Holding the key down is no second press.
  expect(fireEvent.keyDown(drawn, { key: 'Enter', repeat: true })).toBe(false);
  fireEvent.click(drawn, { detail: 0 });
  expect(within(screen.getByTestId('okey-discard-1')).getByRole('img')).toBeTruthy();
  expect(screen.getByText('Waiting for your turn')).toBeTruthy();
});

test('the winning tile is named, and ends the game', () => {
  const hand = [0, 1, 2, 3, 26, 27, 28, 29, 6, 19, 32, 8, 21, 34, 51];
  render(<Table start={{ ...deal, hands: [hand, ...deal.hands.slice(1)] }} player={0} />);
  const finish = screen.getByTestId('okey-finish-button');
  expect(finish.textContent).toBe('Finish (discard black 13)');
  for (const detail of [1, 2]) fireEvent.click(screen.getByTestId('okey-tile-51'), { detail });
  fireEvent.click(finish);
  expect(screen.getByRole('dialog', { name: 'game result' }).textContent).toContain('Ada wins (finished)');
});

test('who comes back to the table finds the melds that they were putting together', () => {
  const state = OKEY101_ENGINE.init({ seed: 1, players: 4 });
  const table = (
    <OkeyOverlay
      {...{ game: 'okey101', state, playerIndex: 0, myTurn: false, result: null, hasPanel: false }}
      {...{ names: [], people: [], timer: null, onMove() {} }}
    />
  );
  const { unmount } = render(table);
  const tiles = state.hands[0]?.slice(0, 3) ?? [];
  for (const tile of tiles) fireEvent.click(screen.getByTestId(`okey-tile-${tile}`), { detail: 1 });
  fireEvent.click(screen.getByText('Stage selected'));
  unmount();
  render(table);
  const rack = within(screen.getByTestId('okey-rack'));
  for (const tile of tiles) expect(rack.queryByTestId(`okey-tile-${tile}`)).toBeNull();
});

test('onlookers see nobody’s tiles', () => {
  render(<Table start={deal} player={null} />);
  expect(screen.getByText('Spectating')).toBeTruthy();
  expect(screen.queryByTestId('okey-rack')).toBeNull();
  expect(screen.queryByText('Auto-arrange')).toBeNull();
});
