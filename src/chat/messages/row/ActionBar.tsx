import {
  AlarmClock,
  Bookmark,
  BookmarkMinus,
  Copy,
  Ellipsis,
  Forward,
  MessagesSquare,
  Pencil,
  Pin,
  PinOff,
  Reply,
  SmilePlus,
  Trash2,
} from 'lucide-react';
import { useRef, useState } from 'react';
import { burstReaction } from '@/chat/effects/burstReaction';
import { ReactionPicker } from '@/chat/lazyPieces';
import { useSavedMessagesStore } from '@/chat/tools/useSavedMessagesStore';
import { canForward } from '@/core/messages/canForward';
import { QUICK_REACTIONS } from '@/core/pickers/emojis';
import { MenuButton, MenuItem, MenuRule } from '@/core/ui/ContextMenu';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import type { MessageRecord } from '@/core/wire/messages';
import type { ActionsState } from './RowFrame';
import type { RowActions, RowMenuProps } from './rowActions';

const QUICK_SHOWN = 4;

interface ActionBarProps extends ActionsState {
  message: MessageRecord;
  own: boolean;
  actions: RowActions;
  pickerOpen: boolean;
  menuOpen: boolean;
  onMenu: (open: boolean) => void;
  /** Where the row's menu was last opened by a right click. */
  menuPoint?: DOMRect;
}

export function ActionBar(props: ActionBarProps) {
  const { message, own, actions, pickerOpen, menuOpen, onMenu, touched, endTouch } = props;
  const bar = useRef<HTMLDivElement>(null);
  const [pickerAnchor, setPickerAnchor] = useState<DOMRect>();

  const react = (emoji: string, anchor: Element | null) => {
    burstReaction(emoji, anchor);
    actions.onToggleReaction(message.id, emoji, false);
  };
  const closePicker = () => actions.setPickerFor(null);
  const { MenuItems = ChannelMenuItems } = actions;

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: a press anywhere in the bar ends what the long press began.
    // biome-ignore lint/a11y/useKeyWithClickEvents: long presses have no keys.
    <div
      ref={bar}
      className={cx('actions', (touched || pickerOpen || menuOpen) && 'open')}
      onClick={endTouch}
      onDoubleClick={(event) => event.stopPropagation()}
    >
      {!actions.MenuItems && (
        <>
          {QUICK_REACTIONS.slice(0, QUICK_SHOWN).map((emoji) => (
            <IconButton
              key={emoji}
              label={`React ${emoji}`}
              icon={emoji}
              onClick={({ currentTarget }) => react(emoji, currentTarget)}
            />
          ))}
          <i />
        </>
      )}
      <IconButton
        label="Add reaction"
        icon={<SmilePlus />}
        aria-expanded={pickerOpen}
        onClick={({ currentTarget }) => {
          setPickerAnchor(currentTarget.getBoundingClientRect());
          actions.setPickerFor(pickerOpen ? null : message.id);
        }}
      />
      <IconButton
        label="Reply"
        icon={<Reply />}
        onClick={() => {
          closePicker();
          actions.onReply(message);
        }}
      />
      {canForward(message) && (
        <IconButton
          label="Forward"
          icon={<Forward />}
          onClick={() => {
            closePicker();
            actions.onForward(message);
          }}
        />
      )}
      <MenuButton
        trigger={<IconButton label="More" icon={<Ellipsis />} />}
        onOpenChange={(open) => {
          if (open) closePicker();
          onMenu(open);
        }}
      >
        <MenuItems message={message} own={own} actions={actions} />
      </MenuButton>
      {pickerOpen && (
        <ReactionPicker
          anchor={pickerAnchor ?? props.menuPoint ?? bar.current?.getBoundingClientRect()}
          onClose={closePicker}
          onPick={(emoji) => {
            react(emoji, bar.current);
            closePicker();
          }}
        />
      )}
    </div>
  );
}

function ChannelMenuItems({ message, own, actions }: RowMenuProps) {
  const saved = useSavedMessagesStore(({ ids }) => ids.has(message.id));
  return (
    <>
      <MenuItem icon={<Reply />} onSelect={() => actions.onReply(message)}>
        Reply
      </MenuItem>
      <MenuItem icon={<Forward />} onSelect={() => actions.onForward(message)}>
        Forward
      </MenuItem>
      {actions.onOpenThread && (
        <MenuItem icon={<MessagesSquare />} onSelect={() => actions.onOpenThread?.(message)}>
          Open thread
        </MenuItem>
      )}
      {actions.onRemind && (
        <>
          <MenuItem
            icon={saved ? <BookmarkMinus /> : <Bookmark />}
            onSelect={() => void useSavedMessagesStore.getState().toggle(message.id)}
          >
            {saved ? 'Unsave message' : 'Save message'}
          </MenuItem>
          <MenuItem icon={<AlarmClock />} onSelect={() => actions.onRemind?.(message)}>
            Remind me…
          </MenuItem>
        </>
      )}
      <MenuItem
        icon={<Copy />}
        onSelect={() => void navigator.clipboard?.writeText(message.content).catch(() => undefined)}
      >
        Copy text
      </MenuItem>
      {actions.onTogglePin && (
        <MenuItem
          icon={message.isPinned ? <PinOff /> : <Pin />}
          onSelect={() => actions.onTogglePin?.(message)}
        >
          {message.isPinned ? 'Unpin message' : 'Pin message'}
        </MenuItem>
      )}
      {own && !message.poll && (
        <MenuItem icon={<Pencil />} onSelect={() => actions.onStartEdit(message)}>
          Edit
        </MenuItem>
      )}
      {own && (
        <>
          <MenuRule />
          <MenuItem danger icon={<Trash2 />} onSelect={() => actions.onDelete(message)}>
            Delete
          </MenuItem>
        </>
      )}
    </>
  );
}
