import { Phone, Video } from 'lucide-react';
import { type CSSProperties, type ReactNode, useCallback, useEffect, useReducer, useRef } from 'react';
import { useShallow } from 'zustand/shallow';
import { sendPageEvent } from '@/core/pageEvents';
import { Avatar } from '@/core/ui/Avatar';
import { cx } from '@/core/ui/cx';
import { Dialog } from '@/core/ui/Dialog';
import { isTextField } from '@/core/ui/keepFocus';
import { clearWindows } from '@/core/ui/leaveWindows';
import { dropSecondClick } from '@/core/ui/secondPress';
import { settleGone } from '@/core/ui/settleMoved';
import { ringOf } from '../callState';
import { useCallStore } from '../callStore';
import { ChannelHearsToo } from '../controls/OtherTalkLine';
import styles from './CallRingModal.module.css';

const stayOpen = () => undefined;

/** Without what is around them, the rest of what one writes there would go to the chat below. */
const WRITTEN_IN =
  ':is(:is(.profile-overlay, .popover, .media-picker, .reaction-picker, .prompt-overlay) input[placeholder], .pins-overlay textarea, .ideas-overlay form [placeholder]):not(:placeholder-shown)';

/**
 * "Show" on a notice may open a window while it rings, and the answers would lie below. Whoever looks for another place
 * writes on.
 */
function watchCover(content: Element | null, raise: () => void) {
  const layer = content?.closest('.call-modal-overlay');
  if (!layer) return;
  const watcher = new MutationObserver(() => {
    if (layer.hasAttribute('aria-hidden') && !isTextField(document.activeElement)) raise();
  });
  watcher.observe(layer, { attributeFilter: ['aria-hidden'] });
  return () => watcher.disconnect();
}

/** Somebody calls, or is being called. Only an answer closes it. */
export function CallRingModal() {
  const ring = useCallStore(useShallow(ringOf));
  const heading = useRef<HTMLHeadingElement>(null);
  /** Opened anew, it lies on top. */
  const [opening, raise] = useReducer((count: number) => count + 1, 0);
  const rings = ring?.conversationId;
  const isIncoming = ring?.isIncoming;
  const content = useCallback(
    (element: Element | null) => (isIncoming ? watchCover(element, raise) : undefined),
    [isIncoming],
  );
  useEffect(() => {
    sendPageEvent('velmora:call-rings');
    return () => {
      const { status, conversationId } = useCallStore.getState();
      if (status !== 'active' || conversationId !== rings) return;
      // The caller may be looking for another place meanwhile: Enter would send what stands in the chat below.
      const { activeElement } = document;
      if (!isIncoming && isTextField(activeElement) && activeElement.closest('[data-layer]')) return;
      if (document.querySelector(WRITTEN_IN)) return;
      // Whoever was on their way out of a voice channel would stay, and be heard there as well.
      if (document.querySelector('[data-leaves-voice]')) return;
      // What is open would hide the call, and "Mute" with it.
      clearWindows();
    };
  }, [rings, isIncoming]);
  if (!ring) return null;

  const { other, video } = ring;
  const { displayName, avatarUrl, accentColor } = other;
  const title = isIncoming ? `${displayName} is calling` : `Calling ${displayName}`;
  const { acceptIncoming, declineIncoming, cancelOutgoing } = useCallStore.getState();
  return (
    <Dialog
      key={opening}
      title={title}
      mark="call-modal-overlay"
      bare
      hideHeader
      className={styles.place}
      // Not a button: whoever is typing as it rings must not answer with the next press of a key.
      initialFocus={heading}
      onClose={stayOpen}
    >
      <div
        ref={content}
        className={cx(styles.ring, isIncoming ? styles.incoming : styles.outgoing)}
        style={{ '--c': accentColor || undefined } as CSSProperties}
      >
        <span className={styles.caller}>
          <Avatar name={displayName} url={avatarUrl} color={accentColor} />
        </span>
        <h2 ref={heading} tabIndex={-1}>
          {title}
        </h2>
        <p>
          {!isIncoming
            ? 'Waiting for them to answer…'
            : video
              ? 'Incoming video call'
              : 'Incoming voice call'}
        </p>
        <div className={styles.elsewhere}>
          <ChannelHearsToo />
        </div>
        <footer
          ref={settleGone}
          className={isIncoming ? 'sudden' : undefined}
          // Whoever plays a sound again and again as it rings may press twice more: first on the ring, whose answers wait.
          onClickCapture={dropSecondClick}
        >
          {isIncoming ? (
            <>
              <Answer text="Decline" icon={<Phone />} kind={styles.no} onClick={declineIncoming} />
              {!video && (
                <Answer
                  text="Video"
                  title="Accept with video"
                  icon={<Video />}
                  onClick={() => acceptIncoming(true)}
                />
              )}
              <Answer
                text="Accept"
                icon={video ? <Video /> : <Phone />}
                kind={styles.yes}
                onClick={() => acceptIncoming()}
              />
            </>
          ) : (
            <Answer text="Cancel" icon={<Phone />} kind={styles.no} onClick={cancelOutgoing} />
          )}
        </footer>
      </div>
    </Dialog>
  );
}

interface AnswerProps {
  text: string;
  title?: string;
  icon: ReactNode;
  kind?: string;
  onClick: () => unknown;
}

function Answer({ text, title = text, icon, kind, onClick }: AnswerProps) {
  return (
    <button type="button" className={kind} title={title} onClick={onClick}>
      <i>{icon}</i>
      {text}
    </button>
  );
}
