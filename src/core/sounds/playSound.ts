import { useSettingsStore } from '@/core/settings/settingsStore';
import { playOnChosenOutput } from './chosenOutput';
import { renderTonesWav, type Tone } from './renderTones';

const DEFAULT_VOLUME = 0.8;
/** As many sounds may overlap; one more cuts off the oldest. */
const POOL_SIZE = 4;

export function logSound(text: string): void {
  console.info(`[sound] ${text}`);
}

export function errorForLog(error: unknown): string {
  return error instanceof Error ? `${error.name} ${error.message}` : String(error);
}

export function soundsOn(): boolean {
  return useSettingsStore.getState().sounds;
}

export function soundVolume(): number {
  return Math.max(0, Math.min(1, useSettingsStore.getState().soundVolume ?? DEFAULT_VOLUME));
}

/** Gets a player ready to sound from the start, on the chosen output device. */
export async function loadPlayer(player: HTMLAudioElement, url: string, volume: number): Promise<void> {
  player.src = url;
  player.volume = volume;
  player.currentTime = 0;
  await playOnChosenOutput(player);
}

/** The one that was taken first comes first. */
const pool: HTMLAudioElement[] = [];

function takePlayer(): HTMLAudioElement {
  const player = (pool[POOL_SIZE - 1] && pool.shift()) ?? new Audio();
  pool.push(player);
  return player;
}

export async function playTones(recipe: readonly Tone[]): Promise<void> {
  if (!soundsOn()) return logSound('skipped: sounds disabled');
  const volume = soundVolume();

  let url: string | null;
  try {
    url = await renderTonesWav(recipe);
  } catch (error) {
    return logSound(`renderWav threw: ${errorForLog(error)}`);
  }
  if (!url) return logSound('skipped: renderWav returned null');

  const player = takePlayer();
  try {
    await loadPlayer(player, url, volume);
    await player.play();
  } catch (error) {
    logSound(`play() FAILED: ${errorForLog(error)}`);
  }
}

let urlPlayer: HTMLAudioElement | undefined;

/** Plays any audio once, such as the custom ringtone; a new call replaces what still plays. */
export async function playSoundUrl(url: string): Promise<void> {
  if (!soundsOn()) return;
  urlPlayer ??= new Audio();
  try {
    await loadPlayer(urlPlayer, url, soundVolume());
    await urlPlayer.play();
  } catch {
    // Not playable here, or the browser waits for a first click.
  }
}
