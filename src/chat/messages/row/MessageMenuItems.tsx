/*
 * Lists what can be done with a message as menu items. The actions on offer come from the shared
 * rules for direct chats or channels; each is then looked up twice, in itemOf for its label and
 * icon and in `run` for what it does. Some facts are fixed when the menu opens, so that the items
 * do what they said at that moment.
 */
import {
  AlarmClock,
  Bookmark,
  BookmarkMinus,
  Copy,
  Download,
  Forward,
  Hash,
  Image,
  Mail,
  MessagesSquare,
  Pencil,
  Pin,
  PinOff,
  Reply,
  SmilePlus,
  Trash2,
} from 'lucide-react';
import { Fragment, type ReactNode, useState } from 'react';
import { copyImageToClipboard } from '@/chat/media/viewer/copyImageToClipboard';
import { downloadImage } from '@/chat/media/viewer/downloadImage';
import { useSavedMessagesStore } from '@/chat/tools/useSavedMessagesStore';
import { channelMessageActions, type MessageAction, messageActions } from '@/core/messages/messageActions';
import { messageWords } from '@/core/messages/messageWords';
import { MenuItem, MenuRule } from '@/core/ui/ContextMenu';
import type { MessageRecord } from '@/core/wire/messages';
import { absoluteUrl } from '../absoluteUrl';
import type { RowActions } from './rowActions';

type Item = [label: string, icon: ReactNode];

/**
 * Record makes the compiler ask for an entry here, and in `run`, whenever an action is added.
 */
const ITEMS: Record<MessageAction, Item> = {
  react: ['Add reaction', <SmilePlus />],
  reply: ['Reply', <Reply />],
  forward: ['Forward', <Forward />],
  openThread: ['Open thread', <MessagesSquare />],
  save: ['Save message', <Bookmark />],
  remind: ['Remind me…', <AlarmClock />],
  copyText: ['Copy text', <Copy />],
  copyId: ['Copy message ID', <Hash />],
  copyImage: ['Copy image', <Image />],
  saveImage: ['Save image', <Download />],
  edit: ['Edit message', <Pencil />],
  pin: ['Pin message', <Pin />],
  markUnread: ['Mark unread', <Mail />],
  delete: ['Delete message', <Trash2 />],
};
const UNPIN: Item = ['Unpin message', <PinOff />];
const UNSAVE: Item = ['Unsave message', <BookmarkMinus />];
/** Channels say it shorter. */
const CHANNEL_ITEMS: Partial<Record<MessageAction, Item>> = {
  edit: ['Edit', <Pencil />],
  delete: ['Delete', <Trash2 />],
};

/**
 * Browsers leave navigator.clipboard out on insecure pages; the `?.` then skips the whole chain,
 * catch included. A refused write is swallowed as well, so a failed copy shows nothing.
 */
const copy = (text: string) => void navigator.clipboard?.writeText(text).catch(() => undefined);

/** The marked part of a message, if there is one. */
function selectedTextIn(messageId: number): string {
  // Only the place where the selection began is looked at. One that starts in this message and
  // runs on into the next is copied whole; one that starts elsewhere and ends here does not count.
  // A text node has no closest(), so its parent is asked instead.
  const selection = getSelection();
  const start = selection?.anchorNode;
  const isInside = (start instanceof Element ? start : start?.parentElement)?.closest(
    `[data-mid="${messageId}"]`,
  );
  return isInside ? String(selection).trim() : '';
}

interface MessageMenuItemsProps {
  message: MessageRecord;
  own: boolean;
  actions: RowActions;
}

/** All that can be done with a message, in a channel or between two people. */
export function MessageMenuItems({ message, own, actions }: MessageMenuItemsProps) {
  const { id, attachmentName } = message;
  const { isDirect, onOpenThread, onRemind, onTogglePin } = actions;
  // Read from the store on each render, unlike the pin below, which stays as it was.
  const isSaved = useSavedMessagesStore(({ ids }) => ids.has(id));
  // Somebody else's pin must not turn the item around under the mouse.
  const [isPinned] = useState(message.isPinned);
  // Opening the menu may move the selection.
  const [selected] = useState(() => (isDirect ? selectedTextIn(id) : ''));
  const imageUrl = absoluteUrl(message.attachmentUrl ?? '');

  const run: Record<MessageAction, () => void> = {
    react: () => actions.setPickerFor(id),
    reply: () => actions.onReply(message),
    forward: () => actions.onForward(message),
    openThread: () => onOpenThread?.(message),
    save: () => actions.onToggleSaved(message),
    remind: () => onRemind?.(message),
    // An empty selection falls back to the words of the whole message.
    copyText: () => copy(selected || messageWords(message)),
    copyId: () => copy(String(id)),
    copyImage: () => void copyImageToClipboard(imageUrl),
    saveImage: () => void downloadImage(imageUrl, attachmentName ?? undefined),
    edit: () => actions.onStartEdit(message),
    // Hands over the pin state that the label was chosen by, not the current one, so that “Pin
    // message” cannot turn into unpinning.
    pin: () => onTogglePin?.({ ...message, isPinned }),
    markUnread: () => actions.onMarkUnread(message),
    delete: () => actions.onDelete(message),
  };
  function itemOf(action: MessageAction): Item {
    if (action === 'pin' && isPinned) return UNPIN;
    if (action === 'save' && isSaved) return UNSAVE;
    // In a channel “edit” reads “Edit”, and “reply”, which has no shorter form, falls back to
    // “Reply”.
    return (!isDirect && CHANNEL_ITEMS[action]) || ITEMS[action];
  }

  // In channels, the actions that need an optional handler are offered only if it was passed.
  const offered = isDirect
    ? messageActions(message, own)
    : channelMessageActions(message, own, {
        openThread: !!onOpenThread,
        remind: !!onRemind,
        pin: !!onTogglePin,
      });
  // Only the first copy action gets a rule above it, which sets the copying group apart. In
  // channels this is false and matches no action.
  const firstCopy = isDirect && offered.find((action) => action.startsWith('copy'));
  return offered.map((action) => {
    const [label, icon] = itemOf(action);
    return (
      <Fragment key={action}>
        {(action === firstCopy || action === 'delete') && <MenuRule />}
        <MenuItem icon={icon} danger={action === 'delete'} onSelect={run[action]}>
          {label}
        </MenuItem>
      </Fragment>
    );
  });
}
