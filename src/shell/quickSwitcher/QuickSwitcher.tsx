import { useEffect, useState } from 'react';
import { isKeybindRecording } from '@/core/settings/keybinds';
import { isTextField } from '@/core/ui/keepFocus';
import { lazyPanel } from '@/core/ui/lazyPanel';
import type { NavigationTarget } from '@/core/wire/navigation';

/** Whoever types ahead means the switcher: Enter would send the half-written message that still has the focus. */
function KeysHeld() {
  useEffect(() => {
    function hold(event: KeyboardEvent) {
      if (event.ctrlKey || event.metaKey || !isTextField(event.target as Element)) return;
      event.preventDefault();
      event.stopPropagation();
    }
    window.addEventListener('keydown', hold, true);
    return () => window.removeEventListener('keydown', hold, true);
  }, []);
  return null;
}

export const SwitcherDialog = lazyPanel(
  () => import('./SwitcherDialog').then((module) => module.SwitcherDialog),
  <KeysHeld />,
);

interface QuickSwitcherProps {
  onOpen: (target: NavigationTarget) => void;
}

/** Jumps to any conversation or text channel by name. Ctrl+K, or Cmd+K, opens and closes it from anywhere. */
export function QuickSwitcher({ onOpen }: QuickSwitcherProps) {
  const [open, setOpen] = useState(false);

  useEffect(() => {
    function onKeyDown(event: KeyboardEvent) {
      const { ctrlKey, metaKey, shiftKey, altKey, code } = event;
      if (code !== 'KeyK' || !(ctrlKey || metaKey) || shiftKey || altKey || isKeybindRecording()) return;
      event.preventDefault();
      setOpen((isOpen) => !isOpen);
    }
    // Before any field or window that keeps its keys to itself.
    window.addEventListener('keydown', onKeyDown, true);
    return () => window.removeEventListener('keydown', onKeyDown, true);
  }, []);

  if (!open) return null;
  return (
    <SwitcherDialog
      onClose={() => setOpen(false)}
      onOpen={(target) => {
        setOpen(false);
        onOpen(target);
      }}
    />
  );
}
