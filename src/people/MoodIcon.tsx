import { EMOJIS } from '@/core/pickers/emojis';
import { cx } from '@/core/ui/cx';
import styles from './MoodIcon.module.css';
import { MOODS } from './moods';

interface MoodIconProps {
  /** The name of a mood, or an emoji; anything else shows nothing. */
  mood: string | null;
  sizePx?: number;
}

/** The little animated emoji beside a name. */
export function MoodIcon({ mood, sizePx = 18 }: MoodIconProps) {
  const named = MOODS.find(({ key }) => key === mood);
  const emoji = named ? undefined : EMOJIS.find(({ e }) => e === mood);
  if (!named && !emoji) return null;
  const label = named?.label ?? emoji?.k.split(' ')[0] ?? '';
  return (
    <span
      className={cx(styles.mood, named && styles[named.key])}
      style={{ fontSize: sizePx }}
      title={`Feeling ${label.toLowerCase()}`}
      role="img"
      aria-label={`Mood: ${label}`}
    >
      {named?.emoji ?? emoji?.e}
    </span>
  );
}
