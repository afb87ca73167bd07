/** Whether a text calls the reader, by name or with everyone else. */
export function mentionsReader(text: string, selfNames: readonly string[]): boolean {
  if (!text.includes('@')) return false;
  const names = (text.match(/@[A-Za-z0-9_]+/g) ?? []).map((mention) => mention.slice(1).toLowerCase());
  return names.some((name) => name === 'everyone' || selfNames.includes(name));
}
