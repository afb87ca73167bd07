/*
 * Asks before deleting a server and closes the settings once it is gone. The first button only
 * brings up the question; confirming it starts the removal, while a subscription to the servers
 * store watches for the server to leave the list. When the removal fails, the question stays with
 * the reason, and it can be tried again or cancelled.
 */
import { useState } from 'react';
import { useServersStore } from '@/core/servers/serversStore';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { ServerSettingsProps } from './serverPages';
import { useFocusBack } from './useFocusBack';

export function DeletePage({ server, onClose }: ServerSettingsProps) {
  const [asking, setAsking] = useState(false);
  const askButton = useFocusBack(asking);
  const { busy, error, run } = useAction();

  const remove = () =>
    run(
      async (isOpen) => {
        // The window would go on to the next server. On a slow line, its owner may have opened that one's by then.
        const stop = useServersStore.subscribe(({ servers }) => {
          // Closing hangs on the server having left the list, so other changes to the store do
          // nothing here, nor does a page that is no longer open.
          if (isOpen() && !servers.some(({ id }) => id === server.id)) onClose();
        });
        // Ends the subscription whether the removal succeeds or fails; otherwise each failed try
        // would leave one more behind.
        await useServersStore.getState().remove(server.id).finally(stop);
      },
      'Could not delete the server.',
      `“${server.name}” was not deleted`,
    );

  return (
    <SettingsCard title="Danger zone">
      {asking ? (
        <div className="stack">
          <p>Delete “{server.name}” and all its channels & messages? This cannot be undone.</p>
          {error && <ErrorNote>{error}</ErrorNote>}
          <div className="wrap">
            <Button autoFocus disabled={busy} onClick={() => setAsking(false)}>
              Cancel
            </Button>
            <Button variant="danger" busy={busy} onClick={() => void remove()}>
              Delete server
            </Button>
          </div>
        </div>
      ) : (
        <Button ref={askButton} variant="danger" onClick={() => setAsking(true)}>
          Delete server
        </Button>
      )}
    </SettingsCard>
  );
}
