import { useEffect, useState } from 'react';
import { useChatStore } from '@/core/chat/chatStore';
import { Button } from '@/core/ui/Button';
import { restartApp } from '@/core/ui/restartApp';
import { useCallStore } from '@/voice/callStore';
import { useVoiceStore } from '@/voice/voiceStore';
import './ReconnectingOverlay.css';
import { LogoStage } from './start/LogoStage';

/** Most drops heal within this time and are not worth a word. */
const SHOW_AFTER_MS = 2500;

export function ReconnectingOverlay() {
  const lost = useChatStore((state) => state.ready && !state.connected);
  const inCall = useCallStore((state) => state.status === 'active');
  const inVoice = useVoiceStore((state) => !!state.channelId);
  const [visible, setVisible] = useState(false);

  useEffect(() => {
    if (!lost) return;
    const timer = setTimeout(() => setVisible(true), SHOW_AFTER_MS);
    return () => {
      clearTimeout(timer);
      setVisible(false);
    };
  }, [lost]);

  if (!lost || !visible) return null;
  if (inCall || inVoice) {
    return (
      <p className="reconnecting-banner" role="status">
        <i aria-hidden="true" />
        Reconnecting to Velmora… your call continues
      </p>
    );
  }
  return (
    <dialog
      ref={coverWindow}
      className="reconnecting"
      aria-labelledby="reconnecting"
      // Nothing behind it can be used until the connection is back.
      onKeyDown={(event) => event.key === 'Escape' && event.preventDefault()}
    >
      <div className="app-state">
        <LogoStage size={60} />
        <h2 id="reconnecting">Reconnecting…</h2>
        <p>Waiting for your connection to come back.</p>
        <Button onClick={restartApp}>Restart app</Button>
      </div>
    </dialog>
  );
}

/** Takes the keyboard along and gives it back, but not to the button: it would get the Enter of a message. */
function coverWindow(dialog: HTMLDialogElement) {
  dialog.tabIndex = -1;
  dialog.showModal();
  dialog.focus();
  return () => dialog.close();
}
