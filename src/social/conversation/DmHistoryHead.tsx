import { useEffect, useState } from 'react';
import type { HistoryPagingState } from '@/chat/messages/useHistoryPaging';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { Bones } from '@/core/ui/Bones';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { PersonSummary } from '@/core/wire/records';

/** A first page that takes longer has most likely failed. */
const SLOW_MS = 6000;

interface DmHistoryHeadProps {
  conversationId: string;
  other: PersonSummary;
  isLoaded: boolean;
  isEmpty: boolean;
  isComplete: boolean;
  state: HistoryPagingState;
  onLoad: () => void;
}

/** What stands above the first message: the beginning, or the way further back. */
export function DmHistoryHead({ conversationId, other, state, onLoad, ...props }: DmHistoryHeadProps) {
  const { isLoaded, isEmpty, isComplete } = props;
  if (!isLoaded) return <FirstPage key={conversationId} conversationId={conversationId} />;
  if (isEmpty || isComplete || state === 'end') {
    return (
      <div className="dm-beginning">
        <Avatar name={other.displayName} url={other.avatarUrl} color={other.accentColor} size={72} />
        <h2 className="cut">{other.displayName}</h2>
        <p>
          {isEmpty
            ? `This is the start of your conversation with ${other.displayName}.`
            : 'Beginning of conversation'}
        </p>
      </div>
    );
  }
  return (
    <button type="button" className="textlink dm-older" disabled={state === 'loading'} onClick={onLoad}>
      {state === 'loading'
        ? 'Loading older messages…'
        : state === 'error'
          ? 'Could not load older messages. Retry'
          : 'Load older messages'}
    </button>
  );
}

function FirstPage({ conversationId }: { conversationId: string }) {
  const [slow, setSlow] = useState(false);
  useEffect(() => {
    if (slow) return;
    const timer = setTimeout(() => setSlow(true), SLOW_MS);
    return () => clearTimeout(timer);
  }, [slow]);
  if (!slow) return <Bones rows={5} className="dm-bones" label="Loading messages" />;
  return (
    <ErrorNote
      className="dm-bones"
      onRetry={() => {
        setSlow(false);
        void useSocialStore.getState().selectConvo(conversationId);
      }}
    >
      The messages could not be loaded yet.
    </ErrorNote>
  );
}
