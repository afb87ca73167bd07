import { useEffect } from 'react';
import { HAS_KEYBOARD, isFocusTaken } from '@/chat/composer/enterConversation';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { isTextField } from '@/core/ui/keepFocus';
import { OVERLAY_SELECTOR } from '@/core/ui/overlays';
import styles from './DrawerBackdrop.module.css';
import { useMembersInDrawer } from './useMembersShown';
import { closeDrawers, useWorkspaceStore } from './workspaceStore';

/** Lies under an open drawer; a tap on it, or Escape, closes the drawer. */
export function DrawerBackdrop() {
  const isPhone = useMediaQuery();
  const membersInDrawer = useMembersInDrawer();
  const isOpen = useWorkspaceStore(
    ({ navOpen, membersOpen }) => (navOpen && isPhone) || (membersOpen && membersInDrawer),
  );

  useEffect(() => {
    if (!isOpen) return;
    function closeOnEscape(event: KeyboardEvent) {
      // A dialog over the drawer closes alone.
      if (event.key !== 'Escape' || event.defaultPrevented || document.querySelector(OVERLAY_SELECTOR))
        return;
      // A room's tablet around it stays.
      event.preventDefault();
      closeDrawers();
    }
    window.addEventListener('keydown', closeOnEscape);
    return () => window.removeEventListener('keydown', closeOnEscape);
  }, [isOpen]);

  useEffect(() => {
    const field = document.activeElement;
    // A dialog lies over the drawer, which opens under it when a phone is turned back.
    if (!isOpen || !isTextField(field) || field.closest('[data-layer]')) return;
    // The touch keyboard of a half-written message would cover half of the drawer. Just now, while the page changes, the
    // focus would count as lost and return.
    queueMicrotask(() => field.blur());
    return () => {
      // In a window that was made wider, the drawer stays, and so does who is writing there or in a dialog over it.
      const { navOpen, membersOpen } = useWorkspaceStore.getState();
      if ((navOpen || membersOpen) && isFocusTaken()) return;
      if (matchMedia(HAS_KEYBOARD).matches) field.focus({ preventScroll: true });
    };
  }, [isOpen]);

  return isOpen && <div data-under-drawer className={styles.backdrop} onClick={closeDrawers} aria-hidden />;
}
