/** Names the first few of those in a voice channel, as in "Ana, Bo and 3 others". */
export function namesInVoice(names: string[]): string {
  const shown = names.length > 3 ? [...names.slice(0, 2), `${names.length - 2} others`] : names;
  const last = shown.at(-1) ?? '';
  const text = shown.length > 1 ? `${shown.slice(0, -1).join(', ')} and ${last}` : last;
  return text.charAt(0).toUpperCase() + text.slice(1);
}
