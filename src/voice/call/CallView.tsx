/*
 * Decides where a running call is drawn: in a small box, in the open conversation's slot through a
 * portal, or over the whole window with its chat. The call store says which; the tiles are built
 * once here and handed to whichever form is chosen. The notice about the end stands beside the
 * running call, not in it, and so outlives it.
 */
import { type ComponentType, useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { useShallow } from 'zustand/shallow';
import { useAuthStore } from '@/core/auth/authStore';
import { sendPageEvent } from '@/core/pageEvents';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import { useCallStore } from '../callStore';
import { callFillsWindow } from '../controls/callFillsWindow';
import { CALL_PHONE_LAYOUT } from '../controls/callPhoneLayout';
import { useTalkTiles } from '../tiles/useTalkTiles';
import { CallMain } from './CallMain';
import styles from './CallView.module.css';
import type { Focus } from './focusedTile';
import { CallAboveWindows, MiniCall } from './MiniCall';
import type { MiniBox } from './miniBox';
import { TalkNotice } from './TalkNotice';

export interface CallChatProps {
  conversationId: string;
  other: PersonSummary;
  currentUser: CurrentUser;
  onClose: () => void;
}

interface CallViewProps {
  /** The call's conversation, to stand beside the stage. */
  Chat: ComponentType<CallChatProps>;
}

/** The running call, in the open conversation, over the whole window or in a small one; and why it ended. */
export function CallView({ Chat }: CallViewProps) {
  // When this turns false, `RunningCall` unmounts and its chosen tile and box are forgotten; the
  // next call starts afresh.
  const isActive = useCallStore((state) => state.status === 'active');
  const other = useCallStore((state) => state.other);
  const me = useAuthStore((state) => state.user);
  return (
    <>
      {isActive && other && me && <RunningCall other={other} me={me} Chat={Chat} />}
      <CallNotice />
    </>
  );
}

function RunningCall({ other, me, Chat }: CallViewProps & { other: PersonSummary; me: CurrentUser }) {
  // The selector builds a new object each time, which would look like a change after every update
  // of the store. `useShallow` compares the fields instead.
  const { conversationId, docked, dockSlot, minimized, showChat, watchedScreenIds } = useCallStore(
    useShallow(({ conversationId, docked, dockSlot, minimized, showChat, watchedScreenIds }) => ({
      conversationId,
      docked,
      dockSlot,
      minimized,
      showChat,
      watchedScreenIds,
    })),
  );
  const hiddenUsers = useSettingsStore((state) => state.hiddenVideoUsers);
  const isPhone = useMediaQuery(CALL_PHONE_LAYOUT);
  // Held here and not in `CallMain`, which unmounts while the call is small: the chosen tile is
  // still chosen afterwards. The same goes for the small call's box below.
  const [focus, setFocus] = useState<Focus>();
  const [miniBox, setMiniBox] = useState<MiniBox | null>(null);
  const fillsWindow = useCallStore(callFillsWindow);
  // Nobody sees a voice message that is being recorded behind it, and the chat in here may record another.
  useEffect(() => {
    if (fillsWindow) sendPageEvent('velmora:talk-begins', 'left');
  }, [fillsWindow]);
  const tiles = useTalkTiles(useCallStore, {
    me,
    // Whatever id is asked for, the answer is `other`, since a call has one other person.
    faceOf: () => other,
    hiddenUsers,
    isWatched: (streamId) => watchedScreenIds.includes(streamId),
  });

  // A docked call without a slot has no place to be drawn in, so it becomes small too. This stands
  // after all hooks, which must run in the same order on every render.
  if (minimized || (docked && !dockSlot))
    return <MiniCall tiles={tiles} other={other} isPhone={isPhone} box={miniBox} onBox={setMiniBox} />;

  const main = (
    <CallMain
      tiles={tiles}
      other={other}
      isPhone={isPhone}
      focus={focus}
      onFocus={setFocus}
      isDocked={docked}
    />
  );
  const above = isPhone && <CallAboveWindows other={other} />;
  // The slot is there whenever `docked` is true at this point; asking again lets TypeScript know
  // that `dockSlot` is not null.
  if (docked && dockSlot)
    return (
      <>
        {createPortal(main, dockSlot)}
        {above}
      </>
    );
  return (
    <div className={styles.window}>
      {main}
      {showChat && conversationId && (
        <aside className={styles.chat} aria-label="Call chat">
          <Chat
            conversationId={conversationId}
            other={other}
            currentUser={me}
            onClose={useCallStore.getState().toggleChat}
          />
        </aside>
      )}
      {above}
    </div>
  );
}

function CallNotice() {
  const notice = useCallStore((state) => state.endNotice);
  return notice && <TalkNotice>{notice}</TalkNotice>;
}
