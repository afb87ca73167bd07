const STREAM_SUFFIX = ':stream';
const MAX_VOLUME = 2;

/** The settings' key for the sound of a person's screen; their voice goes by the user id alone. */
export const streamVolumeKey = (userId: string) => userId + STREAM_SUFFIX;

/** Whose sound a key of either kind is about. */
export function volumeKeyUser(key: string): string {
  return key.endsWith(STREAM_SUFFIX) ? key.slice(0, -STREAM_SUFFIX.length) : key;
}

/** The gain for a stored volume: cubic up to 1, as ears judge loudness, and straight where it amplifies. */
export function volumeCurve(stored = 1): number {
  const volume = Math.max(0, Math.min(MAX_VOLUME, stored));
  return volume <= 1 ? volume ** 3 : volume;
}
