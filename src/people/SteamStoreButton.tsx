import { Store } from 'lucide-react';
import { openSteamStore } from '@/core/activity/gamePings';
import { Button } from '@/core/ui/Button';
import { useGameArt } from './gameArt';

/** Leads to the game in the store; nothing for games that it does not have. */
export function SteamStoreButton({ game, compact }: { game: string; compact?: boolean }) {
  const { appId } = useGameArt(game);
  if (!appId) return null;
  const label = `Open ${game} on Steam`;
  return (
    <Button size="s" title={label} aria-label={label} onClick={() => openSteamStore(appId)}>
      <Store className="s" aria-hidden />
      {compact ? 'Steam' : 'View on Steam'}
    </Button>
  );
}
