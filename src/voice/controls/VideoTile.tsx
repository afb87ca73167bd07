import { useEffect, useRef } from 'react';
import { cx } from '@/core/ui/cx';
import { keepInView } from '../trackInView';
import styles from './VideoTile.module.css';

interface VideoTileProps {
  stream: MediaStream;
  mirror?: boolean;
  muted?: boolean;
  /** Somebody else's picture, decoded only while it is seen. */
  remote?: boolean;
  className?: string;
}

/** A live picture. Its `data-orient` tells whether it is "landscape" or "portrait", while there is anything to see. */
export function VideoTile({ stream, mirror, muted, remote, className = 'cv-video' }: VideoTileProps) {
  const ref = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    if (ref.current) return showStream(ref.current, stream, !!remote);
  }, [stream, remote]);
  return (
    <video
      ref={ref}
      className={cx(styles.video, className, mirror && 'mirror', mirror && styles.mirror)}
      autoPlay
      playsInline
      muted={muted}
    />
  );
}

/** The returned function ends everything that this began. */
function showStream(video: HTMLVideoElement, stream: MediaStream, isRemote: boolean): () => void {
  const ending = new AbortController();
  const { signal } = ending;
  const play = () => void video.play().catch(() => undefined);

  function followTracks(): void {
    // A sender that paused leaves the element waiting.
    for (const track of stream.getVideoTracks()) track.addEventListener('unmute', play, { signal });
    play();
  }
  function showOrientation(): void {
    const { videoWidth, videoHeight } = video;
    // A track that is off still brings black pictures of this size.
    if (videoWidth <= 2) delete video.dataset.orient;
    else video.dataset.orient = videoWidth >= videoHeight ? 'landscape' : 'portrait';
  }
  function followVisibility(): void {
    if (!document.hidden) play();
  }

  video.srcObject = stream;
  const release = isRemote ? keepInView(stream) : undefined;
  followTracks();
  stream.addEventListener('addtrack', followTracks, { signal });
  stream.addEventListener('removetrack', followTracks, { signal });
  video.addEventListener('loadedmetadata', showOrientation, { signal });
  video.addEventListener('resize', showOrientation, { signal });
  document.addEventListener('visibilitychange', followVisibility, { signal });
  return () => {
    ending.abort();
    release?.();
    video.srcObject = null;
    delete video.dataset.orient;
  };
}
