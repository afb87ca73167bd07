/** What the text before the caret asks to be completed. */
export type TypedTrigger =
  { kind: 'mention'; query: string; start: number } | { kind: 'command'; query: string; start: 0 };

export function typedTrigger(beforeCaret: string): TypedTrigger | null {
  const command = /^\/([A-Za-z0-9_]*)$/.exec(beforeCaret);
  if (command) return { kind: 'command', query: command[1] ?? '', start: 0 };
  // An at sign inside a word, as in “a@b”, asks for nothing.
  const mention = /(?:^|\s)@([\p{L}\p{N}_]*)$/u.exec(beforeCaret);
  if (!mention) return null;
  const query = mention[1] ?? '';
  return { kind: 'mention', query, start: beforeCaret.length - query.length - 1 };
}
