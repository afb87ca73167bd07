import { type CSSProperties, type ReactNode, type SyntheticEvent, useState } from 'react';
import { isBeingRead } from './isBeingRead';
import styles from './MediaFrame.module.css';

const MAX_SIDE_PX = 400;

interface Size {
  width: number;
  height: number;
}

/** By address. Rows leave the page when they are scrolled away, and come back with their pictures still to be drawn. */
const knownSizes = new Map<string, Size>();
const UNKNOWN: Size = { width: 400, height: 300 };

function naturalSize(media: EventTarget): Size | undefined {
  const size =
    media instanceof HTMLImageElement
      ? { width: media.naturalWidth, height: media.naturalHeight }
      : media instanceof HTMLVideoElement && { width: media.videoWidth, height: media.videoHeight };
  return size && size.width > 0 && size.height > 0 ? size : undefined;
}

/**
 * Room for a picture or film, kept before it arrives. What arrives late, while the rows around it are being read,
 * is fitted into that room rather than pushing them aside.
 */
export function MediaFrame({ url, children }: { url: string; children: ReactNode }) {
  const [size, setSize] = useState(() => knownSizes.get(url) ?? UNKNOWN);
  const scale = Math.min(1, MAX_SIDE_PX / size.width, MAX_SIDE_PX / size.height);

  const onArrival = ({ target, currentTarget }: SyntheticEvent<HTMLElement>) => {
    const natural = naturalSize(target);
    if (!natural || knownSizes.has(url)) return;
    knownSizes.set(url, natural);
    if (!isBeingRead(currentTarget)) setSize(natural);
  };

  return (
    <div
      className={styles.frame}
      style={{ width: size.width * scale, aspectRatio: `${size.width} / ${size.height}` } as CSSProperties}
      onLoadCapture={onArrival}
      onLoadedMetadataCapture={onArrival}
    >
      {children}
    </div>
  );
}
