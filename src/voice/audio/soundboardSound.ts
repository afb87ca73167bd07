import { useSettingsStore } from '@/core/settings/settingsStore';
import { loadPlayer } from '@/core/sounds/playSound';
import { mediaUrl } from '@/core/ui/mediaUrl';

/** Plays one clip of the soundboard; several may overlap. */
export async function playSoundboardSound(url: string): Promise<void> {
  const { soundboardVolume = 1 } = useSettingsStore.getState();
  const player = new Audio();
  player.onended = () => player.removeAttribute('src');
  try {
    await loadPlayer(player, mediaUrl(url), Math.max(0, Math.min(1, soundboardVolume)));
    await player.play();
  } catch {
    // Deleted meanwhile, or not playable here.
  }
}
