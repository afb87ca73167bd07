import { X } from 'lucide-react';
import { useState } from 'react';
import { cx } from '@/core/ui/cx';
import { isSecondClick } from '@/core/ui/secondPress';
import type { Sound } from '@/core/wire/voice';
import { useVoiceStore } from '../voiceStore';
import styles from './SoundboardPanel.module.css';

/**
 * Plays a clip to the channel. Its own people may delete it. Another one comes in the place of one that has gone, and on
 * phones, one comes up under the finger that has opened the panel: a second tap there is not for it.
 */
export function SoundPad({ sound, onDelete }: { sound: Sound; onDelete?: () => void }) {
  const [lit, setLit] = useState(false);
  return (
    <div className={styles.pad}>
      <button
        type="button"
        className={cx(styles.play, lit && styles.lit)}
        title={sound.name}
        onAnimationEnd={() => setLit(false)}
        onClick={() => {
          if (isSecondClick()) return;
          setLit(true);
          useVoiceStore.getState().playSound(sound.id);
        }}
      >
        <span aria-hidden>{sound.emoji}</span>
        <b className="cut">{sound.name}</b>
      </button>
      {onDelete && (
        <button
          type="button"
          className={styles.delete}
          title="Delete"
          aria-label={`Delete ${sound.name}`}
          onClick={() => isSecondClick() || onDelete()}
        >
          <X className="s" aria-hidden />
        </button>
      )}
    </div>
  );
}
