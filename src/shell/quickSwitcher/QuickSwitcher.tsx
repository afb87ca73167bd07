import { useEffect, useRef, useState } from 'react';
import { isKeybindRecording } from '@/core/settings/keybinds';
import { lazyWindow } from '@/core/ui/lazyPanel';
import type { NavigationTarget } from '@/core/wire/navigation';

export const SwitcherDialog = lazyWindow(() =>
  import('./SwitcherDialog').then((module) => module.SwitcherDialog),
);

interface QuickSwitcherProps {
  onOpen: (target: NavigationTarget) => void;
}

/** Jumps to any conversation or text channel by name. Ctrl+K, or Cmd+K, opens and closes it from anywhere. */
export function QuickSwitcher({ onOpen }: QuickSwitcherProps) {
  const [open, setOpen] = useState(false);
  // Its code may still be on the way: without the first letters, Enter would lead to somebody else.
  const typed = useRef('');

  useEffect(() => {
    function onKeyDown(event: KeyboardEvent) {
      const { ctrlKey, metaKey, shiftKey, altKey, code, key } = event;
      if (!(ctrlKey || metaKey)) {
        if (open && key.length === 1) typed.current += key;
        return;
      }
      if (code !== 'KeyK' || shiftKey || altKey || isKeybindRecording()) return;
      event.preventDefault();
      // Held down, it would close again, and what is typed for it would be sent as a message.
      if (event.repeat) return;
      typed.current = '';
      setOpen((isOpen) => !isOpen);
    }
    // Before any field or window that keeps its keys to itself.
    window.addEventListener('keydown', onKeyDown, true);
    return () => window.removeEventListener('keydown', onKeyDown, true);
  }, [open]);

  if (!open) return null;
  return (
    <SwitcherDialog
      typed={typed}
      onClose={() => setOpen(false)}
      onOpen={(target) => {
        setOpen(false);
        onOpen(target);
      }}
    />
  );
}
