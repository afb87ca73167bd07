import { parseRoomLink } from '@/core/rooms/roomLink';
import { parseWatchLink } from '@/media/watchTarget';

/** Links into this program always have a card, which says more than the address. */
const hasOwnCard = (url: string): boolean => !!parseRoomLink(url) || !!parseWatchLink(url);

/** A text without the addresses whose cards stand below it. Within a sentence they stay, which would break without. */
export function withoutCardAddresses(text: string, urls: readonly string[]): string {
  const carded = urls.filter(hasOwnCard);
  if (carded.length === 0) return text;
  return text
    .split('\n')
    .flatMap((line) => {
      if (line.startsWith('>')) return line;
      const rest = line.replace(/^\s*\S+|\S+\s*$/g, (word) => (carded.includes(word.trim()) ? '' : word));
      return rest === line ? line : rest.trim() || [];
    })
    .join('\n');
}
