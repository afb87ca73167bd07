/*
 * Loads a picture as a bitmap and draws its cropped part on a canvas. Loading depends on the
 * address and the pixel size, drawing on the bitmap and the crop, so moving a slider never loads
 * again.
 */
import { useEffect, useRef, useState } from 'react';
import { drawCroppedImage } from '@/core/den/croppedImage';
import type { ImageCrop } from '@/core/wire/den';
import { loadBoardImage } from './loadBoardImage';

const MAX_ZOOM = 4;

interface CroppedPictureProps {
  /** A path on the server. */
  url: string;
  crop: ImageCrop;
  width: number;
  height: number;
  label: string;
  /** Keeps enough of the picture for looking closer at it. */
  zooms?: boolean;
  onError: () => void;
  className?: string;
}

/** A picture as it shows in its frame. Another crop only draws it anew. */
export function CroppedPicture(props: CroppedPictureProps) {
  const { url, crop, width, height, label, zooms, onError, className } = props;
  const canvas = useRef<HTMLCanvasElement>(null);
  const failed = useRef(onError);
  // Refreshed at each render, so a new callback is used without restarting the load.
  failed.current = onError;
  const [image, setImage] = useState<ImageBitmap | null>(null);
  // For a 530 by 380 frame that zooms this is 530 * 4 = 2120, otherwise 530.
  const pixels = Math.max(width, height) * (zooms ? MAX_ZOOM : 1);

  useEffect(() => {
    const loading = new AbortController();
    let loaded: ImageBitmap | null = null;
    loadBoardImage(url, pixels, loading.signal).then(
      (bitmap) => {
        // Cleanup has already run and never saw this bitmap, so it has to be closed here.
        if (loading.signal.aborted) return bitmap.close();
        loaded = bitmap;
        setImage(bitmap);
      },
      () => loading.signal.aborted || failed.current(),
    );
    return () => {
      loading.abort();
      setImage(null);
      loaded?.close();
    };
  }, [url, pixels]);

  // Split into plain values, since a new crop object with equal numbers would otherwise trigger
  // another drawing.
  const { fit, zoom, x, y } = crop;
  useEffect(() => {
    const context = canvas.current?.getContext('2d');
    if (image && context) drawCroppedImage(context, image, { fit, zoom, x, y });
  }, [image, fit, zoom, x, y]);

  return (
    <canvas ref={canvas} width={width} height={height} role="img" aria-label={label} className={className} />
  );
}
