import { useState } from 'react';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { ServerPageProps } from './serverPages';

export function InvitesPage({ onInvite }: ServerPageProps) {
  const [state, setState] = useState<'ready' | 'busy' | 'failed'>('ready');

  async function invite() {
    setState('busy');
    setState((await onInvite()) ? 'ready' : 'failed');
  }

  return (
    <SettingsCard title="Invites" hint="Generate a code so others can join this server.">
      <div className="stack">
        {state === 'failed' && <ErrorNote>Could not create an invite code. Please try again.</ErrorNote>}
        <div>
          <Button variant="primary" busy={state === 'busy'} onClick={() => void invite()}>
            Create invite code
          </Button>
        </div>
      </div>
    </SettingsCard>
  );
}
