import { RINGTONE_MAX_BYTES } from '@/core/settings/ringtoneStore';

const BYTES_PER_MB = 1_048_576;
/** People are told 5 s: a clip cut to five seconds often comes out a little longer. */
const MAX_SECONDS = 5.5;
const MAX_NAME_LENGTH = 64;

export function ringtoneSizeError(bytes: number): string | null {
  if (bytes <= RINGTONE_MAX_BYTES) return null;
  const max = Math.round(RINGTONE_MAX_BYTES / BYTES_PER_MB);
  return `File is ${(bytes / BYTES_PER_MB).toFixed(1)} MB — the max is ${max} MB.`;
}

/** A file that is no audio has no length. */
export function ringtoneLengthError(seconds: number | null): string | null {
  if (seconds === null) return 'That file does not look like audio.';
  return seconds > MAX_SECONDS ? `Clip is ${seconds.toFixed(1)}s — the max is 5s.` : null;
}

export function ringtoneName(fileName: string): string {
  return fileName.replace(/\.[^.]*$/, '').slice(0, MAX_NAME_LENGTH) || 'Custom ringtone';
}

/** How long an audio file plays; null when it cannot be played. */
export function audioDuration(file: File): Promise<number | null> {
  const url = URL.createObjectURL(file);
  return new Promise<number | null>((resolve) => {
    const audio = new Audio();
    audio.preload = 'metadata';
    audio.onloadedmetadata = () => resolve(Number.isFinite(audio.duration) ? audio.duration : null);
    audio.onerror = () => resolve(null);
    audio.src = url;
  }).finally(() => URL.revokeObjectURL(url));
}

export function readFileAsDataUrl(file: File): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}
