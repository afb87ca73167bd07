import { useState } from 'react';
import { failureText } from '@/core/api/failureText';
import { useServersStore } from '@/core/servers/serversStore';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { ServerPageProps } from './serverPages';
import { useFocusBack } from './useFocusBack';

export function DeletePage({ server, onClose }: ServerPageProps) {
  const [asking, setAsking] = useState(false);
  const askButton = useFocusBack(asking);
  const [deleting, setDeleting] = useState(false);
  const [error, setError] = useState<string | null>(null);

  async function remove() {
    setDeleting(true);
    setError(null);
    try {
      await useServersStore.getState().remove(server.id);
      onClose();
    } catch (reason) {
      setError(failureText(reason, 'Could not delete the server.'));
      setDeleting(false);
    }
  }

  return (
    <SettingsCard title="Danger zone">
      {asking ? (
        <div className="stack">
          <p>Delete “{server.name}” and all its channels & messages? This cannot be undone.</p>
          {error && <ErrorNote>{error}</ErrorNote>}
          <div className="wrap">
            <Button autoFocus disabled={deleting} onClick={() => setAsking(false)}>
              Cancel
            </Button>
            <Button variant="danger" busy={deleting} onClick={() => void remove()}>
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
