import type { ReactNode } from 'react';
import type { PollActions } from '@/chat/polls/PollBlock';
import type { MessageRecord } from '@/core/wire/messages';

/** What can be done with messages. The functions stay the same while a view lives, so rows need not follow them. */
export interface RowActions<M extends MessageRecord = MessageRecord> {
  onStartEdit: (message: M) => void;
  onCancelEdit: (message: M) => void;
  onSaveEdit: (message: M) => void;
  setEditDraft: (message: M, text: string) => void;
  onDelete: (message: M) => void;
  /** Left out for those who may not pin here. */
  onTogglePin?: (message: M) => void;
  onToggleSaved: (message: M) => void;
  onReply: (message: M) => void;
  onForward: (message: M) => void;
  /** Left out where messages have no threads. */
  onOpenThread?: (message: M) => void;
  /** Left out where messages cannot be saved or come back as reminders. */
  onRemind?: (message: M) => void;
  onJumpToReply: (messageId: number) => void;
  /** `mine` tells that the reaction is there already, and is to go. */
  onToggleReaction: (messageId: number, emoji: string, mine: boolean) => void;
  onOpenImage: (url: string, name: string | null) => void;
  /** Opens the picker of one row, or closes it. */
  setPickerFor: (messageId: number | null) => void;
  onOpenSettings: () => void;
  /** Left out where everybody is already written to. */
  onMessageUser?: (userId: string) => void;
  pollActions: PollActions;
  /** Between two people the menu opens by a right click as well, and stands in place of quick reactions. */
  isDirect: boolean;
  /** For direct messages alone. */
  onMarkUnread: (message: M) => void;
  /** Draws attachments that are no files. */
  renderCard?: (message: M) => ReactNode;
}
