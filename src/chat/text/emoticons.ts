/** Matching is case-sensitive, so both cases are listed where both count. */
const EMOTICONS: readonly (readonly [text: string, emoji: string])[] = [
  ['<3', '❤️'],
  ['</3', '💔'],
  [':D', '😃'],
  [':-D', '😃'],
  [":')", '🥲'],
  [":'(", '😢'],
  [':)', '🙂'],
  [':-)', '🙂'],
  [':(', '🙁'],
  [':-(', '🙁'],
  [';)', '😉'],
  [';-)', '😉'],
  [':P', '😛'],
  [':-P', '😛'],
  [':p', '😛'],
  [':o', '😮'],
  [':O', '😮'],
  ['xD', '😆'],
  ['XD', '😆'],
  [':|', '😐'],
];

const emojiOf = new Map(EMOTICONS);

/**
 * The whitespace before an emoticon belongs to the match and the one after it does not, so that
 * emoticons separated by a single space are all found.
 */
const EMOTICON_PATTERN = new RegExp(
  `(^|\\s)(${EMOTICONS.map(([text]) => text)
    .sort((a, b) => b.length - a.length)
    .map((text) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'))
    .join('|')})(?=\\s|$)`,
  'g',
);

export function replaceEmoticons(text: string): string {
  return text.replace(
    EMOTICON_PATTERN,
    (_match, before: string, emoticon: string) => before + emojiOf.get(emoticon),
  );
}

/** Replaces emoticons while someone types: only the text before the caret counts as finished. */
export function applyEmoticonsAtCaret(value: string, caret: number): { value: string; caret: number } {
  const before = value.slice(0, caret);
  const replaced = replaceEmoticons(before);
  if (replaced === before) return { value, caret };
  return { value: replaced + value.slice(caret), caret: replaced.length };
}
