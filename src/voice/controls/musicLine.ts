import type { MusicState } from '@/core/wire/voice';
import { formatDuration } from './formatDuration';

/** What a music bot is doing, in one line: "Playing · 3:42 · Noa · +2 queued". */
export function musicLine({ current, queue, paused }: MusicState): string {
  return [
    paused ? 'Paused' : 'Playing',
    formatDuration(current?.durationSeconds),
    current?.requestedByName,
    queue.length > 0 && `+${queue.length} queued`,
  ]
    .filter(Boolean)
    .join(' · ');
}
