/*
 * Shows a pill while the desktop shell downloads an update, and a button to install it once it is
 * ready. The first status query and the shell's later events feed the same state. A click lets
 * open windows and the Den give their consent first; only then does `step` lead to the check for
 * other unsaved work, and from there to the install or to a last question.
 */
import { Download } from 'lucide-react';
import { useEffect, useState } from 'react';
import { type DesktopUpdateStatus, desktopBridge } from '@/core/api/desktopBridge';
import { DiscardQuestion } from '@/core/ui/Dialog';
import { leaveWindows } from '@/core/ui/leaveWindows';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import { requestLeave } from '@/den/leaveRequest';
import styles from './UpdatePill.module.css';

/** How far the desktop shell's next version has come. */
export function UpdatePill() {
  const updates = desktopBridge()?.updates;
  const [readyVersion, setReadyVersion] = useState<string>();
  const [downloading, setDownloading] = useState(false);
  const [installing, setInstalling] = useState(false);
  const [retryMessage, setRetryMessage] = useState<string>();
  // Undefined at rest, `leave` once windows and the Den have let go, `ask` while the last question
  // is open.
  const [step, setStep] = useState<'leave' | 'ask'>();

  useEffect(() => {
    if (!updates) return;
    function onStatus({ state, message }: DesktopUpdateStatus) {
      // Without a message this clears the text of an earlier failure.
      if (state === 'downloaded') setRetryMessage(message);
      // The shell tells a failed install this way: the button has to work again.
      if (state === 'error' || message) setInstalling(false);
    }
    // Catches up on what happened before mounting, which the events below would not repeat. A
    // failed query leaves the pill to those events.
    updates.status?.().then(
      (status) => {
        if (status?.state === 'downloaded') {
          setReadyVersion(status.version);
          setRetryMessage(status.message);
        }
        if (status?.state === 'downloading') setDownloading(true);
      },
      () => {},
    );
    // A bridge may lack some of these methods, so an entry can be undefined; the cleanup skips it.
    const stops = [
      updates.onAvailable?.(() => setDownloading(true)),
      updates.onDownloaded?.((version) => {
        setDownloading(false);
        setReadyVersion(version);
      }),
      updates.onStatus?.(onStatus),
    ];
    return () => {
      for (const stop of stops) stop?.();
    };
  }, [updates]);

  // After a call that succeeds, `installing` stays set and the button stays locked until the shell
  // reports an error or a message.
  async function install() {
    setStep(undefined);
    setInstalling(true);
    try {
      await updates?.install?.();
    } catch {
      setInstalling(false);
    }
  }

  // Windows and the Den's editor have asked in their own places, and are gone only now.
  useEffect(() => {
    // `install` and staying both set `step` back to undefined, so that a later click changes it to
    // `leave` again and this effect runs anew.
    if (step !== 'leave') return;
    if (holdsUnsavedWork()) setStep('ask');
    else void install();
  }, [step]);

  // Comes before the download check: a version that is ready stays on offer while another one
  // loads.
  if (readyVersion) {
    return (
      <div className={styles.pill} role="status" title={retryMessage || `Velmora ${readyVersion} is ready`}>
        <Download className="s" aria-hidden />
        {retryMessage ? 'Update needs a retry' : `${readyVersion} ready`}
        <button
          type="button"
          disabled={installing}
          onClick={() => leaveWindows(() => requestLeave(() => setStep('leave'), true))}
        >
          {installing ? 'Restarting…' : 'Update'}
        </button>
        {step === 'ask' && <DiscardQuestion onStay={() => setStep(undefined)} onDiscard={install} />}
      </div>
    );
  }
  if (!downloading) return null;
  return (
    <div className={styles.pill} role="status">
      Downloading update…
    </div>
  );
}
