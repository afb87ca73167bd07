/*
 * Draws a pin's picture cropped to a square, or an exclamation mark in its place once loading has
 * failed.
 */
import { useState } from 'react';
import { DEFAULT_COVER_CROP } from '@/core/den/croppedImage';
import type { PhotoPin } from '@/core/wire/den';
import styles from './boards.module.css';
import { CroppedPicture } from './CroppedPicture';

interface PinnedPhotoThumbProps {
  pin: PhotoPin;
  size?: number;
}

export function PinnedPhotoThumb({ pin, size = 96 }: PinnedPhotoThumbProps) {
  // Remembers which URL failed, not just that one did: when the pin gets another picture, the
  // comparison fails and the new one is tried without a reset.
  const [missing, setMissing] = useState<string | null>(null);
  const { imageUrl, caption, imageCrop } = pin;
  if (missing === imageUrl) {
    return (
      <span className={styles.missing} role="img" aria-label="Photo could not load">
        !
      </span>
    );
  }
  return (
    <CroppedPicture
      url={imageUrl}
      crop={imageCrop ?? DEFAULT_COVER_CROP}
      width={size}
      height={size}
      label={caption || 'Pinned photo'}
      onError={() => setMissing(imageUrl)}
    />
  );
}
