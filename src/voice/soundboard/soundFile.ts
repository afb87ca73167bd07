/** What people are told. */
export const MAX_SOUND_SECONDS = 5;
/** Encoders round a clip's length up, so one cut to the limit is a little longer. */
const ACCEPTED_SECONDS = 5.5;

export const MAX_SOUND_NAME_LENGTH = 64;

/** Why a clip of that length cannot be taken, or nothing. */
export function soundLengthError(seconds: number): string | undefined {
  if (seconds <= ACCEPTED_SECONDS) return undefined;
  if (!Number.isFinite(seconds)) return 'This file cannot be played here. Choose another clip.';
  return `Clip is ${seconds.toFixed(1)}s — the max is ${MAX_SOUND_SECONDS}s.`;
}

export const soundNameFrom = (fileName: string) =>
  fileName.replace(/\.[^.]*$/, '').slice(0, MAX_SOUND_NAME_LENGTH);

/** In seconds; endless when the file does not tell. */
export function measureAudioDuration(file: File): Promise<number> {
  const url = URL.createObjectURL(file);
  const player = new Audio();
  player.preload = 'metadata';
  return new Promise<number>((resolve) => {
    player.onloadedmetadata = () => resolve(player.duration);
    player.onerror = () => resolve(Number.POSITIVE_INFINITY);
    player.src = url;
  }).finally(() => URL.revokeObjectURL(url));
}
