import { burstReaction } from '@/chat/effects/burstReaction';
import { cx } from '@/core/ui/cx';
import type { Reaction } from '@/core/wire/messages';
import type { People } from '../chatPerson';
import { reactionTooltip } from '../reactionTooltip';

interface ReactionsProps {
  reactions: readonly Reaction[];
  people: People;
  selfId: string;
  onToggle: (emoji: string, mine: boolean) => void;
}

export function Reactions({ reactions, people, selfId, onToggle }: ReactionsProps) {
  return (
    <div className="reacts">
      {reactions.map(({ emoji, userIds }) => {
        const mine = userIds.includes(selfId);
        const tip = `${emoji} ${reactionTooltip(userIds, people, selfId)}`;
        return (
          <button
            type="button"
            key={emoji}
            className={cx('react', mine && 'mine')}
            title={tip}
            aria-label={`${tip}, ${userIds.length}`}
            aria-pressed={mine}
            onClick={({ currentTarget }) => {
              if (!mine) burstReaction(emoji, currentTarget);
              onToggle(emoji, mine);
            }}
            onDoubleClick={(event) => event.stopPropagation()}
          >
            <span>{emoji}</span>
            {userIds.length}
          </button>
        );
      })}
    </div>
  );
}
