/*
 * Shows the app's version and lets a desktop user check for an update and then install it.
 * Statuses arrive pushed through the bridge's subscription and as answers to the status and check
 * calls; all end in one state, which picks the button and the text. Outside the desktop app the
 * check button stays disabled.
 */
import { useEffect, useState } from 'react';
import { type DesktopUpdateStatus, desktopBridge } from '@/core/api/desktopBridge';
import { Button } from '@/core/ui/Button';
import { useLeaveDialog } from '@/core/ui/leaveDialog';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import { CURRENT_RELEASE } from '@/shell/whatsNew/currentRelease';
import { SettingRow } from '../controls/SettingRow';
import { StatusLine } from '../controls/StatusLine';
import { updateStatusText } from './updateStatusText';

export function UpdatesPage() {
  const bridge = desktopBridge();
  const updates = bridge?.updates;
  const [version, setVersion] = useState<string>(CURRENT_RELEASE);
  const [status, setStatus] = useState<DesktopUpdateStatus | null>(null);
  const [checking, setChecking] = useState(false);
  const [installing, setInstalling] = useState(false);
  const leave = useLeaveDialog();

  useEffect(() => {
    // Cleared on cleanup, so an answer that comes after unmounting, or from an earlier bridge, is
    // dropped.
    let open = true;
    const show = (next: DesktopUpdateStatus | null | undefined) => {
      if (!open || !next) return;
      setStatus(next);
      if (next.state !== 'checking') setChecking(false);
      // An install that failed frees the button again.
      if (next.state === 'error') setInstalling(false);
    };
    const ignore = () => undefined;
    // Until the shell answers, or if it has no version to give, CURRENT_RELEASE stays on show.
    bridge?.app?.version?.().then((shell) => open && shell && setVersion(shell), ignore);
    bridge?.updates?.status?.().then(show, ignore);
    const unsubscribe = bridge?.updates?.onStatus?.(show);
    return () => {
      open = false;
      unsubscribe?.();
    };
  }, [bridge]);

  async function check() {
    setChecking(true);
    setStatus({ state: 'checking' });
    try {
      const answer = (await updates?.check?.()) as DesktopUpdateStatus | null | undefined;
      // An answer without a state changes nothing here: the page goes on checking until a pushed
      // status ends it.
      if (!answer?.state) return;
      setStatus(answer);
      if (answer.state !== 'checking') setChecking(false);
    } catch {
      setStatus({ state: 'error' });
      setChecking(false);
    }
  }

  function install() {
    setInstalling(true);
    updates?.install?.();
  }

  // A running download counts as busy too, even if this page did not start it, so no second check
  // can begin meanwhile.
  const busy = checking || status?.state === 'checking' || status?.state === 'downloading';
  // With no updater, undefined is passed whatever the status holds, since null would mean an
  // updater that has not spoken yet.
  const text = updateStatusText(updates ? status : undefined);
  return (
    <SettingsCard>
      <SettingRow title="App version" hint={`Velmora v${version}`}>
        {status?.state === 'downloaded' ? (
          <Button variant="primary" disabled={installing} onClick={() => leave(install, holdsUnsavedWork())}>
            {installing ? 'Restarting…' : 'Restart & update'}
          </Button>
        ) : (
          <Button disabled={!updates || busy} onClick={check}>
            {busy ? 'Checking…' : 'Check for updates'}
          </Button>
        )}
      </SettingRow>
      <StatusLine failed={status?.state === 'error'}>{text}</StatusLine>
    </SettingsCard>
  );
}
