import { type CSSProperties, useLayoutEffect, useState } from 'react';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';

/** The place of the workspace's members panel, which the tools cover. Nothing while it is closed, or a drawer. */
export function useMembersPanelPlace(): CSSProperties | undefined {
  const isPhone = useMediaQuery();
  const [place, setPlace] = useState<CSSProperties>();

  useLayoutEffect(() => {
    const measure = () => {
      const box = document.querySelector('.members-lounge')?.getBoundingClientRect();
      const { left = 0, top = 0, width = 0, height = 0 } = box ?? {};
      setPlace(width > 0 ? { position: 'fixed', left, top, width, height, margin: 0 } : undefined);
    };
    measure();
    window.addEventListener('resize', measure);
    return () => window.removeEventListener('resize', measure);
  }, []);

  return isPhone ? undefined : place;
}
