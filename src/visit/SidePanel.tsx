import { X } from 'lucide-react';
import { type KeyboardEvent, type ReactNode, useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { cx } from '@/core/ui/cx';
import { usePortalHost } from '@/core/ui/hooks/usePortalHost';
import { IconButton } from '@/core/ui/IconButton';
import { isTextField, takeFocus } from '@/core/ui/keepFocus';
import { keepFocusIn } from '@/core/ui/keepFocusIn';
import { useCallStore } from '@/voice/callStore';
import { callFillsWindow } from '@/voice/controls/callFillsWindow';
import styles from './SidePanel.module.css';
import { hasListAbove, useVisitStore } from './visitStore';

interface SidePanelProps {
  label: string;
  closeLabel: string;
  onClose: () => void;
  /** It opens by itself, a while after it was asked for: whoever has begun to write by then goes on. */
  isLate?: boolean;
  /** The heading, and what stands with it. */
  header: ReactNode;
  /** Everything below it; what should scroll does so itself. */
  children: ReactNode;
  className?: string;
}

/** Opens beside what happens in a room. Keys pressed in it don't reach the room. */
export function SidePanel(props: SidePanelProps) {
  const { label, closeLabel, onClose, isLate, header, children, className } = props;
  const panel = useRef<HTMLElement>(null);
  const close = useRef<HTMLButtonElement>(null);
  const host = usePortalHost();
  // The key that mutes the call would be written here, unseen, and Enter would post it.
  const isCovered = useCallStore(callFillsWindow);

  useEffect(() => {
    const before = document.activeElement;
    if (isLate) takeFocus(close.current);
    else close.current?.focus();
    return () => {
      // Whoever has begun to write beside it goes on: in the room, their letters would get them up from a game.
      if (before instanceof HTMLElement && !isTextField(document.activeElement))
        before.focus({ preventScroll: true });
    };
  }, []);

  function onKeyDown(event: KeyboardEvent) {
    const target = event.target as HTMLElement;
    // What floats over the panel is React's child of it, and has keys of its own.
    if (!panel.current?.contains(target) || event.defaultPrevented) return;
    event.stopPropagation();
    if (event.key === 'Escape') {
      event.preventDefault();
      // A list that is open over the room goes first: whoever writes here goes on, and doesn't walk about by their letters.
      if (hasListAbove()) useVisitStore.setState({ menu: null });
      else onClose();
    } else keepFocusIn(panel.current, event);
  }

  return createPortal(
    <aside
      ref={panel}
      inert={isCovered}
      className={cx(styles.panel, className)}
      aria-label={label}
      data-keeps-keys
      data-below-knocks
      onKeyDown={onKeyDown}
    >
      <header>
        <div className="grow">{header}</div>
        <IconButton ref={close} icon={<X />} label={closeLabel} onClick={onClose} />
      </header>
      {children}
    </aside>,
    host ?? document.body,
  );
}
