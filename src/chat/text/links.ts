const LINK_PATTERN = /https?:\/\/[^\s<]+/gi;

const ALWAYS_TRAILING = '.,!?;:]}>"\'';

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

/** The first distinct links of a text, in order of appearance. */
export function extractUrls(text: string, max = 4): string[] {
  const urls: string[] = [];
  for (const [candidate] of text.matchAll(LINK_PATTERN)) {
    if (urls.length >= max) break;
    const { url } = trimUrlTrailing(candidate);
    if (url && !urls.includes(url)) urls.push(url);
  }
  return urls;
}
