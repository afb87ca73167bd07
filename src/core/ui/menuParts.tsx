import * as Radix from '@radix-ui/react-dropdown-menu';
import { Check } from 'lucide-react';
import {
  type CSSProperties,
  type KeyboardEvent,
  type MouseEvent,
  type PointerEvent,
  type ReactNode,
  type RefObject,
  useCallback,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { onPageEvent } from '@/core/pageEvents';
import type { MenuChoicesProps, MenuItemProps } from './ContextMenu';
import { cx } from './cx';
import { useFocusReturn } from './focusReturn';
import { usePortalHost } from './hooks/usePortalHost';
import type { OverlayMark } from './overlays';
import { settleGone } from './settleMoved';
import { settleTurned } from './settleTurned';
import { useMakesWay } from './useMakesWay';

const WINDOW_MARGIN_PX = 8;
/** A window this wide has room for a menu on one side of any point. */
const ROOM_BESIDE_POINT_PX = 680;
/** Whoever holds the button for longer means to choose by letting it go. */
const CLICK_MS = 500;
/** Letters typed sooner after each other look for one item. */
const SEARCH_MS = 1000;
/** Items are compared without their spaces. */
const BEGINS_NO_ITEM = ' ';

/**
 * Letters lead to the item that begins with them. Whoever goes on with a half-written sentence beside an open menu looks
 * for none: "dinner?" and Enter would choose "Delete message". Nor does a press by mouse or finger make the next space
 * mean the same item: it would unmute whom that press has muted.
 */
function useSearchOnly() {
  const typed = useRef({ text: '', at: 0 });
  const onPointerUpCapture = ({ timeStamp: at }: PointerEvent) => {
    typed.current = { text: BEGINS_NO_ITEM, at };
  };
  const onKeyDownCapture = (event: KeyboardEvent) => {
    const { key, timeStamp: at } = event;
    const target = event.target as Element;
    const { text } = typed.current;
    const isOver = at - typed.current.at >= SEARCH_MS;
    // Menus may hold fields as well.
    if (!target.matches('[role^="menu"]')) return;
    if (key === 'Enter' || key === ' ') {
      // Whoever has seen that nothing happened, and presses again, means the item.
      if (isOver) typed.current.text = '';
      const item = target.textContent?.replace(/\s/g, '').toLowerCase() ?? '';
      // The same letter again leads to the next item.
      if (item.startsWith(text.replace(/^(.)\1+$/, '$1'))) return;
      event.preventDefault();
      event.stopPropagation();
    } else if (key.length === 1) {
      typed.current = { text: (isOver ? '' : text) + key.toLowerCase(), at };
    } else if (/^(Arrow|Home|End|Page)/.test(key)) {
      typed.current.text = '';
    }
  };
  return { onPointerUpCapture, onKeyDownCapture };
}

interface MenuPanelProps extends Pick<Radix.DropdownMenuContentProps, 'side' | 'align' | 'sideOffset'> {
  label?: string;
  mark?: OverlayMark;
  trigger?: RefObject<HTMLElement | null>;
  /** For menus opened from the keyboard, which go on there. */
  focusFirst?: boolean;
  onClose: () => void;
  children: ReactNode;
}

function MenuPanel(props: MenuPanelProps) {
  const { label, mark, trigger, focusFirst, onClose, children, ...placement } = props;
  // Else it has the keyboard again after the call, and whoever has forgotten it deletes a message by Enter. It listens
  // ahead of the ring's own effects, as the same change of the page may draw both.
  useLayoutEffect(() => onPageEvent('velmora:call-rings', onClose), [onClose]);
  // Whoever joins voice by an invitation, and mutes by its key, would only choose an item here, and be heard.
  useMakesWay(onClose);
  const { layerProps, onCloseAutoFocus } = useFocusReturn(trigger);
  const { ref: layerRef } = layerProps;
  const ref = useCallback(
    (panel: HTMLElement | null) => {
      layerRef(panel);
      settleTurned(panel);
      // It goes with the message it belongs to, which others may delete.
      const onGone = settleGone(panel);
      if (focusFirst)
        panel?.querySelector<HTMLElement>('[role^="menuitem"]:not([data-disabled])')?.focus({
          preventScroll: true,
        });
      return () => {
        onGone?.();
        layerRef(null);
      };
    },
    [layerRef, focusFirst],
  );
  return (
    <Radix.Content
      {...placement}
      {...layerProps}
      ref={ref}
      className={cx('float menu', mark)}
      collisionPadding={WINDOW_MARGIN_PX}
      loop
      onCloseAutoFocus={onCloseAutoFocus}
      // When others take away the item that has the focus, Enter must not choose the first of the rest.
      onFocus={(event) => event.preventDefault()}
      // The backdrop closes it.
      onInteractOutside={(event) => event.preventDefault()}
      {...useSearchOnly()}
      // The invisible trigger names nothing.
      aria-label={label}
      aria-labelledby={undefined}
    >
      {children}
    </Radix.Content>
  );
}

/**
 * A menu stays where it was opened, but in the window: beyond the edge of one made smaller, it would keep the keyboard
 * unseen, and Enter would remove a friend.
 */
const pointStyle = ({ left, top, width, height, right, bottom } = new DOMRect()): CSSProperties => ({
  ...{ left, top, width, height },
  translate: `min(0px, 100vw - ${right}px) min(0px, 100dvh - ${bottom}px)`,
});

/**
 * Closes the menu once a press beside it has ended: closing at its start would hand the rest of the press to whatever
 * lies beneath, and a tap there would call somebody.
 */
function Backdrop({ mark, onClose, children }: Pick<MenuPanelProps, 'mark' | 'onClose' | 'children'>) {
  // What the last press began on. A finger that opened the menu by resting ends its press here, and is not to close what
  // it has opened.
  const pressed = useRef<EventTarget>(null);
  const [openedAt] = useState(() => performance.now());
  function endPress(event: MouseEvent) {
    event.stopPropagation();
    if (event.target === event.currentTarget && pressed.current) onClose();
  }
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: a backdrop; Escape does the same from the keyboard
    <div
      role="presentation"
      className={cx('menu-backdrop', mark)}
      onPointerDown={({ target }) => {
        pressed.current = target;
      }}
      // On many systems a right click opens it on the way down. A hand that moves a little until the button is up
      // has not chosen what it moved to, nor has one that pressed beside the menu.
      onPointerUpCapture={(event) => {
        const isClick = !pressed.current && performance.now() - openedAt < CLICK_MS;
        if (isClick || pressed.current === event.currentTarget) event.stopPropagation();
      }}
      onClick={endPress}
      onContextMenu={(event) => {
        event.preventDefault();
        endPress(event);
      }}
    >
      {children}
    </div>
  );
}

export interface PointMenuProps {
  /** The pointer's position in the window. */
  x: number;
  y: number;
  /** Carried by the backdrop. */
  mark?: OverlayMark;
  label: string;
  onClose: () => void;
  children: ReactNode;
}

export function PointMenu({ x, y, mark, label, onClose, children }: PointMenuProps) {
  const portalHost = usePortalHost();
  return (
    <Radix.Root open onOpenChange={(open) => open || onClose()}>
      <Radix.Portal container={portalHost}>
        <Backdrop mark={mark} onClose={onClose}>
          <Radix.Trigger asChild>
            <span className="menu-point" style={pointStyle(new DOMRect(x, y))} aria-hidden tabIndex={-1} />
          </Radix.Trigger>
          <MenuPanel
            label={label}
            onClose={onClose}
            // The offset keeps the first item from under the pointer, whose release would choose it.
            sideOffset={2}
            side={window.innerWidth >= ROOM_BESIDE_POINT_PX ? 'right' : 'bottom'}
            align="start"
          >
            {children}
          </MenuPanel>
        </Backdrop>
      </Radix.Portal>
    </Radix.Root>
  );
}

export interface ButtonMenuProps extends Pick<MenuPanelProps, 'side' | 'align' | 'mark' | 'focusFirst'> {
  button: RefObject<HTMLButtonElement | null>;
  onClose: () => void;
  children: ReactNode;
}

export function ButtonMenu({ button, onClose, children, ...panel }: ButtonMenuProps) {
  // Where it was opened: what others do may move the button, and "Delete" would come under a press meant for "Edit".
  const [place] = useState(() => button.current?.getBoundingClientRect());
  const portalHost = usePortalHost();
  return (
    <Radix.Root open onOpenChange={(open) => open || onClose()}>
      <Radix.Portal container={portalHost}>
        <Backdrop onClose={onClose}>
          <Radix.Trigger asChild>
            <span className="menu-point" style={pointStyle(place)} aria-hidden tabIndex={-1} />
          </Radix.Trigger>
          <MenuPanel
            {...panel}
            onClose={onClose}
            label={button.current?.ariaLabel || button.current?.textContent || undefined}
            trigger={button}
            sideOffset={6}
          >
            {children}
          </MenuPanel>
        </Backdrop>
      </Radix.Portal>
    </Radix.Root>
  );
}

export function MenuItem({ icon, onSelect, danger, disabled, checked, keepOpen, children }: MenuItemProps) {
  const shared = {
    className: cx(danger && 'danger'),
    disabled,
    onSelect(event: Event) {
      if (keepOpen) event.preventDefault();
      onSelect();
    },
  };
  if (checked === undefined) {
    return (
      <Radix.Item {...shared}>
        {icon}
        {children}
      </Radix.Item>
    );
  }
  return (
    <Radix.CheckboxItem {...shared} checked={checked}>
      {icon}
      {children}
      {checked && <Check className="menu-tick" />}
    </Radix.CheckboxItem>
  );
}

export function MenuChoices<Value extends string>({ value, options, onChange }: MenuChoicesProps<Value>) {
  return (
    <Radix.RadioGroup value={value} onValueChange={(chosen) => onChange(chosen as Value)}>
      {options.map((option) => (
        <Radix.RadioItem key={option.value} value={option.value}>
          <span className="two grow">
            <b>{option.label}</b>
            <small>{option.hint}</small>
          </span>
          {option.value === value && <Check className="menu-tick" />}
        </Radix.RadioItem>
      ))}
    </Radix.RadioGroup>
  );
}

export function MenuRule() {
  return <Radix.Separator />;
}

export function MenuLabel({ children }: { children: ReactNode }) {
  return <Radix.Label className="menu-label">{children}</Radix.Label>;
}
