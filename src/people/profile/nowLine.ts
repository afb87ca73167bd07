/*
 * Lists the kinds of things a person can be busy with and turns one of them, with its text, into a
 * line to show.
 */
import type { ProfileExtras } from '@/core/wire/social';

export type NowType = NonNullable<ProfileExtras['nowType']>;

/**
 * The first entry also serves when the type is null or unknown: null with "Dune" gives "📖 Reading
 * Dune".
 */
export const NOW_TYPES: readonly { key: NowType; icon: string; verb: string; placeholder: string }[] = [
  { key: 'reading', icon: '📖', verb: 'Reading', placeholder: 'e.g. The Hobbit' },
  { key: 'playing', icon: '🎮', verb: 'Playing', placeholder: 'e.g. Stardew Valley' },
  { key: 'watching', icon: '🎬', verb: 'Watching', placeholder: 'e.g. Spirited Away' },
  { key: 'listening', icon: '🎧', verb: 'Listening to', placeholder: 'e.g. Lo-fi beats' },
];

/** What a person is up to right now, in words; nothing without a text. */
export function formatNowLine(type: NowType | null, text: string | null): string | null {
  if (!text) return null;
  const entry = NOW_TYPES.find(({ key }) => key === type) ?? NOW_TYPES[0];
  return `${entry?.icon} ${entry?.verb} ${text}`;
}
