import type { SuggestionStatus } from '@/core/wire/suggestions';

/** The columns of the ideas board, in order. */
export const SUGGESTION_STATUSES: readonly {
  value: SuggestionStatus;
  label: string;
  hint: string;
  icon: string;
}[] = [
  { value: 0, label: 'Suggested', hint: 'New ideas waiting for a look', icon: '💡' },
  { value: 1, label: 'Planned', hint: 'We want to do this', icon: '🗓️' },
  { value: 2, label: 'In progress', hint: 'Being built right now', icon: '🛠️' },
  { value: 3, label: 'Done', hint: 'Shipped', icon: '✅' },
  { value: 4, label: 'Declined', hint: 'Not going ahead', icon: '🚫' },
];

/** For news of an idea, whose status this client may not know yet. */
export const statusLook = (status: SuggestionStatus): { label: string; icon: string } =>
  SUGGESTION_STATUSES.find(({ value }) => value === status) ?? { label: 'Updated', icon: '💡' };
