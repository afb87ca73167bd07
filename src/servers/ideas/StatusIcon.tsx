/*
 * Turns a status number into an icon, alone or in a pill with its label. Both parts fall back to a
 * default for unknown numbers.
 */
import { CalendarDays, CircleCheck, CircleSlash, Hammer, Lightbulb, type LucideIcon } from 'lucide-react';
import type { SuggestionStatus } from '@/core/wire/suggestions';
import { SUGGESTION_STATUSES } from './suggestionStatuses';

/**
 * The `Record` type makes a status without an icon a compile error.
 */
const ICONS: Record<SuggestionStatus, LucideIcon> = {
  0: Lightbulb,
  1: CalendarDays,
  2: Hammer,
  3: CircleCheck,
  4: CircleSlash,
};

export function StatusIcon({ status }: { status: SuggestionStatus }) {
  const Icon = ICONS[status] ?? Lightbulb;
  return <Icon className="s" aria-hidden />;
}

export function StatusChip({ status }: { status: SuggestionStatus }) {
  // An unlisted status, say 5, gets the first entry's label beside the lightbulb.
  const look = SUGGESTION_STATUSES.find(({ value }) => value === status) ?? SUGGESTION_STATUSES[0];
  return (
    <span className="pill">
      <StatusIcon status={status} />
      {look?.label}
    </span>
  );
}
