import type { Deliver, MessageSource } from '@/core/messages/assuredDelivery';
import type { MessageRecord, ScheduleTarget } from '@/core/wire/messages';
import type { CreatePollDialogProps } from '../polls/CreatePollDialog';
import type { PollActions } from '../polls/PollBlock';
import type { ReceiptScope } from '../receipts/watchReceipts';

/** What there is to show of a conversation. */
export interface ConversationState<M extends MessageRecord> {
  /** Undefined until the newest page is in. */
  messages: M[] | undefined;
  /** The oldest message is loaded. */
  complete: boolean;
  /** Why the server refused the last message, in its own words. */
  notice?: string | null;
}

/** Where what somebody writes goes to. */
export interface WritingTarget {
  scheduleTarget: ScheduleTarget;
  deliver: Deliver;
  notifyTyping: () => Promise<void>;
  createPoll: CreatePollDialogProps['onCreate'];
}

/** Where the messages of one place are kept, and what can be done about them. Lives as long as its view. */
export interface ConversationSource<M extends MessageRecord> extends WritingTarget {
  /** What is being written here is kept under it. */
  id: string;
  /** How the server finds who has read what. */
  scope: ReceiptScope;
  /** As it is now. */
  current: () => ConversationState<M>;
  /** The same for a view, which follows it. */
  useCurrent: () => ConversationState<M>;
  /** Loads the newest page, unless it is there. Never rejects. */
  loadFirst: () => Promise<void>;
  /** Gives the number of messages added; rejects when the request fails. */
  loadOlder: () => Promise<number>;
  /** How many messages were new when the person came. */
  unread: () => number;
  history: MessageSource;
  /** Changes what is loaded, by place. */
  changeLists: (change: (lists: Record<string, M[]>) => Record<string, M[]>) => void;

  pollActions: PollActions;

  // Each rejects when it is refused.
  edit: (messageId: number, content: string) => Promise<void>;
  remove: (messageId: number) => Promise<void>;
  /** `mine` tells that the reaction is there already, and is to go. */
  react: (messageId: number, emoji: string, mine: boolean) => Promise<void>;
  /** Its effect, if any, arrives as an event. */
  pin: (messageId: number, pinned: boolean) => Promise<void>;
  /** Makes a message and all after it unread. Only between two people. */
  markUnread?: (messageId: number) => Promise<void>;
}
