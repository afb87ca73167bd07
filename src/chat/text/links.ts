import { MARKS } from '@/core/messages/marks';

/** Its first group is the address, which ends where a spoiler or code does. */
export const ADDRESS = /(https?:\/\/(?:(?!\|\|)[^\s<`])+)/g;
/** The same without what marks or sentences may have added to its end. */
const BARE_ADDRESS = /https?:\/\/(?:(?!\|\|)[^\s<`])*[A-Za-z0-9]/g;

/** As long as the text, with letters in place of addresses: what looks like marks in there is none. */
export const coverAddresses = (text: string) =>
  text.replace(BARE_ADDRESS, (address) => 'x'.repeat(address.length));

/** Whichever begins first holds the other. */
const CODE_OR_SPOILER = new RegExp(`${MARKS.code.source}|${MARKS.spoiler.source}`, 'gs');

const ALWAYS_TRAILING = '.,!?;:]}>"\'*~';

/**
 * Splits the punctuation of the sentence off the end of a link. A closing parenthesis stays when the
 * link has an opening one, as addresses of encyclopedia articles do.
 */
export function trimUrlTrailing(candidate: string): { url: string; trailing: string } {
  const dropped = candidate.includes('(') ? ALWAYS_TRAILING : `${ALWAYS_TRAILING})`;
  let end = candidate.length;
  while (end > 0 && dropped.includes(candidate.charAt(end - 1))) end--;
  return { url: candidate.slice(0, end), trailing: candidate.slice(end) };
}

/** The first distinct links of a text, in order of appearance, without those in code or under a spoiler. */
export function extractUrls(text: string, max = 4): string[] {
  const open = text.replace(CODE_OR_SPOILER, ' ');
  const urls: string[] = [];
  for (const [candidate] of open.matchAll(new RegExp(ADDRESS, 'gi'))) {
    if (urls.length >= max) break;
    const { url } = trimUrlTrailing(candidate);
    if (url && !urls.includes(url)) urls.push(url);
  }
  return urls;
}
