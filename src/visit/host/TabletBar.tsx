/*
 * Draws the tablet's top bar and, while it is mounted, looks after the tablet's layout, focus and
 * keys. It measures itself and writes the result to the tablet's element as a CSS property, moves
 * the focus in on opening, and listens on the window for Escape and Tab. Escape and the button for
 * going back both close the tablet through the room store, while the shortcuts are left to the
 * callbacks.
 */
import { House, LayoutGrid, Settings, Tablet, Undo2 } from 'lucide-react';
import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import { HAS_KEYBOARD } from '@/chat/composer/enterConversation';
import { useRoomStore } from '@/core/rooms/roomStore';
import { keepFocusIn } from '@/core/ui/keepFocusIn';
import { OVERLAY_SELECTOR } from '@/core/ui/overlays';
import styles from './TabletBar.module.css';

interface TabletBarProps {
  /** The tablet's own element. */
  frame: RefObject<HTMLElement | null>;
  /** What had the focus in there before. */
  lastFocus: RefObject<HTMLElement | null>;
  onHome: () => void;
  onServers: () => void;
  onSettings: () => void;
}

/**
 * Reads the store at the moment of the call, so the key listener can use it without being
 * registered anew.
 */
const closeTablet = () => useRoomStore.getState().closeTablet();

/** The tablet's upper edge: where one is, where else to go, and the way back into the room. */
export function TabletBar({ frame, lastFocus, onHome, onServers, onSettings }: TabletBarProps) {
  const name = useRoomStore((state) => state.room?.name);
  const bar = useRef<HTMLElement>(null);
  const close = useRef<HTMLButtonElement>(null);

  // A layout effect runs before the browser paints, so the property is already set when the tablet
  // is first seen.
  useLayoutEffect(() => {
    const element = bar.current;
    const tablet = frame.current;
    if (!element || !tablet) return;
    const measure = () => {
      // A bar that starts 8px down and is 48px high gives 56px.
      const below = element.offsetTop + element.offsetHeight;
      tablet.style.setProperty('--room-tablet-content-top', `${below}px`);
    };
    measure();
    // The bar may change its height later, for instance when its text wraps, and is then measured
    // again.
    const resizing = new ResizeObserver(measure);
    resizing.observe(element);
    return () => {
      resizing.disconnect();
      tablet.style.removeProperty('--room-tablet-content-top');
    };
  }, [frame]);

  useEffect(() => {
    // A locked pointer has no cursor to click these buttons with.
    if (document.pointerLockElement) document.exitPointerLock();
    // The button takes the focus first, so that it lies within the tablet even if there is no
    // message to go back to.
    close.current?.focus({ preventScroll: true });
    // Whoever has begun a message there writes on: a space would lead back, and the rest go to everybody in the room.
    const message = lastFocus.current?.closest('.composer') && (lastFocus.current as HTMLTextAreaElement);
    // An empty message leaves the focus on the button, as does a device that does not match the
    // keyboard query.
    if (message?.value && matchMedia(HAS_KEYBOARD).matches) message.focus({ preventScroll: true });
  }, [lastFocus]);

  useEffect(() => {
    function onKeyDown(event: KeyboardEvent) {
      // A key that was already handled, or that belongs to an open overlay, is left alone. This
      // goes for Tab as well as for Escape.
      if (event.defaultPrevented || document.querySelector(OVERLAY_SELECTOR)) return;
      if (event.key === 'Escape') {
        // An open drawer closes alone.
        if (frame.current?.querySelector('[data-under-drawer]')) return;
        event.preventDefault();
        // Keeps listeners that were added to the window after this one from acting on the same
        // press.
        event.stopImmediatePropagation();
        closeTablet();
        // Popovers are drawn outside the tablet, and keep Tab by themselves.
      } else if (!(event.target as Element).closest?.('[data-layer]')) keepFocusIn(frame.current, event);
    }
    window.addEventListener('keydown', onKeyDown);
    // Removal needs the very function that was added, which is why it is defined inside the
    // effect.
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [frame]);

  return (
    <header ref={bar} className={styles.bar} data-tablet-bar>
      <Tablet aria-hidden />
      <p className="grow">
        <b>My tablet</b>
        <span className="cut">Private · Still in {name}</span>
      </p>
      <nav aria-label="Tablet shortcuts">
        <button
          type="button"
          className="btn quiet sm"
          title="Home, friends and messages"
          aria-label="Home and messages"
          onClick={onHome}
        >
          <House className="s" aria-hidden />
          <span>Home</span>
        </button>
        <button
          type="button"
          className="btn quiet sm"
          title="Browse servers and channels"
          aria-label="Servers"
          onClick={onServers}
        >
          <LayoutGrid className="s" aria-hidden />
          <span>Servers</span>
        </button>
        <button
          type="button"
          className="btn quiet sm"
          title="User settings"
          aria-label="Settings"
          onClick={onSettings}
        >
          <Settings className="s" aria-hidden />
          <span>Settings</span>
        </button>
      </nav>
      <button
        ref={close}
        type="button"
        className="btn primary sm"
        title="Back to room"
        aria-label="Back to room"
        onClick={closeTablet}
      >
        <Undo2 className="s" aria-hidden />
        Back to room
      </button>
    </header>
  );
}
