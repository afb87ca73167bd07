/*
 * Lists ideas of every status in one ranking, each with a chip for its status above its card. The
 * order is the caller's; `useFirstIdeas` decides how many of them are drawn.
 */
import { settleMoved } from '@/core/ui/settleMoved';
import type { Suggestion } from '@/core/wire/suggestions';
import styles from './IdeaList.module.css';
import { StatusChip } from './StatusIcon';
import { type CardActions, SuggestionCard } from './SuggestionCard';
import { useFirstIdeas } from './useFirstIdeas';

interface IdeaListProps {
  /** In their order. */
  ideas: Suggestion[];
  userId: string | undefined;
  canModerate: boolean;
  /**
   * Matched by id, so the text appears on that idea's card only; a failure filed under anything
   * else shows nowhere in this list.
   */
  error?: { id: string; text: string };
  actions: CardActions;
}

/** All ideas by their votes, whatever has become of them. */
export function IdeaList({ ideas, userId, canModerate, error, actions }: IdeaListProps) {
  // The note for an empty list asks `ideas`, not `shown`.
  const shown = useFirstIdeas(ideas);
  return (
    <ol ref={settleMoved} className={styles.list}>
      {shown.map((idea) => (
        <li key={idea.id}>
          <StatusChip status={idea.status} />
          <SuggestionCard
            idea={idea}
            isOwn={idea.authorId === userId}
            canModerate={canModerate}
            draggable={false}
            error={error?.id === idea.id ? error.text : undefined}
            actions={actions}
          />
        </li>
      ))}
      {ideas.length === 0 && <li className="dim">Nothing here yet.</li>}
    </ol>
  );
}
