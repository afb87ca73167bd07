import * as Radix from '@radix-ui/react-dropdown-menu';
import { Check } from 'lucide-react';
import { type ReactElement, type ReactNode, type RefObject, useRef } from 'react';
import { cx } from './cx';
import { useFocusReturn } from './focusReturn';
import type { OverlayMark } from './overlays';

const WINDOW_MARGIN_PX = 8;
/** A window this wide has room for a menu on one side of any point. */
const ROOM_BESIDE_POINT_PX = 680;

interface MenuPanelProps extends Pick<Radix.DropdownMenuContentProps, 'side' | 'align' | 'sideOffset'> {
  label?: string;
  mark?: OverlayMark;
  trigger?: RefObject<HTMLElement | null>;
  onInteractOutside?: (event: Event) => void;
  children: ReactNode;
}

function MenuPanel({ label, mark, trigger, children, ...placement }: MenuPanelProps) {
  const { layerProps, onCloseAutoFocus } = useFocusReturn(trigger);
  return (
    <Radix.Content
      {...placement}
      {...layerProps}
      className={cx('float menu', mark)}
      collisionPadding={WINDOW_MARGIN_PX}
      loop
      onCloseAutoFocus={onCloseAutoFocus}
      // A menu without a button of its own is named by its label alone.
      {...(label && { 'aria-label': label, 'aria-labelledby': undefined })}
    >
      {children}
    </Radix.Content>
  );
}

interface ContextMenuProps {
  /** The pointer's position in the window. */
  x: number;
  y: number;
  /** Carried by the backdrop. */
  mark?: OverlayMark;
  label: string;
  onClose: () => void;
  children: ReactNode;
}

/** A menu at a point of the window, open for as long as it is rendered. Every item closes it after acting. */
export function ContextMenu({ x, y, mark, label, onClose, children }: ContextMenuProps) {
  return (
    <Radix.Root open onOpenChange={(open) => open || onClose()}>
      <Radix.Portal>
        {/* biome-ignore lint/a11y/noStaticElementInteractions: a backdrop; Escape does the same from the keyboard */}
        <div
          role="presentation"
          className={cx('menu-backdrop', mark)}
          onClick={(event) => {
            event.stopPropagation();
            if (event.target === event.currentTarget) onClose();
          }}
          onContextMenu={(event) => {
            event.preventDefault();
            event.stopPropagation();
            if (event.target === event.currentTarget) onClose();
          }}
        >
          <Radix.Trigger asChild>
            <span className="menu-point" style={{ left: x, top: y }} aria-hidden tabIndex={-1} />
          </Radix.Trigger>
          <MenuPanel
            label={label}
            // The offset keeps the first item from under the pointer, whose release would choose it.
            sideOffset={2}
            side={window.innerWidth >= ROOM_BESIDE_POINT_PX ? 'right' : 'bottom'}
            align="start"
            // The backdrop closes the menu itself, once the press has ended: closing at its start would hand the
            // rest of the press to whatever lies beneath.
            onInteractOutside={(event) => event.preventDefault()}
          >
            {children}
          </MenuPanel>
        </div>
      </Radix.Portal>
    </Radix.Root>
  );
}

interface MenuButtonProps {
  /** The button that opens the menu. */
  trigger: ReactElement;
  children: ReactNode;
  align?: 'start' | 'center' | 'end';
  side?: 'top' | 'right' | 'bottom' | 'left';
  mark?: OverlayMark;
  onOpenChange?: (open: boolean) => void;
}

/** A button with a menu anchored to it. */
export function MenuButton({ trigger, children, align = 'end', side, mark, onOpenChange }: MenuButtonProps) {
  const button = useRef<HTMLButtonElement>(null);
  return (
    <Radix.Root onOpenChange={onOpenChange}>
      <Radix.Trigger asChild ref={button}>
        {trigger}
      </Radix.Trigger>
      <Radix.Portal>
        <MenuPanel mark={mark} trigger={button} align={align} side={side} sideOffset={6}>
          {children}
        </MenuPanel>
      </Radix.Portal>
    </Radix.Root>
  );
}

interface MenuItemProps {
  icon?: ReactNode;
  onSelect: () => void;
  danger?: boolean;
  disabled?: boolean;
  /** Makes the item a choice that is on or off. */
  checked?: boolean;
  /** The menu stays, to show what the choice changed. */
  keepOpen?: boolean;
  children: ReactNode;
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

interface MenuChoicesProps<Value extends string> {
  value: Value;
  options: readonly { value: Value; label: string; hint: string }[];
  onChange: (value: Value) => void;
}

/** Items of which exactly one holds. */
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
