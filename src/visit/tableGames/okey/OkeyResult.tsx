import { Crown, X } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '@/core/ui/IconButton';
import type { TableResult } from '@/core/wire/lounge';
import styles from './OkeyResult.module.css';

interface OkeyResultProps {
  result: TableResult;
  penalties: readonly number[] | null;
  nameOf(player: number): string;
}

/** How the game ended, in the line above the rack: the last tiles on the table stay in sight. */
export function OkeyResult({ result, penalties, nameOf }: OkeyResultProps) {
  const [isOpen, setOpen] = useState(true);
  if (!isOpen) return null;
  return (
    <section role="dialog" aria-label="game result" className={styles.result}>
      <Crown aria-hidden />
      <h2>Game over</h2>
      {result.kind === 'ranking' ? (
        <ol>
          {result.order.map((player) => (
            <li key={player}>
              {nameOf(player)}
              {penalties && ` - ${penalties[player]} penalty`}
            </li>
          ))}
        </ol>
      ) : (
        <p>{outcome(result, nameOf)}</p>
      )}
      <IconButton icon={<X />} label="Close" onClick={() => setOpen(false)} />
    </section>
  );
}

function outcome(result: TableResult, nameOf: (player: number) => string): string {
  const { kind, reason } = result;
  if (kind === 'win') return `${nameOf(result.winner)} wins (${reason})`;
  if (kind === 'draw') return `Draw (${reason})`;
  const isLeft = kind === 'abandoned' && result.loser !== null;
  return isLeft ? `${nameOf(result.loser as number)} left the game (${reason})` : reason;
}
