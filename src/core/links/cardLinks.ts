import { parseRoomLink } from './roomLink';
import { parseWatchLink } from './watchLink';

/** Names the card of a link into this program, which says more than the address. Null for links without such a card. */
export function cardName(url: string): string | null {
  if (parseRoomLink(url)) return 'Room invitation';
  const target = parseWatchLink(url);
  return target && (target.type === 'list' ? 'Shared collection' : 'Watch recommendation');
}

/** A text without the addresses whose cards stand below it. Within a sentence they stay, which would break without. */
export function withoutCardAddresses(text: string, urls: readonly string[]): string {
  const carded = urls.filter(cardName);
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
