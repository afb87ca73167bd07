import { Store } from 'lucide-react';
import { steamAppIdFor } from '@/core/activity/gameArt';
import { openSteamStore } from '@/core/activity/gamePings';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import { useGameArt } from './useGameArt';

interface SteamStoreButtonProps {
  game: string;
  /** For rows whose words need the room. */
  iconOnly?: boolean;
  compact?: boolean;
  className?: string;
}

/** Leads to the game in the store; nothing for games that it does not have. */
export function SteamStoreButton({ game, iconOnly, compact, className }: SteamStoreButtonProps) {
  useGameArt(game);
  const appId = steamAppIdFor(game);
  if (!appId) return null;
  const label = `Open ${game} on Steam`;
  const open = () => openSteamStore(appId);
  if (iconOnly) {
    return <IconButton size="s" className={className} label={label} icon={<Store />} onClick={open} />;
  }
  return (
    <Button size="s" className={className} title={label} aria-label={label} onClick={open}>
      <Store size={compact ? 15 : 17} aria-hidden />
      {compact ? 'Steam' : 'View on Steam'}
    </Button>
  );
}
