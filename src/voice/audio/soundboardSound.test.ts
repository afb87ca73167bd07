/*
 * Checks that a clip silenced while it loads never starts, and that one already playing is paused.
 */
import { expect, it, vi } from 'vitest';
import { playSoundboardSound, silenceSoundboard } from './soundboardSound';

it('plays no clip to whoever has left or deafened themselves while it was loading', async () => {
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue();
  const playing = playSoundboardSound('/horn.mp3', 'ben');
  silenceSoundboard();
  await playing;
  expect(play).not.toHaveBeenCalled();

  await playSoundboardSound('/horn.mp3', 'ben');
  expect(play).toHaveBeenCalledOnce();
  // The first silencing has already called `pause`, so the count starts anew for the clip that
  // really plays.
  pause.mockClear();
  silenceSoundboard();
  expect(pause).toHaveBeenCalledOnce();
});
