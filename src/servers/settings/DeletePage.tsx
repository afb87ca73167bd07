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
    run(async (isOpen) => {
      await useServersStore.getState().remove(server.id);
      // By then, the settings of another server may be open.
      if (isOpen()) onClose();
    }, 'Could not delete the server.');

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
