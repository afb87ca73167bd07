import { useState } from 'react';
import { mediaUrl } from '@/core/ui/mediaUrl';
import type { WatchActivityRecord } from '@/core/wire/activity';
import styles from './WatchActivityArt.module.css';

/** A title's poster, or a sign for its kind. The surrounding styles set `--art-width`. */
export function WatchActivityArt({ activity: { poster, kind } }: { activity: WatchActivityRecord }) {
  const [broken, setBroken] = useState<string>();
  return (
    <span className={styles.art} aria-hidden>
      {poster && poster !== broken ? (
        <img
          src={mediaUrl(poster)}
          alt=""
          loading="lazy"
          decoding="async"
          onError={() => setBroken(poster)}
        />
      ) : kind === 'tv' ? (
        '📺'
      ) : (
        '🎬'
      )}
    </span>
  );
}
