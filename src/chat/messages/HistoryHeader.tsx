/*
 * Shows either a plain note that the history begins here or a button for loading older messages,
 * whose label and disabled state follow the paging state.
 */
import type { HistoryPagingState } from './useHistoryPaging';

interface HistoryHeaderProps {
  state: HistoryPagingState;
  complete: boolean;
  onLoad: () => void;
}

/**
 * Leaving out 'end' lets LABELS[state] type-check, as the button is drawn only once that state is
 * ruled out.
 */
const LABELS: Record<Exclude<HistoryPagingState, 'end'>, string> = {
  ready: 'Load older messages',
  loading: 'Loading older messages…',
  error: 'Could not load older messages. Retry',
};

/** Stands above the oldest loaded message. */
export function HistoryHeader({ state, complete, onLoad }: HistoryHeaderProps) {
  return (
    <div className="history-header" aria-live="polite">
      {complete || state === 'end' ? (
        <span>Beginning of channel history</span>
      ) : (
        <button type="button" className="btn sm quiet" disabled={state === 'loading'} onClick={onLoad}>
          {LABELS[state]}
        </button>
      )}
    </div>
  );
}
