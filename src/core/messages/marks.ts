import { cardName, withoutCardAddresses } from '../links/cardLinks';

/** What stands between marks of formatting, as its first group. */
export const MARKS = {
  code: /`([^`\n]+)`/g,
  spoiler: /\|\|(.+?)\|\|/gs,
  strike: /~~(.+?)~~/gs,
  bold: /\*\*(.+?)\*\*/gs,
  underline: /__(.+?)__/gs,
  italic: /\*([^\s*].*?)\*/gs,
  // Letters and digits around the underscores mean a name like snake_case_name.
  italicLine: /(?<![A-Za-z0-9])_([^\s_].*?)_(?![A-Za-z0-9])/gs,
};

const COVER = '▇▇▇▇';
/** Also one whose end was cut off with the rest of a long message. */
const SPOILER = /\|\|.+?(\|\||…$)/gs;

/** The words of a message where there is no room for formatting or cards. What a spoiler hides stays hidden. */
export function plainWords(text: string): string {
  const { code, spoiler: _, ...marks } = MARKS;
  // First, because an address takes the marks that touch it away with it.
  const covered = text.replace(SPOILER, COVER);
  const addresses = covered.split(/\s+/);
  const words = withoutCardAddresses(covered, addresses);
  if (!words) return addresses.map(cardName).find(Boolean) ?? '';
  return (
    words
      .split(code)
      // Every second piece was code, which is shown as typed.
      .map((piece, index) =>
        index % 2 ? piece : Object.values(marks).reduce((rest, mark) => rest.replace(mark, '$1'), piece),
      )
      .join('')
      .replace(/^> /gm, '')
  );
}
