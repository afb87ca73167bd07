import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { ServerSettingsProps } from './serverPages';

const FAILED = 'Could not create an invite code. Please try again.';

export function InvitesPage({ onInvite }: ServerSettingsProps) {
  const { busy, error, run, retry } = useAction();

  return (
    <SettingsCard title="Invites" hint="Generate a code so others can join this server.">
      <div className="stack">
        {error && <ErrorNote onRetry={retry}>{error}</ErrorNote>}
        <div>
          <Button variant="primary" busy={busy} onClick={() => void run(onInvite, FAILED)}>
            Create invite code
          </Button>
        </div>
      </div>
    </SettingsCard>
  );
}
