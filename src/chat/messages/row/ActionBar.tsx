/*
 * Draws the actions of one message and passes what is chosen on to `actions`. Whether the picker
 * or the menu is open is held by the parent and comes back as props; the bar itself keeps only the
 * place of the picker. Reply, Forward, opening the menu and picking an emoji each close the
 * picker.
 */
import { Ellipsis, Forward, Reply, SmilePlus } from 'lucide-react';
import { useRef, useState } from 'react';
import { burstReaction } from '@/chat/effects/burstReaction';
import { ReactionPicker } from '@/chat/lazyPieces';
import { canForward } from '@/core/messages/canForward';
import { QUICK_REACTIONS } from '@/core/pickers/emojis';
import { MenuButton } from '@/core/ui/ContextMenu';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import type { MessageRecord } from '@/core/wire/messages';
import styles from './ActionBar.module.css';
import { MessageMenuItems } from './MessageMenuItems';
import type { ActionsState } from './RowFrame';
import type { RowActions } from './rowActions';

const QUICK_SHOWN = 4;

/**
 * `touched` and `endTouch` come from `ActionsState`; any click in the bar calls `endTouch`.
 */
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
  // Unset until the bar's own button is pressed. A picker opened in another way stands at
  // `menuPoint`, or else at the bar.
  const [pickerAnchor, setPickerAnchor] = useState<DOMRect>();

  const react = (emoji: string, anchor: Element | null) => {
    burstReaction(emoji, anchor);
    actions.onToggleReaction(message.id, emoji, false);
  };
  // The state names a message instead of being a flag, so null stands for no picker.
  const closePicker = () => actions.setPickerFor(null);

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: a press anywhere in the bar ends what the long press began.
    // biome-ignore lint/a11y/useKeyWithClickEvents: long presses have no keys.
    <div
      ref={bar}
      // The plain class keeps the row drawn.
      className={cx(styles.bar, (touched || pickerOpen || menuOpen) && cx('in-use', styles.open))}
      onClick={endTouch}
      onDoubleClick={(event) => event.stopPropagation()}
    >
      {!actions.isDirect && (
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
          // Measured at the press, as the picker takes a rectangle and not an element.
          setPickerAnchor(currentTarget.getBoundingClientRect());
          actions.setPickerFor(pickerOpen ? null : message.id);
        }}
      />
      <IconButton
        label="Reply"
        icon={<Reply />}
        onClick={() => {
          // An open picker also keeps the row marked as in use, so it has to go before the reply
          // begins.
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
          // Only opening closes the picker. When the menu closes, a picker that has been opened
          // meanwhile stays.
          if (open) closePicker();
          onMenu(open);
        }}
      >
        <MessageMenuItems message={message} own={own} actions={actions} />
      </MenuButton>
      {pickerOpen && (
        <ReactionPicker
          anchor={pickerAnchor ?? props.menuPoint ?? bar.current?.getBoundingClientRect()}
          onClose={closePicker}
          onPick={(emoji) => {
            // The burst starts from the bar, which stays on the page, while the picker goes with
            // the next call.
            react(emoji, bar.current);
            closePicker();
          }}
        />
      )}
    </div>
  );
}
