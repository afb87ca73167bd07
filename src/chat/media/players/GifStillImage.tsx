import { type ImgHTMLAttributes, useEffect, useRef, useState } from 'react';
import { onLineBack } from '@/core/hub/onLineBack';
import { useSettingsStore } from '@/core/settings/settingsStore';
import styles from './GifStillImage.module.css';
import { isGifUrl } from './isGifUrl';

interface GifStillImageProps extends ImgHTMLAttributes<HTMLImageElement> {
  src: string;
  alt: string;
  /** MIME type, when the image is an attachment. */
  type?: string | null;
}

/** An image; GIFs rest on their first frame until pointed at or focused, for people who chose that. */
export function GifStillImage({ type, ...image }: GifStillImageProps) {
  const playOnHover = useSettingsStore((state) => state.gifAutoplay === 'hover');
  if (!playOnHover || !isGifUrl(image.src, type)) return <img {...image} alt={image.alt} />;
  return <StillGif key={image.src} {...image} />;
}

function StillGif(image: Omit<GifStillImageProps, 'type'>) {
  const { src, alt, className, style, onClick, onContextMenu } = image;
  const frame = useRef<HTMLSpanElement>(null);
  const canvas = useRef<HTMLCanvasElement>(null);
  const [active, setActive] = useState(false);

  useEffect(() => {
    const first = new Image();
    first.onload = () => {
      if (!canvas.current) return;
      canvas.current.width = first.naturalWidth;
      canvas.current.height = first.naturalHeight;
      canvas.current.getContext('2d')?.drawImage(first, 0, 0);
    };
    first.src = src;
    const stopWaiting = onLineBack(() => {
      if (first.complete && first.naturalWidth === 0) first.src = src;
    });
    return () => {
      stopWaiting();
      first.onload = null;
    };
  }, [src]);

  useEffect(() => {
    // The focus usually rests on the button that the image stands in.
    const host = frame.current?.closest<HTMLElement>('button, a, [tabindex]') ?? frame.current;
    if (!host) return;
    const play = () => setActive(true);
    const rest = () => setActive(false);
    host.addEventListener('focusin', play);
    host.addEventListener('focusout', rest);
    return () => {
      host.removeEventListener('focusin', play);
      host.removeEventListener('focusout', rest);
    };
  }, []);

  return (
    <span
      className={styles.still}
      ref={frame}
      onPointerEnter={() => setActive(true)}
      onPointerLeave={() => setActive(false)}
    >
      {/* The canvas keeps its place while the image plays over it, so that nothing around them moves. */}
      <canvas
        ref={canvas}
        role="img"
        aria-label={alt || 'GIF'}
        aria-hidden={active}
        className={className}
        style={style}
        onClick={onClick as never}
        onContextMenu={onContextMenu as never}
      />
      {active ? <img {...image} alt={alt} loading="eager" /> : <span className={styles.badge}>GIF</span>}
    </span>
  );
}
