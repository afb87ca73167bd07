import { useEffect, useState } from 'react';
import { onLineBack } from '@/core/hub/onLineBack';
import { mediaUrl } from '../mediaUrl';

/** The properties of a picture, or nothing where there is none or it does not load: another look takes its place. */
export function usePicture(url: string | null | undefined): { src: string; onError: () => void } | undefined {
  const [brokenUrl, setBrokenUrl] = useState<string>();
  // It may have been the line and not the picture.
  useEffect(() => (brokenUrl ? onLineBack(() => setBrokenUrl(undefined)) : undefined), [brokenUrl]);
  if (!url || url === brokenUrl) return undefined;
  return { src: mediaUrl(url), onError: () => setBrokenUrl(url) };
}
