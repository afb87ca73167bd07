import { Image, MessageSquare } from 'lucide-react';
import { memo } from 'react';
import { cx } from '@/core/ui/cx';
import { localFormat } from '@/core/ui/localFormat';
import { isSecondClick } from '@/core/ui/secondPress';
import type { Suggestion } from '@/core/wire/suggestions';
import styles from './SuggestionCard.module.css';
import { useSuggestionsStore } from './suggestionsStore';

const dayFormat = localFormat({ month: 'short', day: 'numeric' });

/** The same for all cards and at all times, so that a card is drawn anew only when its idea changes. */
export interface CardActions {
  open(id: string): void;
  askRemoval(idea: Suggestion): void;
  /** A null ends the drag. */
  drag(idea: Suggestion | null): void;
}

interface SuggestionCardProps {
  idea: Suggestion;
  isOwn: boolean;
  canModerate: boolean;
  /** Cards of the plain list stay where they are. */
  draggable: boolean;
  dragged?: boolean;
  /** Why it could not be deleted. */
  error?: string;
  actions: CardActions;
}

export const SuggestionCard = memo(function SuggestionCard(props: SuggestionCardProps) {
  const { idea, isOwn, canModerate, draggable, dragged, error, actions } = props;
  const { id, title, votes, voted, images, statusNote, authorName, createdAt } = idea;
  return (
    <article
      className={cx(styles.card, dragged && styles.dragged)}
      draggable={draggable || undefined}
      onDragStart={(event) => {
        event.dataTransfer.setData('text/plain', id);
        event.dataTransfer.effectAllowed = 'move';
        actions.drag(idea);
      }}
      onDragEnd={() => actions.drag(null)}
    >
      <button
        type="button"
        className={styles.vote}
        aria-pressed={voted}
        aria-label={`${voted ? 'Remove your upvote from' : 'Upvote'} ${title}`}
        // Among the top voted, another idea may have come there by it.
        onClick={() => isSecondClick() || void useSuggestionsStore.getState().vote(id)}
      >
        {votes}
      </button>
      <button
        type="button"
        className={styles.open}
        aria-label={`Open ${title}`}
        onClick={() => actions.open(id)}
      >
        <b>{title}</b>
        <small>
          {authorName}
          {isOwn && ' (you)'} · {dayFormat.format(new Date(createdAt))}
          {images.length > 0 && (
            <>
              {' · '}
              <Image aria-hidden />
              {images.length}
            </>
          )}
          {statusNote && (
            <>
              {' · '}
              <MessageSquare aria-hidden />
            </>
          )}
        </small>
        {error && (
          <small className={styles.error} role="alert">
            {error}
          </small>
        )}
      </button>
      {mayRemove(idea, isOwn, canModerate) && (
        <button
          type="button"
          className={styles.remove}
          title="Delete"
          aria-label={`Delete ${title}`}
          onClick={() => actions.askRemoval(idea)}
        />
      )}
    </article>
  );
});

/** Once it is on the roadmap, an idea is no longer its author's alone. */
export const mayRemove = ({ status }: Suggestion, isOwn: boolean, canModerate: boolean): boolean =>
  canModerate || (isOwn && status === 0);
