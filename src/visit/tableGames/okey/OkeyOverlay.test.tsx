import { cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { OKEY_ENGINE, type OkeyMove, type OkeyState } from '@/core/tableGames/okey/okey';
import { OKEY101_ENGINE, type Okey101Move } from '@/core/tableGames/okey/okey101';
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

test('tiles stay as they were left when an opening is refused, the line is lost or the page reloads', async () => {
  const melds = [
    [9, 22, 35, 48],
    [12, 25, 38],
    [5, 6, 7, 8],
  ];
  const deal101 = OKEY101_ENGINE.init({ seed: 1, players: 4 });
  const start = { ...deal101, hands: [[...melds.flat(), 50, 51], ...deal101.hands.slice(1)] };
  const moves: Okey101Move[] = [];
  const table = (Overlay = OkeyOverlay, state = start) => (
    <Overlay
      {...{ game: 'okey101', state, playerIndex: 0, myTurn: true, result: null, hasPanel: false }}
      {...{ names: [], people: [], timer: null, onMove: (move) => moves.push(move as Okey101Move) }}
    />
  );
  const { rerender, unmount } = render(table());
  for (const meld of melds) {
    for (const tile of meld) fireEvent.click(screen.getByTestId(`okey-tile-${tile}`), { detail: 1 });
    fireEvent.click(screen.getByText('Stage selected'));
  }
  fireEvent.keyDown(screen.getByTestId('okey-tile-51'), { key: 'ArrowDown', shiftKey: true });
  const onRack = () =>
    within(screen.getByTestId('okey-rack'))
      .getAllByRole('button')
      .map((tile) => [tile.dataset.tile, tile.parentElement?.style.cssText]);
  const left = onRack();
  expect(left).toHaveLength(2);

  fireEvent.click(screen.getByTestId('okey-open-button'));
  rerender(table(OkeyOverlay, OKEY101_ENGINE.apply(start, 0, moves[0] as Okey101Move)));
  rerender(table());
  expect(onRack()).toEqual(left);

  unmount();
  vi.resetModules();
  render(table((await import('./OkeyOverlay')).OkeyOverlay));
  expect(onRack()).toEqual(left);
});

test('onlookers see nobody’s tiles', () => {
  render(<Table start={deal} player={null} />);
  expect(screen.getByText('Spectating')).toBeTruthy();
  expect(screen.queryByTestId('okey-rack')).toBeNull();
  expect(screen.queryByText('Auto-arrange')).toBeNull();
});
