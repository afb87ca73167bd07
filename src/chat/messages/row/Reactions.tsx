/*
 * Draws one button per reaction with its count and a tooltip about who reacted, and hands clicks
 * up through `onToggle`. It keeps no state: whether the reader has reacted is worked out from the
 * user ids at every render.
 */
import { burstReaction } from '@/chat/effects/burstReaction';
import { settleMoved } from '@/core/ui/settleMoved';
import type { Reaction } from '@/core/wire/messages';
import type { People } from '../chatPerson';
import { ReactionButton } from '../ReactionButton';
import { reactionTooltip } from '../reactionTooltip';
import styles from './Reactions.module.css';

interface ReactionsProps {
  reactions: readonly Reaction[];
  people: People;
  selfId: string;
  onToggle: (emoji: string, mine: boolean) => void;
}

export function Reactions({ reactions, people, selfId, onToggle }: ReactionsProps) {
  return (
    <div ref={settleMoved} className={styles.reactions}>
      {reactions.map(({ emoji, userIds }) => {
        const mine = userIds.includes(selfId);
        const tip = `${emoji} ${reactionTooltip(userIds, people, selfId)}`;
        return (
          <ReactionButton
            key={emoji}
            emoji={emoji}
            count={userIds.length}
            mine={mine}
            title={tip}
            aria-label={`${tip}, ${userIds.length}`}
            onClick={({ currentTarget }) => {
              // Only adding a reaction bursts. `mine` still tells how things stood before the
              // click, which is what `onToggle` needs to choose between adding and removing.
              if (!mine) burstReaction(emoji, currentTarget);
              onToggle(emoji, mine);
            }}
            onDoubleClick={(event) => event.stopPropagation()}
          />
        );
      })}
    </div>
  );
}
