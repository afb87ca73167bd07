/*
 * Draws one status column of the board and takes the cards dropped on it. The ideas arrive sorted;
 * a settled column is cut to its first few until it is expanded, the rest passes through
 * `useFirstIdeas`, and a slot is put in where a card from another column would land. The drag
 * itself belongs to the parent: `dragged` switches the drop handlers on, the column only remembers
 * whether the pointer is over it, and a drop goes back up as an id and a status.
 */
import { type DragEvent, useState } from 'react';
import { cx } from '@/core/ui/cx';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { settleMoved } from '@/core/ui/settleMoved';
import type { Suggestion, SuggestionStatus } from '@/core/wire/suggestions';
import styles from './IdeaColumn.module.css';
import { compareIdeas } from './ideaOrder';
import { StatusIcon } from './StatusIcon';
import { type CardActions, SuggestionCard } from './SuggestionCard';
import type { SUGGESTION_STATUSES } from './suggestionStatuses';
import { useFirstIdeas } from './useFirstIdeas';

const COLLAPSED_SIZE = 3;
/** What is settled, one way or the other, needs no long list. */
const isSettled = (status: SuggestionStatus) => status >= 3;

interface IdeaColumnProps {
  look: (typeof SUGGESTION_STATUSES)[number];
  /** In their order. */
  ideas: Suggestion[];
  userId: string | undefined;
  canModerate: boolean;
  /** The card on its way, wherever it comes from. */
  dragged: Suggestion | null;
  error?: { id: string; text: string };
  actions: CardActions;
  onDrop: (id: string, status: SuggestionStatus) => void;
  onClear: (ideas: Suggestion[]) => void;
}

export function IdeaColumn(props: IdeaColumnProps) {
  const { look, ideas, userId, canModerate, dragged, error, actions, onDrop, onClear } = props;
  const status = look.value;
  const [expanded, setExpanded] = useState(false);
  const [isUnder, setUnder] = useState(false);
  // Phones drag what a finger rests on: scrolling the board on from there would give an idea another status.
  const isTouch = useMediaQuery('(hover: none)');

  // Five settled ideas show three and a button for “2 more”; exactly three show no button at all.
  const isCollapsible = isSettled(status) && ideas.length > COLLAPSED_SIZE;
  const shown = useFirstIdeas(isCollapsible && !expanded ? ideas.slice(0, COLLAPSED_SIZE) : ideas);
  // Asking for `dragged` as well ends the highlight as soon as the parent ends the drag, whatever
  // `isUnder` still holds.
  const isTarget = !!dragged && isUnder;
  // The slot opens where its votes will put the card.
  const incoming = isTarget && dragged.status !== status ? dragged : null;
  // The first shown card that the incoming one sorts before. A -1 with a card incoming means it
  // sorts after all of them, so with three shown the slot goes to index 3, the end. Only shown
  // cards are compared, so in a folded column the slot never lies beyond them.
  const found = incoming ? shown.findIndex((idea) => compareIdeas(incoming, idea) < 0) : -1;
  const slotAt = incoming && found < 0 ? shown.length : found;

  const cards = shown.map((idea) => (
    <SuggestionCard
      key={idea.id}
      idea={idea}
      isOwn={idea.authorId === userId}
      canModerate={canModerate}
      draggable={canModerate && !isTouch}
      dragged={dragged?.id === idea.id}
      error={error?.id === idea.id ? error.text : undefined}
      actions={actions}
    />
  ));
  // `cards` is a new array on each render, so it can be changed in place.
  if (incoming) cards.splice(slotAt, 0, <div key="slot" className={styles.slot} />);

  // Spreading null adds no handlers, so the column accepts drops only while a card of the board is
  // on its way.
  const dropProps = dragged && {
    onDragOver(event: DragEvent) {
      // Browsers refuse a drop unless the dragover is cancelled.
      event.preventDefault();
      event.dataTransfer.dropEffect = 'move';
      // Dragover fires again and again while the pointer rests here, so the state is set only
      // once.
      if (!isUnder) setUnder(true);
    },
    onDragLeave({ relatedTarget, currentTarget }: DragEvent) {
      // Dragleave also fires when the pointer passes onto a child. The element entered is then
      // still inside the column and the event is ignored; a null, as when the pointer leaves the
      // window, counts as leaving.
      if (!(relatedTarget instanceof Node && currentTarget.contains(relatedTarget))) setUnder(false);
    },
    onDrop(event: DragEvent) {
      event.preventDefault();
      setUnder(false);
      // The card wrote its id as it was picked up; the parent's `dragged` stands in if that text
      // is empty.
      onDrop(event.dataTransfer.getData('text/plain') || dragged.id, status);
    },
  };

  return (
    <section className={cx(styles.column, isTarget && styles.target)} aria-label={look.label} {...dropProps}>
      <header>
        <h2>
          <StatusIcon status={status} />
          {look.label}
          <span className="num"> · {ideas.length}</span>
        </h2>
        <p>
          {look.hint}
          {canModerate && isSettled(status) && ideas.length > 0 && (
            <>
              {' · '}
              <button
                type="button"
                className="textlink"
                aria-label={`Clear all ${look.label}`}
                onClick={() => onClear(ideas)}
              >
                Clear all
              </button>
            </>
          )}
        </p>
      </header>
      <div ref={settleMoved} className={styles.cards}>
        {cards}
        {ideas.length === 0 && !incoming && (
          <p className={styles.empty}>{status === 0 ? 'No ideas yet. Be the first!' : 'Nothing here yet.'}</p>
        )}
        {isCollapsible && (
          <button
            type="button"
            className={cx('textlink', styles.more)}
            aria-expanded={expanded}
            onClick={() => setExpanded(!expanded)}
          >
            {expanded ? 'Show less' : `Show ${ideas.length - COLLAPSED_SIZE} more`}
          </button>
        )}
      </div>
    </section>
  );
}
