import { cloneElement, type MouseEvent, type ReactElement, type ReactNode, useRef, useState } from 'react';
import { lazyMenu } from './lazyPanel';
import type { ButtonMenuProps, PointMenuProps } from './menuParts';

/**
 * Placing a menu and moving through it takes much code, which the first opened menu fetches. Items stand in open
 * menus only, so theirs is always there.
 */
let parts: typeof import('./menuParts') | undefined;

async function loadParts() {
  parts = await import('./menuParts');
  return parts;
}

/** A menu at a point of the window, open for as long as it is rendered. Every item closes it after acting. */
export const ContextMenu = lazyMenu<PointMenuProps>(async () => (await loadParts()).PointMenu);
const ButtonMenu = lazyMenu<ButtonMenuProps>(async () => (await loadParts()).ButtonMenu);

interface MenuButtonProps extends Pick<ButtonMenuProps, 'side' | 'align' | 'mark'> {
  /** The button that opens the menu. */
  trigger: ReactElement<Record<string, unknown>>;
  children: ReactNode;
  onOpenChange?: (open: boolean) => void;
}

/** A button with a menu anchored to it. */
export function MenuButton({ trigger, children, align = 'end', onOpenChange, ...menu }: MenuButtonProps) {
  const button = useRef<HTMLButtonElement>(null);
  const [opened, setOpened] = useState<{ byKey: boolean }>();
  return (
    <>
      {cloneElement(trigger, {
        ref: button,
        'aria-haspopup': 'menu',
        'aria-expanded': !!opened,
        onClick(event: MouseEvent) {
          // A press of a key is a click without a pointer.
          setOpened({ byKey: event.detail === 0 });
          onOpenChange?.(true);
        },
      })}
      {opened && (
        <ButtonMenu
          {...menu}
          align={align}
          button={button}
          focusFirst={opened.byKey}
          onClose={() => {
            setOpened(undefined);
            onOpenChange?.(false);
          }}
        >
          {children}
        </ButtonMenu>
      )}
    </>
  );
}

export interface MenuItemProps {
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

export function MenuItem(props: MenuItemProps) {
  return parts && <parts.MenuItem {...props} />;
}

export interface MenuChoicesProps<Value extends string> {
  value: Value;
  options: readonly { value: Value; label: string; hint: string }[];
  onChange: (value: Value) => void;
}

/** Items of which exactly one holds. */
export function MenuChoices<Value extends string>(props: MenuChoicesProps<Value>) {
  return parts && <parts.MenuChoices {...props} />;
}

export function MenuRule() {
  return parts && <parts.MenuRule />;
}

export function MenuLabel(props: { children: ReactNode }) {
  return parts && <parts.MenuLabel {...props} />;
}
