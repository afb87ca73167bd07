/*
 * Renders a single card whose button calls the onInvite callback from the props; no invite code is
 * made or held here.
 */
import { Button } from '@/core/ui/Button';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { ServerSettingsProps } from './serverPages';

export function InvitesPage({ onInvite }: ServerSettingsProps) {
  return (
    <SettingsCard title="Invites" hint="Generate a code so others can join this server.">
      <Button variant="primary" onClick={onInvite}>
        Create invite code
      </Button>
    </SettingsCard>
  );
}
