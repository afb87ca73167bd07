/*
 * Turns push notifications on or off for this device and sends a test. The status from
 * `webPushStatus` decides what is shown: the hint, and which buttons there are. Each button goes
 * through `run`, which does its task and then reads the status again, so the card follows what is
 * reported and not what was asked for.
 */
import { useCallback, useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { disableWebPush, enableWebPush, type WebPushStatus, webPushStatus } from '@/core/push/webPush';
import { Button } from '@/core/ui/Button';
import { useAction } from '@/core/ui/hooks/useAction';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { StatusLine } from '../controls/StatusLine';

const TITLE = 'Phone & browser notifications';
/**
 * A status with no entry here, such as 'unavailable', hides the whole card, so a new status needs
 * a hint to be seen.
 */
const PUSH_STATUS_HINTS: Partial<Record<WebPushStatus, string>> = {
  'needs-install':
    'On iPhone, first tap Share → Add to Home Screen, then open Velmora from the Home Screen and come back here.',
  denied:
    'Notifications are blocked. Allow them for Velmora in your device or browser settings, then reload.',
  off: 'Get messages, mentions and call alerts even when Velmora is closed.',
  on: 'This device will receive notifications while Velmora is closed.',
};

async function sendTest(): Promise<string> {
  const { error, sent, subscriptions } = await api.sendPushTest();
  return (
    error ||
    `Sent to ${sent} of ${subscriptions} device(s). If nothing appears, check your system notification settings (Focus assist / Do Not Disturb).`
  );
}

/** Notifications while the page is closed; absent where the browser or the server has none. */
export function WebPushRow() {
  const [status, setStatus] = useState<WebPushStatus>();
  const action = useAction();
  const [message, setMessage] = useState('');

  // A failed read counts as 'unavailable'. The empty dependency list keeps the function the same,
  // so the effect does not read again after every render.
  const readStatus = useCallback(() => webPushStatus().then(setStatus, () => setStatus('unavailable')), []);
  useEffect(() => {
    void readStatus();
  }, [readStatus]);

  function run(task: () => Promise<unknown>, failure: string) {
    // Drops the last test's result, so that it does not stand beside a later outcome.
    setMessage('');
    return action.run(
      async () => {
        await task();
        // Skipped when the task rejects: the card then keeps its status and its buttons.
        await readStatus();
      },
      () => failure,
      TITLE,
    );
  }

  const hint = status && PUSH_STATUS_HINTS[status];
  // Also true until the first status arrives.
  if (!hint) return null;
  return (
    <SettingsCard title={TITLE} hint={hint}>
      <div className="wrap">
        {status === 'off' && (
          <Button
            variant="primary"
            disabled={action.busy}
            onClick={() => run(enableWebPush, 'Could not turn notifications on. Try again.')}
          >
            Enable notifications
          </Button>
        )}
        {status === 'on' && (
          <>
            <Button
              disabled={action.busy}
              onClick={() => run(async () => setMessage(await sendTest()), 'Could not send the test.')}
            >
              Send test
            </Button>
            <Button
              variant="quiet"
              disabled={action.busy}
              onClick={() => run(disableWebPush, 'Could not turn notifications off.')}
            >
              Turn off
            </Button>
          </>
        )}
      </div>
      {message && <StatusLine>{message}</StatusLine>}
      {action.error && <StatusLine failed>{action.error}</StatusLine>}
    </SettingsCard>
  );
}
