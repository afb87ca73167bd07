import { errorForLog, loadPlayer, logSound, soundsOn, soundVolume } from './playSound';
import { renderTonesWav, tone } from './renderTones';

const RING_EVERY_MS = 2600;
const RING = [tone(587.33, 0, 0.35, 0.3), tone(440, 0.42, 0.4, 0.3)];

/** Rings until the returned function is called. */
export function startRinging(): () => void {
  // Whoever has sounds off when a call comes in is not startled by a ring halfway through it.
  if (!soundsOn()) return () => undefined;

  let stopped = false;
  let newestRing = 0;
  let player: HTMLAudioElement | undefined;

  async function ring(): Promise<void> {
    if (!soundsOn()) return;
    newestRing += 1;
    const thisRing = newestRing;
    const isOver = () => stopped || thisRing !== newestRing;
    try {
      const url = await renderTonesWav(RING);
      if (!url || isOver()) return;
      player ??= new Audio();
      await loadPlayer(player, url, soundVolume());
      if (!isOver()) await player.play();
    } catch (error) {
      // Stopping a player that is about to start makes it report an interruption.
      if (!stopped) logSound(`ring FAILED: ${errorForLog(error)}`);
    }
  }

  void ring();
  const timer = setInterval(() => void ring(), RING_EVERY_MS);

  return () => {
    stopped = true;
    clearInterval(timer);
    player?.pause();
  };
}
