import { X } from 'lucide-react';
import { useEffect, useLayoutEffect, useRef } from 'react';
import { drafts } from '@/chat/composer/draft';
import { enterConversation } from '@/chat/composer/enterConversation';
import { useSocialStore } from '@/core/social/socialStore';
import { hasLostField } from '@/core/ui/focusReturn';
import { IconButton } from '@/core/ui/IconButton';
import { settleKeys } from '@/core/ui/settleMoved';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { callFillsWindow } from '@/voice/controls/callFillsWindow';
import { DmPlace } from './DmPlace';

interface CallChatProps {
  conversationId: string;
  other: PersonSummary;
  currentUser: CurrentUser;
  onClose: () => void;
  onOpenSettings: () => void;
}

/** A message that is being changed has its box in both. */
function goOnEditing(): void {
  const box = document.activeElement as HTMLTextAreaElement | null;
  const row = box?.closest<HTMLElement>('[data-mid]:has(textarea:focus)');
  if (!box || !row) return;
  const { selectionStart, selectionEnd } = box;
  requestAnimationFrame(() => {
    const boxes = document.querySelectorAll<HTMLTextAreaElement>(`[data-mid="${row.dataset.mid}"] textarea`);
    // What is over the other comes last.
    const seen = boxes[boxes.length - 1];
    seen?.focus({ preventScroll: true });
    seen?.setSelectionRange(selectionStart, selectionEnd);
  });
}

/**
 * The conversation behind has the same words in its field. Whoever pops the call out, docks or leaves it in mid-sentence
 * goes on in the field that is then to be seen.
 */
function useWritingOn(): void {
  const isBehind = useRef(false);
  isBehind.current = useCallStore(({ dockSlot }) => !!dockSlot);
  useLayoutEffect(() => {
    // A picker gives the keyboard back to the field that goes with it, and so do the pins.
    const isWriting = () =>
      isBehind.current &&
      !!document.activeElement?.matches('.composer textarea, .media-picker input, .pins-overlay *');
    // The field in here takes the focus by itself, unless another one still has it.
    if (isWriting()) (document.activeElement as HTMLElement).blur();
    goOnEditing();
    return () => {
      if (!useCallStore.getState().docked) return;
      const { activeElement } = document;
      const isSearching = activeElement?.matches('.media-picker input');
      // Enter for a pin's button, just as others end the call, would send what is half-written.
      if (activeElement?.matches('.pins-overlay *')) settleKeys(activeElement);
      // When others end the call, the rest of what one looks for belongs to no message, and Enter would send it.
      if (isWriting()) queueMicrotask(() => (isSearching && hasLostField()) || enterConversation());
      goOnEditing();
    };
  }, []);
}

/**
 * Behind the call, its conversation takes the place of what was open: of another one, whose half-written message would
 * go on in here, or of a page. Whoever leaves the call is back there, unless they have written, sent or recorded
 * anything in here: what they write next belongs to it.
 */
function goBackAfterCall(conversationId: string, before: string | null): void {
  const draft = () => drafts.get(conversationId)?.getState();
  const untouched = draft();
  const stop = useCallStore.subscribe((call) => {
    if (callFillsWindow(call)) return;
    stop();
    const isBusy = document.querySelector('textarea:not(:placeholder-shown), .composer [role="timer"]');
    if (call.status === 'active' || isBusy || draft() !== untouched) return;
    queueMicrotask(() => {
      const { endNotice } = useCallStore.getState();
      const { activeConvoId, selectConvo } = useSocialStore.getState();
      // Where others end it, one may be about to write in here.
      if (!endNotice && activeConvoId === conversationId) void selectConvo(before);
    });
  });
}

/** What two people write to each other while they talk. */
export function CallChat({ conversationId, other, currentUser, onClose, onOpenSettings }: CallChatProps) {
  useEffect(() => {
    const { activeConvoId, selectConvo } = useSocialStore.getState();
    if (activeConvoId !== conversationId) goBackAfterCall(conversationId, activeConvoId);
    void selectConvo(conversationId);
  }, [conversationId]);
  useWritingOn();
  return (
    <DmPlace
      conversationId={conversationId}
      other={other}
      currentUser={currentUser}
      onOpenSettings={onOpenSettings}
      isEmbedded
      head={(tools) => (
        <header className="bar">
          <h2 className="grow" style={{ fontSize: 'var(--size-title)' }}>
            Chat
          </h2>
          <div className="tools">
            {tools}
            <IconButton label="Close chat" icon={<X />} onClick={onClose} />
          </div>
        </header>
      )}
    />
  );
}
