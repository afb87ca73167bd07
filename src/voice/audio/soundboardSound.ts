import { useSettingsStore } from '@/core/settings/settingsStore';
import { loadPlayer } from '@/core/sounds/playSound';
import { mediaUrl } from '@/core/ui/mediaUrl';

const players = new Set<HTMLAudioElement>();

/** Plays one clip of the soundboard; several may overlap. */
export async function playSoundboardSound(url: string): Promise<void> {
  const { soundboardVolume = 1 } = useSettingsStore.getState();
  const player = new Audio();
  players.add(player);
  player.onended = () => {
    players.delete(player);
    player.removeAttribute('src');
  };
  try {
    await loadPlayer(player, mediaUrl(url), Math.max(0, Math.min(1, soundboardVolume)));
    if (players.has(player)) await player.play();
  } catch {
    // Deleted meanwhile, or not playable here.
    players.delete(player);
  }
}

/** For whoever wants to hear no more of it, also of clips that are still loading. */
export function silenceSoundboard(): void {
  for (const player of players) player.pause();
  players.clear();
}
