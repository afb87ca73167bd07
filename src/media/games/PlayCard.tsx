/*
 * Draws a game as a button with two lines of text, and the row in which such cards stand. Only the
 * game's name goes to the details store, without the app id and image that a store tile passes.
 */
import type { ReactNode } from 'react';
import { useGameDetailsStore } from '@/core/activity/gameDetailsStore';
import { GameIcon } from '@/people/GameIcon';
import styles from './PlayCard.module.css';

interface PlayCardProps {
  game: string;
  title: string;
  text: string;
  /**
   * Ends up inside the button, after the text, so it should hold nothing that can be pressed
   * itself.
   */
  children?: ReactNode;
}

/** Somebody's game, which opens its details. */
export function PlayCard({ game, title, text, children }: PlayCardProps) {
  return (
    <button type="button" className={styles.card} onClick={() => useGameDetailsStore.getState().open(game)}>
      <GameIcon game={game} size={40} />
      <span className="grow two">
        <b className="cut">{title}</b>
        <small className="cut num">{text}</small>
      </span>
      {children}
    </button>
  );
}

export function PlayCards({ children }: { children: ReactNode }) {
  return <div className={styles.row}>{children}</div>;
}
