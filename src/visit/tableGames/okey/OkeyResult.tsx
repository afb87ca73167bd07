import { Crown } from 'lucide-react';
import { Avatar } from '@/core/ui/Avatar';
import type { TableResult } from '@/core/wire/lounge';
import type { PersonSummary } from '@/core/wire/people';
import styles from './OkeyResult.module.css';

interface OkeyResultProps {
  result: TableResult;
  penalties: readonly number[] | null;
  nameOf(player: number): string;
  people: readonly (PersonSummary | undefined)[];
}

export function OkeyResult({ result, penalties, nameOf, people }: OkeyResultProps) {
  const best =
    result.kind === 'win' ? result.winner : result.kind === 'ranking' ? result.order[0] : undefined;
  const person = people[best ?? -1];
  return (
    <section role="dialog" aria-label="game result" className={styles.result}>
      {best !== undefined && (
        <span className={styles.winner}>
          <Crown aria-hidden />
          <Avatar name={nameOf(best)} url={person?.avatarUrl} color={person?.accentColor} size={64} />
        </span>
      )}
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
