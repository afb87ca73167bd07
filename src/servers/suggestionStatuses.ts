/*
 * Fixes the order and look of the board's columns and finds the look of a single status.
 */
import type { SuggestionStatus } from '@/core/wire/suggestions';

/** The columns of the ideas board, in order. */
export const SUGGESTION_STATUSES: readonly { value: SuggestionStatus; label: string; icon: string }[] = [
  { value: 0, label: 'Suggested', icon: '💡' },
  { value: 1, label: 'Planned', icon: '🗓️' },
  { value: 2, label: 'In progress', icon: '🛠️' },
  { value: 3, label: 'Done', icon: '✅' },
  { value: 4, label: 'Declined', icon: '🚫' },
];

/**
 * At run time a number outside the list, such as 5, reads “Updated”.
 */
export const statusLook = (status: SuggestionStatus): { label: string; icon: string } =>
  SUGGESTION_STATUSES.find(({ value }) => value === status) ?? { label: 'Updated', icon: '💡' };
