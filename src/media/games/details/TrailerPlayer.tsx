/*
 * Plays one trailer and shows whether it is loading, ready or failed. Both playHls and the video
 * element's own events report into the same state, since depending on the browser either may be
 * the one to know. On failure a YouTube search is offered instead.
 */
import { useEffect, useRef, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { playHls } from './playHls';
import styles from './TrailerPlayer.module.css';

interface TrailerPlayerProps {
  /** The address of an HLS playlist. */
  src: string;
  poster: string | null;
  onYouTube: () => void;
}

export function TrailerPlayer({ src, poster, onYouTube }: TrailerPlayerProps) {
  const video = useRef<HTMLVideoElement>(null);
  const [state, setState] = useState<'loading' | 'ready' | 'failed'>('loading');

  useEffect(() => {
    // The video is hidden on failure but not removed, so the ref stays valid for another address.
    const element = video.current;
    if (!element) return;
    // A new address starts over, whatever became of the last one.
    setState('loading');
    // Handing back the function from playHls makes React end the stream before the next address
    // and on unmount.
    return playHls(element, mediaUrl(src), setState);
  }, [src]);

  return (
    <div className={styles.player}>
      {/* biome-ignore lint/a11y/useMediaCaption: the store gives none */}
      <video
        ref={video}
        controls
        playsInline
        poster={poster ? mediaUrl(poster) : undefined}
        hidden={state === 'failed'}
        onLoadedMetadata={() => setState('ready')}
        onError={() => setState('failed')}
      />
      {state === 'loading' && (
        <p className={styles.loading} role="status">
          Loading trailer…
        </p>
      )}
      {state === 'failed' && (
        <div className={styles.failed} role="alert">
          <p>This trailer could not play here.</p>
          <Button onClick={onYouTube}>Search YouTube</Button>
        </div>
      )}
    </div>
  );
}
