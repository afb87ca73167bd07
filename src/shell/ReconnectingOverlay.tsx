import { useEffect, useState } from 'react';
import { useChatStore } from '@/core/chat/chatStore';
import { ownRecordings } from '@/core/state/ownRecordings';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { isTextField } from '@/core/ui/keepFocus';
import { restartUnlessUnsaved } from '@/core/ui/restartApp';
import { settleGone } from '@/core/ui/settleMoved';
import { useCallStore } from '@/voice/callStore';
import { isCutOff } from '@/voice/peerLink';
import { useVoiceStore } from '@/voice/voiceStore';
import styles from './ReconnectingOverlay.module.css';
import appState from './start/appState.module.css';
import { setCovered } from './start/coveredKeys';
import { LogoStage } from './start/LogoStage';

/** Most drops heal within this time and are not worth a word. */
const SHOW_AFTER_MS = 2500;

export function ReconnectingOverlay() {
  const lost = useChatStore((state) => state.ready && !state.connected);
  const inCall = useCallStore((state) => state.status === 'active');
  const inVoice = useVoiceStore((state) => !!state.channelId);
  const callIsCutOff = useCallStore(isCutOff);
  const voiceIsCutOff = useVoiceStore(isCutOff);
  const isTalking = inCall || inVoice;
  const [visible, setVisible] = useState(false);

  useEffect(() => {
    if (!lost) return;
    const show = () => {
      // Under the cover, nobody could end a voice message, and it would take along all that is said meanwhile.
      if (!isTalking && ownRecordings.size > 0) timer = setTimeout(show, SHOW_AFTER_MS);
      else setVisible(true);
    };
    let timer = setTimeout(show, SHOW_AFTER_MS);
    // Whoever looks at the keys types on under the cover, and would send the message without those words.
    const waitForPause = ({ target }: KeyboardEvent) => {
      if (isTalking || !isTextField(target as Element)) return;
      clearTimeout(timer);
      timer = setTimeout(show, SHOW_AFTER_MS);
    };
    document.addEventListener('keydown', waitForPause, true);
    return () => {
      document.removeEventListener('keydown', waitForPause, true);
      clearTimeout(timer);
      setVisible(false);
    };
  }, [lost, isTalking]);

  if (!lost || !visible) return null;
  if (isTalking) {
    return (
      <p className={styles.banner} role="status">
        <i aria-hidden="true" />
        Reconnecting to Velmora…{' '}
        {(inCall && callIsCutOff) || (inVoice && voiceIsCutOff)
          ? 'the others can’t hear you'
          : 'your call continues'}
      </p>
    );
  }
  return (
    <div
      ref={coverWindow}
      className={cx(styles.cover, appState.state)}
      role="alertdialog"
      aria-modal="true"
      aria-labelledby="reconnecting"
      tabIndex={-1}
    >
      <LogoStage size={60} />
      <h2 id="reconnecting">Reconnecting…</h2>
      <p>Waiting for your connection to come back.</p>
      <Button className="sudden" onClick={restartUnlessUnsaved}>
        Restart app
      </Button>
    </div>
  );
}

/**
 * Puts everything but the title bar out of reach, and gives the keyboard back afterwards. The layer itself takes the
 * focus, not its button: that would get the Enter of a half-typed message.
 */
function coverWindow(layer: HTMLDivElement) {
  const focused = document.activeElement;
  const field = focused instanceof HTMLInputElement ? focused : null;
  const selection = [field?.selectionStart ?? null, field?.selectionEnd ?? null] as const;
  const covered = document.querySelectorAll<HTMLElement>('.app-root > :not(.titlebar), body > :not(#root)');
  const madeInert = [...covered].filter((element) => element !== layer && !element.inert);
  for (const element of madeInert) element.inert = true;
  layer.focus();
  const settle = settleGone(layer.querySelector('button'));
  // The windows below listen to the whole page, and Escape would close them with all that is typed there.
  setCovered(true);
  return () => {
    // While "Restart app" still has the keyboard: its Enter would send what is half-written below.
    settle?.();
    setCovered(false);
    for (const element of madeInert) element.inert = false;
    if (focused instanceof HTMLElement) focused.focus({ preventScroll: true });
    // A dialog that loses the focus selects all that is in its field, and the next letter would replace it.
    if (selection[0] !== null) field?.setSelectionRange(...selection);
  };
}
