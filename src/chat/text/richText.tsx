import type { ReactNode } from 'react';
import { MARKS } from '@/core/messages/marks';
import { coverAddresses } from './links';
import styles from './richText.module.css';
import { SpoilerText } from './SpoilerText';

/** Draws a run of text that lies outside every code span: mentions, emoticons, or just the text. */
export type LeafRenderer = (text: string, key: string) => ReactNode[];

interface RichTextRule {
  /** Matches delimiters and content; the first group is the content. */
  pattern: RegExp;
  /** The content is shown as typed. */
  literal?: boolean;
  element: (key: string, content: ReactNode, written: string) => ReactNode;
}

/** When several marks start at the same place, the earlier rule wins. */
export const RICH_TEXT_RULES: readonly RichTextRule[] = [
  {
    pattern: MARKS.code,
    literal: true,
    element: (key, content) => (
      <code key={key} className={styles.code}>
        {content}
      </code>
    ),
  },
  {
    pattern: MARKS.spoiler,
    element: (key, content, written) => (
      // Other words need a cover of their own.
      <SpoilerText key={key + written} text={written}>
        {content}
      </SpoilerText>
    ),
  },
  { pattern: MARKS.strike, element: (key, content) => <s key={key}>{content}</s> },
  { pattern: MARKS.bold, element: (key, content) => <strong key={key}>{content}</strong> },
  { pattern: MARKS.underline, element: (key, content) => <u key={key}>{content}</u> },
  { pattern: MARKS.italic, element: (key, content) => <em key={key}>{content}</em> },
  { pattern: MARKS.italicLine, element: (key, content) => <em key={key}>{content}</em> },
];

function matchFrom(rule: RichTextRule, text: string, from: number): RegExpExecArray | null {
  rule.pattern.lastIndex = from;
  return rule.pattern.exec(text);
}

/**
 * Renders the marks of one block. Each rule's next match is kept until the text before it is used up,
 * so that a long text of nothing but delimiters stays quick to draw.
 */
export function renderInlineMarks(
  text: string,
  leaf: LeafRenderer,
  keyPrefix: string,
  /** The same text, in which the marks are looked for. */
  marked = coverAddresses(text),
): ReactNode[] {
  const nodes: ReactNode[] = [];
  const upcoming = RICH_TEXT_RULES.map((rule) => ({ rule, match: matchFrom(rule, marked, 0) }));
  let at = 0;
  for (let part = 0; at < text.length; part++) {
    const key = part ? `${keyPrefix}a${part}` : keyPrefix;
    let rule: RichTextRule | undefined;
    let match: RegExpExecArray | undefined;
    for (const next of upcoming) {
      if (next.match && next.match.index < at) next.match = matchFrom(next.rule, marked, at);
      if (next.match && (!match || next.match.index < match.index))
        ({ rule, match } = { ...next, match: next.match });
    }
    if (!rule || !match) {
      nodes.push(...leaf(text.slice(at), key));
      break;
    }
    if (match.index > at) nodes.push(...leaf(text.slice(at, match.index), `${key}b`));
    const [{ length }, { length: inner } = ''] = match;
    const start = match.index + (length - inner) / 2;
    const content = text.slice(start, start + inner);
    const shown = rule.literal
      ? content
      : renderInlineMarks(content, leaf, `${key}c`, marked.slice(start, start + inner));
    nodes.push(rule.element(`${key}w`, shown, content));
    at = match.index + length;
  }
  return nodes;
}

const QUOTE_LINE = /^>\s/;

/** Renders a text: quotes line by line, and the marks inside and between them. */
export function renderRichText(text: string, leaf: LeafRenderer, keyPrefix = 'r'): ReactNode[] {
  if (!text.startsWith('> ') && !text.includes('\n> ')) return renderInlineMarks(text, leaf, keyPrefix);

  const blocks: { quote: boolean; lines: string[] }[] = [];
  for (const line of text.split('\n')) {
    const quote = QUOTE_LINE.test(line);
    const shown = quote ? line.slice(2) : line;
    const last = blocks.at(-1);
    if (last?.quote === quote) last.lines.push(shown);
    else blocks.push({ quote, lines: [shown] });
  }
  return blocks.flatMap(({ quote, lines }, index) => {
    const key = `${keyPrefix}${quote ? 'q' : 'p'}${index}`;
    const content = renderInlineMarks(lines.join('\n'), leaf, key);
    if (!quote) return content;
    return (
      <blockquote key={key} className={styles.quote}>
        {content}
      </blockquote>
    );
  });
}
