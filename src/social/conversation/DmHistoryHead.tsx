/*
 * Chooses one of four things to show above the messages: an error with a retry, a placeholder, the
 * beginning of the conversation, or a button for older messages. The order of the checks matters,
 * as each one relies on the earlier ones having been ruled out.
 */
import type { HistoryPagingState } from '@/chat/messages/useHistoryPaging';
import { Avatar } from '@/core/ui/Avatar';
import { Bones } from '@/core/ui/Bones';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { PersonSummary } from '@/core/wire/people';

interface DmHistoryHeadProps {
  other: PersonSummary;
  isLoaded: boolean;
  /** Counts while nothing is loaded. */
  hasFailed: boolean;
  isEmpty: boolean;
  isComplete: boolean;
  state: HistoryPagingState;
  onLoad: () => void;
  onLoadFirst: () => void;
}

/** What stands above the first message: the beginning, or the way further back. */
export function DmHistoryHead({ other, state, onLoad, ...props }: DmHistoryHeadProps) {
  const { isLoaded, isEmpty, isComplete } = props;
  // Once something is loaded, hasFailed no longer counts; trouble with older messages comes
  // through state instead.
  if (!isLoaded && props.hasFailed) {
    return (
      <ErrorNote className="dm-bones" onRetry={props.onLoadFirst}>
        The messages could not be loaded.
      </ErrorNote>
    );
  }
  // Comes before the check for emptiness, because a list that has not been loaded says nothing
  // about whether anything was written.
  if (!isLoaded) return <Bones rows={5} className="dm-bones" label="Loading messages" />;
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
  // Disabled while loading, so a second click cannot ask again. After an error the same button,
  // with other words, calls onLoad once more.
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
