import type { PersonSummary, Poll, PollOptionEdit } from '@/core/wire/records';

/** Without them, a poll uses those of the channels. */
export interface PollActions {
  vote: (pollId: string, optionId: string) => void;
  addOption: (pollId: string, text: string) => void;
  end: (pollId: string) => void;
  edit?: (pollId: string, question: string, allowAdd: boolean, options: PollOptionEdit[]) => void;
}

export interface PollBlockProps {
  poll: Poll;
  currentUserId: string;
  usersById: ReadonlyMap<string, PersonSummary>;
  actions?: PollActions;
}

/** A message's poll. */
export function PollBlock(_props: PollBlockProps) {
  return null;
}
