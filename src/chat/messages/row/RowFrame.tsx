import { type MouseEventHandler, type ReactNode, useEffect, useRef, useState } from 'react';
import { useLongPress } from '@/core/ui/hooks/useLongPress';
import { isTextField } from '@/core/ui/keepFocus';
import styles from './RowFrame.module.css';

export interface ActionsState {
  /** Opened by a long press, where there is no pointer to rest on the row. */
  touched: boolean;
  endTouch: () => void;
}

interface RowFrameProps {
  messageId: number;
  className?: string;
  /** The id of what is read out when the row gets the focus. */
  labelledBy: string;
  /** Keeps the actions there although nothing points at the row. */
  pinnedOpen: boolean;
  /** Null while the row has none. */
  actions: ((state: ActionsState) => ReactNode) | null;
  onContextMenu?: MouseEventHandler;
  children: ReactNode;
}

/**
 * A row with the actions that appear while it is pointed at, focused or pressed long. They are made only then:
 * a channel shows dozens of rows, and hardly one is ever acted on.
 */
export function RowFrame(props: RowFrameProps) {
  const { messageId, className, pinnedOpen, actions, children } = props;
  const row = useRef<HTMLElement>(null);
  const shownActions = useRef<HTMLDivElement>(null);
  const [hovered, setHovered] = useState(false);
  const [focused, setFocused] = useState(false);
  const [touched, setTouched] = useState(false);
  const longPress = useLongPress(() => setTouched(true));

  useEffect(() => {
    if (!touched && !focused && !hovered) return;
    const onPress = (event: Event) => {
      if (!shownActions.current?.contains(event.target as Node)) setTouched(false);
    };
    // An element that is removed together with the focus never says that it has lost it.
    const onFocusElsewhere = (event: Event) => {
      // A picker or menu gives the focus back to its button, which has to be there still.
      if (!pinnedOpen && !row.current?.contains(event.target as Node)) setFocused(false);
    };
    // Nor does a row whose open menu was pointed at, which counts as a part of it, and then went away.
    const onPointElsewhere = (event: Event) => {
      if (!row.current?.contains(event.target as Node)) setHovered(false);
    };
    document.addEventListener('pointerdown', onPress);
    document.addEventListener('focusin', onFocusElsewhere);
    document.addEventListener('pointerover', onPointElsewhere);
    return () => {
      document.removeEventListener('pointerdown', onPress);
      document.removeEventListener('focusin', onFocusElsewhere);
      document.removeEventListener('pointerover', onPointElsewhere);
    };
  }, [touched, focused, hovered, pinnedOpen]);

  return (
    <article
      ref={row}
      className={className}
      data-mid={messageId}
      aria-labelledby={props.labelledBy}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the one stop of the Tab key in a message
      tabIndex={0}
      onContextMenu={props.onContextMenu}
      // The menu gives the keyboard back to whoever was writing.
      onMouseDown={(event) => {
        if (props.onContextMenu && event.button === 2 && isTextField(document.activeElement))
          event.preventDefault();
      }}
      {...longPress.handlers}
      onClickCapture={(event) => {
        if (!longPress.fired()) return;
        event.preventDefault();
        event.stopPropagation();
      }}
      onPointerEnter={({ pointerType }) => pointerType === 'mouse' && setHovered(true)}
      onPointerLeave={() => setHovered(false)}
      // A click leaves the focus behind as well, and would keep the actions there after the pointer has gone.
      onFocus={({ target }) => target.matches(':focus-visible') && setFocused(true)}
      onBlur={({ relatedTarget }) => row.current?.contains(relatedTarget) || setFocused(false)}
    >
      {/* First, as the arrows lead from the message to what can be done with it. */}
      {actions && (hovered || focused || touched || pinnedOpen) && (
        <div ref={shownActions} className={styles.actions}>
          {actions({ touched, endTouch: () => setTouched(false) })}
        </div>
      )}
      {children}
    </article>
  );
}
