/** How well a text matches what was typed: 0 (best) to 3, or null. */
export function quickSwitchScore(text: string, query: string): number | null {
  const wanted = query.trim().toLowerCase();
  const given = text.toLowerCase();
  const at = given.indexOf(wanted);
  if (at === 0) return 0;
  if (at > 0) return /[\s\-_#]/.test(given.charAt(at - 1)) ? 1 : 2;
  return hasInOrder(given, wanted) ? 3 : null;
}

/** The letters occur in this order, with others between them. */
function hasInOrder(text: string, letters: string): boolean {
  let found = 0;
  for (const letter of text) {
    if (letters.startsWith(letter, found)) found += letter.length;
  }
  return found === letters.length;
}
