import { type KeyboardEvent, type ReactNode, useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { onPageEvent, sendPageEvent } from '@/core/pageEvents';
import { usePresence } from '@/core/presence/presenceStore';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { useFocusReturn } from '@/core/ui/focusReturn';
import { keepFocusIn } from '@/core/ui/keepFocusIn';
import type { DenEntryRequest } from '@/core/wire/dens';
import { useCallStore } from '@/voice/callStore';
import { callFillsWindow } from '@/voice/controls/callFillsWindow';
import { isInVoiceElsewhere } from '@/voice/talksElsewhere';
import { useVoiceStore } from '@/voice/voiceStore';
import styles from './DenEntryGate.module.css';
import { Door } from './Door';
import { useDenEntry } from './useDenEntry';

interface DenEntryGateProps {
  ownerId: string;
  ownerName: string;
  onClose: () => void;
  /** The room, shown once the owner has let the visitor in. */
  children: ReactNode;
}

/** The door of somebody else's Den. */
export function DenEntryGate({ ownerId, children, ...door }: DenEntryGateProps) {
  const isAway = usePresence(ownerId) === 'offline';
  const { isAdmitted, ...entry } = useDenEntry(ownerId);
  const hasTakenCall = useRef(false);
  useEffect(
    () =>
      onPageEvent('velmora:talk-begins', (talk) => {
        hasTakenCall.current ||= talk === 'call';
      }),
    [],
  );
  // Whoever has taken a call while they waited is not heard in here as well by the owner's yes.
  useEffect(() => {
    const isInCall = useCallStore.getState().status === 'active';
    if (isAdmitted && hasTakenCall.current && isInCall) useVoiceStore.setState({ muted: true });
  }, [isAdmitted]);
  return isAdmitted ? children : <DoorDialog {...door} {...entry} isAway={isAway} />;
}

function stateText({
  ownerName,
  isAway,
  request,
  error,
}: Omit<DoorDialogProps, 'askAgain' | 'onClose'>): string {
  // Also once the request has expired: that is why nobody answered.
  if (isAway && request?.status === 'pending') return `${ownerName} is offline.`;
  if (error) return error;
  if (request?.status === 'denied') return 'The owner declined this visit.';
  if (request?.status === 'cancelled') return 'This visit has ended. Ask to enter again.';
  return request ? 'Waiting for the owner to approve your visit...' : 'Asking the owner to let you in...';
}

interface DoorDialogProps {
  ownerName: string;
  /** Nobody is there who could open. */
  isAway: boolean;
  request?: DenEntryRequest;
  error: string;
  isEnded: boolean;
  askAgain: () => void;
  onClose: () => void;
}

function DoorDialog({ askAgain, onClose, ...state }: DoorDialogProps) {
  const { ownerName, isEnded } = state;
  // By then it is known who was in voice before.
  const hasAsked = !!state.request;
  const dialog = useRef<HTMLElement>(null);
  const isCovered = useCallStore(callFillsWindow);
  const { onCloseAutoFocus } = useFocusReturn();
  const giveFocusBack = useRef(onCloseAutoFocus);

  // The owner may take minutes: nobody could end a voice message or a film behind this, and a voice channel that they are
  // still in would hear nothing of them meanwhile.
  useEffect(() => sendPageEvent('velmora:talk-begins', 'left'), []);
  // The buttons are others once it has ended. None gets it: whoever is still writing would press it with the next space.
  useEffect(() => dialog.current?.focus(), [isEnded]);
  useEffect(() => () => giveFocusBack.current(new Event('close')), []);
  // Whoever has gone to talk elsewhere must not be taken from there, and heard here, once the owner answers.
  useEffect(
    () =>
      useVoiceStore.subscribe((voice, before) => {
        const hasJoined = voice.channelId && voice.channelId !== before.channelId;
        const isNews = hasAsked && voice.presence !== before.presence;
        const hasJoinedElsewhere = isNews && isInVoiceElsewhere(voice) && !isInVoiceElsewhere(before);
        if (hasJoined || hasJoinedElsewhere) onClose();
      }),
    [hasAsked, onClose],
  );

  function onKeyDown(event: KeyboardEvent) {
    event.stopPropagation();
    if (event.key === 'Escape') onClose();
    else keepFocusIn(dialog.current, event);
  }
  return createPortal(
    <div className={cx('scrim prompt-overlay', styles.place, isCovered && styles.covered)}>
      <section
        ref={dialog}
        className={styles.gate}
        role="dialog"
        aria-modal
        tabIndex={-1}
        aria-label="Ask to enter room"
        data-keeps-keys
        onKeyDown={onKeyDown}
      >
        <Door isLit={!isEnded} />
        <div className={styles.words}>
          <h2>{ownerName}'s room</h2>
          <p className={cx(styles.state, isEnded && styles.ended)} role={isEnded ? 'alert' : 'status'}>
            {!isEnded && (
              <span className={styles.dots} aria-hidden>
                <i />
                <i />
                <i />
              </span>
            )}
            {stateText(state)}
          </p>
          <p className={styles.hint}>Every visit needs approval. An invite link is not permanent access.</p>
          <footer>
            <Button key={String(isEnded)} variant={isEnded ? 'quiet' : 'plain'} onClick={onClose}>
              {isEnded ? 'Close' : 'Cancel request'}
            </Button>
            {isEnded && (
              <Button variant="primary" onClick={askAgain}>
                Ask again
              </Button>
            )}
          </footer>
        </div>
      </section>
    </div>,
    document.body,
  );
}
