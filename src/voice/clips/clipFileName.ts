/**
 * Builds a clip's file name from the sharer's name and UTC time.
 */
const MAX_NAME_LENGTH = 40;

export function clipFileName(sharer: string, at: Date): string {
  const name = sharer.replace(/[^\w-]+/g, '_').slice(0, MAX_NAME_LENGTH);
  const time = at.toISOString().slice(0, 19).replace(/[T:]/g, '-');
  return `clip-${name}-${time}.webm`;
}
