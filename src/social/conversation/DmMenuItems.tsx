/*
 * Turns the actions that messageActions allows for a direct message into menu entries. The order
 * and choice of entries come from that list; ITEMS gives their words and icons, and the run table
 * inside the component gives what a click does. Most of the work goes to the actions handed in by
 * the message list, while copying, saving and marking unread are done from here. Any text marked
 * in the message is read once, when the menu mounts, and takes precedence over the full content
 * when copying.
 */
import {
  Copy,
  Download,
  Forward,
  Hash,
  Image,
  Mail,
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
import { absoluteUrl } from '@/chat/messages/absoluteUrl';
import type { RowMenuProps } from '@/chat/messages/row/rowActions';
import { type MessageAction, messageActions } from '@/core/messages/messageActions';
import { useSocialStore } from '@/core/social/socialStore';
import { MenuItem, MenuRule } from '@/core/ui/ContextMenu';
import type { DirectMessage } from '@/core/wire/social';

/**
 * Keyed by the whole MessageAction union, as is the run table below, so a new action doesn't
 * compile until both have an entry for it.
 */
const ITEMS: Record<MessageAction, { label: string; icon: ReactNode }> = {
  react: { label: 'Add reaction', icon: <SmilePlus /> },
  reply: { label: 'Reply', icon: <Reply /> },
  forward: { label: 'Forward', icon: <Forward /> },
  copyText: { label: 'Copy text', icon: <Copy /> },
  copyId: { label: 'Copy message ID', icon: <Hash /> },
  copyImage: { label: 'Copy image', icon: <Image /> },
  saveImage: { label: 'Save image', icon: <Download /> },
  edit: { label: 'Edit message', icon: <Pencil /> },
  pin: { label: 'Pin message', icon: <Pin /> },
  markUnread: { label: 'Mark unread', icon: <Mail /> },
  delete: { label: 'Delete message', icon: <Trash2 /> },
};
const UNPIN = { label: 'Unpin message', icon: <PinOff /> };

/**
 * Where the browser offers no clipboard, the optional chain skips the catch as well and nothing
 * happens. A refused write is swallowed, so the menu never learns of it.
 */
const copy = (text: string) => void navigator.clipboard?.writeText(text).catch(() => undefined);

/** The marked part of a message, if there is one. */
function selectedTextIn(messageId: number): string {
  // Just the start of the selection is tested: one that begins here and runs on into the next
  // message is given whole. The start is often a text node, which has no closest(), hence the step
  // to its parent. No selection, or one begun elsewhere, gives an empty text.
  const selection = getSelection();
  const start = selection?.anchorNode;
  const isInside = (start instanceof Element ? start : start?.parentElement)?.closest(
    `[data-mid="${messageId}"]`,
  );
  return isInside ? String(selection).trim() : '';
}

/** All that can be done with a direct message. */
export function DmMenuItems({ message, own, actions }: RowMenuProps<DirectMessage>) {
  // Opening the menu may move the selection.
  const [selected] = useState(() => selectedTextIn(message.id));
  const { id, content, conversationId, isPinned, attachmentName } = message;
  const imageUrl = absoluteUrl(message.attachmentUrl ?? '');

  const run: Record<MessageAction, () => void> = {
    react: () => actions.setPickerFor(id),
    reply: () => actions.onReply(message),
    forward: () => actions.onForward(message),
    // With nothing marked, selected is empty and the whole content is copied.
    copyText: () => copy(selected || content),
    copyId: () => copy(String(id)),
    copyImage: () => void copyImageToClipboard(imageUrl),
    saveImage: () => void downloadImage(imageUrl, attachmentName ?? undefined),
    edit: () => actions.onStartEdit(message),
    // The list may leave out onTogglePin; the click then does nothing.
    pin: () => actions.onTogglePin?.(message),
    markUnread: () => void useSocialStore.getState().markDmUnread(conversationId, id),
    delete: () => actions.onDelete(message),
  };

  const offered = messageActions(message, own);
  // The first copy action on offer gets the dividing line, whichever it is: for reply, copyId,
  // delete, the lines stand above copyId and delete.
  const firstCopy = offered.find((action) => action.startsWith('copy'));
  return offered.map((action) => {
    // Only the label and icon change for a pinned message; both forms run the same toggle.
    const { label, icon } = action === 'pin' && isPinned ? UNPIN : ITEMS[action];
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
