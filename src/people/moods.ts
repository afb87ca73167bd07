/**
 * The moods that can be picked by name; the key is what a profile stores, which isNamedMood tells
 * from null and from a freely chosen emoji.
 */
export const MOODS = [
  { key: 'cozy', emoji: '☕', label: 'Cozy' },
  { key: 'happy', emoji: '😊', label: 'Happy' },
  { key: 'sleepy', emoji: '😴', label: 'Sleepy' },
  { key: 'excited', emoji: '🎉', label: 'Excited' },
  { key: 'chill', emoji: '🌙', label: 'Chill' },
  { key: 'focused', emoji: '📚', label: 'Focused' },
  { key: 'loved', emoji: '💖', label: 'Loved' },
  { key: 'gaming', emoji: '🕹️', label: 'Gaming' },
] as const;

export function isNamedMood(mood: string | null): boolean {
  return MOODS.some(({ key }) => key === mood);
}
