import { replaceEmoticons } from './emoticons';

export interface EmojiOnlyInfo {
  /** Whether the message is shown large. */
  jumbo: boolean;
  count: number;
  size: 'lg' | 'md' | 'sm';
}

const UNIT = String.raw`(?:\p{Extended_Pictographic}\uFE0F?\p{Emoji_Modifier}?|\p{Regional_Indicator}{2})`;
/** One emoji as people count them: families joined by U+200D, skin tones and flags are each one. */
const EMOJI_SEQUENCE = new RegExp(`${UNIT}(?:\\u200D${UNIT})*`, 'gu');

const MAX_JUMBO = 30;
const NOT_JUMBO: EmojiOnlyInfo = { jumbo: false, count: 0, size: 'lg' };

export function emojiOnlyInfo(text: string): EmojiOnlyInfo {
  const shown = replaceEmoticons(text).trim();
  if (!shown || shown.replace(EMOJI_SEQUENCE, '').trim()) return NOT_JUMBO;
  const count = shown.match(EMOJI_SEQUENCE)?.length ?? 0;
  if (count > MAX_JUMBO) return NOT_JUMBO;
  return { jumbo: true, count, size: count <= 3 ? 'lg' : count <= 8 ? 'md' : 'sm' };
}
