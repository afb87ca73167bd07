import { useSettingsStore } from '@/core/settings/settingsStore';
import { loadPlayer } from '@/core/sounds/playSound';
import { mediaUrl } from '@/core/ui/mediaUrl';

/** With the id of the person who plays each clip. */
const players = new Map<HTMLAudioElement, string>();

/** Plays one clip of the soundboard; several may overlap. */
export async function playSoundboardSound(url: string, userId: string): Promise<void> {
  const { soundboardVolume = 1 } = useSettingsStore.getState();
  const player = new Audio();
  players.set(player, userId);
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

/** For whoever wants to hear no more of it, or of some people; also of clips that are still loading. */
export function silenceSoundboard(userIds?: readonly string[]): void {
  for (const [player, userId] of players) {
    if (userIds?.includes(userId) === false) continue;
    player.pause();
    players.delete(player);
  }
}
