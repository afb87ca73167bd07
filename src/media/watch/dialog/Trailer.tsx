/*
 * Embeds the trailer's player, with a link to the same video below it. A request of its own to the
 * player's URL finds out whether that can be reached, and a note appears in the frame if it fails.
 */
import { VideoOff } from 'lucide-react';
import { useEffect, useState } from 'react';
import { YOUTUBE_EMBED_URL, YOUTUBE_URL } from '@/core/config';
import { OutsideLink } from '@/core/ui/OutsideLink';
import { refuseDrops } from '@/core/ui/refuseDrops';
import styles from './Trailer.module.css';

interface TrailerProps {
  videoId: string;
  title: string;
}

/** Frames don't tell when nothing came; the browser then shows a page of its own in them. */
function useIsReachable(url: string): boolean {
  // Holds the URL that failed instead of a flag, so another `url` counts as reachable at once,
  // without a reset.
  const [unreachable, setUnreachable] = useState<string>();
  useEffect(() => {
    let gone = false;
    // With `no-cors` the status can't be read, so only a request that fails outright counts; an
    // error page such as a 404 does not.
    fetch(url, { method: 'HEAD', mode: 'no-cors', credentials: 'omit' }).catch(() => {
      if (!gone) setUnreachable(url);
    });
    return () => {
      gone = true;
    };
  }, [url]);
  return unreachable !== url;
}

export function Trailer({ videoId, title }: TrailerProps) {
  const url = `${YOUTUBE_EMBED_URL}/embed/${videoId}?rel=0`;
  const isReachable = useIsReachable(url);
  return (
    <>
      <div className={styles.frame}>
        <iframe
          ref={refuseDrops}
          src={url}
          title={`${title} trailer`}
          loading="lazy"
          allow="autoplay; encrypted-media; picture-in-picture; fullscreen"
          referrerPolicy="strict-origin-when-cross-origin"
        />
        {!isReachable && (
          <p role="status">
            <VideoOff aria-hidden />
            The trailer can’t be reached right now.
          </p>
        )}
      </div>
      <OutsideLink className={styles.elsewhere} href={`${YOUTUBE_URL}/watch?v=${videoId}`}>
        Not playing? Open on YouTube ↗
      </OutsideLink>
    </>
  );
}
