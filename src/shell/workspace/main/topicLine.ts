/*
 * Puts together the line beside a channel's name, dropping parts that are null, undefined or empty
 * along with their separator.
 */
import type { TableMeta } from '@/chat/tableMetaStore';

const joined = (...parts: (string | null | undefined)[]) => parts.filter(Boolean).join(' · ');

export function voiceLine(here: number, eventName: string | undefined, topic: string | null): string {
  return joined('Voice', `${here} here`, eventName && `event: ${eventName}`, topic);
}

/**
 * A table with 1 entry and no topic gives "Table channel · 1 entry", and a count of 0 reads "0
 * entries".
 */
export function tableLine({ kind, count }: TableMeta, topic: string | null): string {
  const what = kind === 'Watchlist' ? 'Watchlist' : 'Table';
  return joined(`${what} channel`, `${count} ${count === 1 ? 'entry' : 'entries'}`, topic);
}
