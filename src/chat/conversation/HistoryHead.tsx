import type { ReactNode } from 'react';
import { Bones } from '@/core/ui/Bones';
import { LoadFailed } from '@/core/ui/LoadFailed';
import type { HistoryPagingState } from '../messages/useHistoryPaging';
import css from './HistoryHead.module.css';

/** `opening` and `unreachable` tell of the newest messages, the others of what is before the loaded ones. */
export type HistoryState = 'opening' | 'unreachable' | 'empty' | 'end' | HistoryPagingState;

interface HistoryHeadProps {
  state: HistoryState;
  onLoad: () => void;
  /** Stands where the conversation begins. */
  beginning: (isEmpty: boolean) => ReactNode;
}

const LABELS = {
  ready: 'Load older messages',
  loading: 'Loading older messages…',
  error: 'Could not load older messages. Retry',
};

/** What stands above the first message: the beginning, or the way further back. */
export function HistoryHead({ state, onLoad, beginning }: HistoryHeadProps) {
  if (state === 'opening') return <Bones rows={5} className={css.bones} label="Loading messages" />;
  if (state === 'unreachable') {
    return (
      <LoadFailed className={css.failed} onRetry={onLoad}>
        The messages could not be loaded.
      </LoadFailed>
    );
  }
  if (state === 'empty' || state === 'end') return beginning(state === 'empty');
  return (
    <div className={css.more} aria-live="polite">
      <button type="button" className="btn sm quiet" disabled={state === 'loading'} onClick={onLoad}>
        {LABELS[state]}
      </button>
    </div>
  );
}
