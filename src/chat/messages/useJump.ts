import { type RefObject, useCallback, useEffect, useRef, useState } from 'react';
import type { MessageListHandle } from './list/MessageList';
import styles from './row/MessageRow.module.css';

const MAX_PAGES = 20;
const FLASH_MS = 1600;
const FLASH_CLASS = styles.flash ?? '';
const MAX_FRAMES = 60;
const STATUS_MS = 2400;

interface JumpOptions {
  list: RefObject<MessageListHandle | null>;
  scroller: RefObject<HTMLElement | null>;
  /** Whether a message is among the loaded ones. */
  isLoaded: (messageId: number) => boolean;
  /** Gives the number of messages added; rejects when that fails. */
  loadPage: () => Promise<number>;
  /** Makes sure that a loaded message is not hidden. */
  onFound: (messageId: number) => void;
}

const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve));

/** A row that has just been loaded is drawn some frames later. */
async function flash(scroller: HTMLElement | null, messageId: number): Promise<void> {
  for (let frame = 0; frame < MAX_FRAMES; frame++) {
    await nextFrame();
    const row = scroller?.querySelector(`[data-mid="${messageId}"]`);
    if (!row) continue;
    row.classList.add(FLASH_CLASS);
    setTimeout(() => row.classList.remove(FLASH_CLASS), FLASH_MS);
    return;
  }
}

/** Scrolls to a message, loading the history back to it as needed. */
export function useJump({ list, scroller, isLoaded, loadPage, onFound }: JumpOptions) {
  const [status, setStatus] = useState<string | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const latestJump = useRef(0);
  useEffect(
    () => () => {
      clearTimeout(timer.current);
      latestJump.current = -1;
    },
    [],
  );

  const say = useCallback((text: string) => {
    clearTimeout(timer.current);
    setStatus(text);
    timer.current = setTimeout(() => setStatus(null), STATUS_MS);
  }, []);

  async function jumpToMessage(messageId: number): Promise<void> {
    const jump = ++latestJump.current;
    for (let page = 0; page < MAX_PAGES && !isLoaded(messageId); page++) {
      let added: number;
      try {
        added = await loadPage();
      } catch {
        return say('Could not load older messages. Please try again.');
      }
      await nextFrame();
      // The person has gone elsewhere meanwhile.
      if (latestJump.current !== jump) return;
      if (added === 0) break;
    }
    if (!isLoaded(messageId)) return say('Couldn’t find the original message — it may be too old.');
    onFound(messageId);
    list.current?.show(messageId, 'centre', true);
    await flash(scroller.current, messageId);
  }

  return { status, say, jumpToMessage };
}
