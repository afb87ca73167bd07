import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { RoomChatMessage } from '@/core/wire/lounge';
import type { RoomChat } from '@/rooms/session/roomChat';

/** Pixels from an edge that still count as being there. */
const NEAR_TOP = 80;
const NEAR_END = 40;

interface PagedLogOptions {
  log: RefObject<HTMLElement | null>;
  messages: readonly RoomChatMessage[];
  chat: Pick<RoomChat, 'chatHistoryComplete' | 'loadOlderChat'>;
  /** Gets null when a new attempt begins. */
  onError: (error: unknown) => void;
}

/** Keeps a log where its reader is: at the newest message, or at the same one while older ones arrive above it. */
export function usePagedLog({ log, messages, chat, onError }: PagedLogOptions) {
  const [state, setState] = useState<'ready' | 'loading' | 'error'>('ready');
  const sticksToEnd = useRef(true);
  const isLoading = useRef(false);
  /** The first message in view, and where it stood, while older ones are on their way. */
  const anchor = useRef<{ id: string; offset: number } | null>(null);

  const shown = chat.chatHistoryComplete ? 'end' : messages.length === 0 ? 'ready' : state;

  function rememberPlace() {
    const box = log.current;
    if (!box) return;
    const top = box.getBoundingClientRect().top;
    for (const row of box.querySelectorAll<HTMLElement>('[data-room-message]')) {
      const place = row.getBoundingClientRect();
      if (place.bottom <= top) continue;
      anchor.current = { id: row.dataset.roomMessage ?? '', offset: place.top - top };
      return;
    }
  }

  // The top line moves the log as well.
  useLayoutEffect(() => {
    const box = log.current;
    if (!box) return;
    if (anchor.current) {
      const row = box.querySelector(`[data-room-message="${anchor.current.id}"]`);
      const offset = row && row.getBoundingClientRect().top - box.getBoundingClientRect().top;
      if (offset !== null) box.scrollTop += offset - anchor.current.offset;
      if (!isLoading.current) anchor.current = null;
    } else if (sticksToEnd.current) box.scrollTop = box.scrollHeight;
  }, [messages, shown]);
  // A phone's keyboard, which comes up with the chat, leaves less of the log in view.
  useEffect(() => {
    function stayAtEnd() {
      const box = log.current;
      if (box && sticksToEnd.current) box.scrollTop = box.scrollHeight;
    }
    window.addEventListener('resize', stayAtEnd);
    return () => window.removeEventListener('resize', stayAtEnd);
  }, [log]);

  async function load() {
    if (isLoading.current || shown === 'end' || messages.length === 0) return;
    rememberPlace();
    isLoading.current = true;
    sticksToEnd.current = false;
    setState('loading');
    onError(null);
    try {
      await chat.loadOlderChat();
      isLoading.current = false;
      setState('ready');
    } catch (error) {
      isLoading.current = false;
      setState('error');
      onError(error);
    }
  }

  const loadNearTop = () => {
    if (shown === 'ready' && log.current && log.current.scrollTop < NEAR_TOP) void load();
  };
  return {
    state: shown,
    sticksToEnd,
    load,
    handlers: {
      onWheel: ({ deltaY }: { deltaY: number }) => deltaY < 0 && loadNearTop(),
      onTouchMove: loadNearTop,
      onScroll() {
        const box = log.current;
        if (!box) return;
        sticksToEnd.current = box.scrollHeight - box.scrollTop - box.clientHeight <= NEAR_END;
        if (anchor.current) rememberPlace();
      },
    },
  } as const;
}
