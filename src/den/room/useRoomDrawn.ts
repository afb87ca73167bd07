import { useEffect, useState } from 'react';

const LOOK_EVERY_MS = 100;
const MOST_LOOKS = 200;
/** The drawn room says on its canvas how far it is. */
const DRAWN = 'canvas[data-room-theme="Den"][data-environment="ready"]';

/** Whether the 3D room has been built, or has had its time. */
export function useRoomDrawn(): boolean {
  const [isDrawn, setDrawn] = useState(false);
  useEffect(() => {
    let looks = 0;
    const timer = setInterval(() => {
      if (!document.querySelector(DRAWN) && ++looks <= MOST_LOOKS) return;
      clearInterval(timer);
      setDrawn(true);
    }, LOOK_EVERY_MS);
    return () => clearInterval(timer);
  }, []);
  return isDrawn;
}
