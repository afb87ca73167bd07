import { type ReactNode, useEffect, useRef, useState } from 'react';
import { useArrival } from '@/core/ui/hooks/useArrival';
import { lazyPanel } from '@/core/ui/lazyPanel';

const StreamCard = lazyPanel(() => import('./StreamCard').then((module) => module.StreamCard));

const SHOW_AFTER_MS = 220;
const HIDE_AFTER_MS = 180;

const WIDTH_PX = 300;
const HEIGHT_PX = 230;
const WINDOW_MARGIN_PX = 8;

const within = (value: number, max: number) => Math.max(WINDOW_MARGIN_PX, Math.min(value, max));

/** Beside the row, and never beyond the window. */
const placeBeside = ({ right, top }: DOMRect) => ({
  left: within(right + 10, window.innerWidth - WIDTH_PX - WINDOW_MARGIN_PX),
  top: within(top - 20, window.innerHeight - HEIGHT_PX - WINDOW_MARGIN_PX),
});

interface StreamHoverCardProps {
  userId: string;
  isMe: boolean;
  name: string;
  onWatch: () => void;
  /** The row in a list that shows the card. */
  children: ReactNode;
}

/** Shows what a person shares while the pointer rests on their row. */
export function StreamHoverCard({ userId, isMe, name, onWatch, children }: StreamHoverCardProps) {
  const [place, setPlace] = useState<{ left: number; top: number }>();
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  function after(delayMs: number, next: typeof place) {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setPlace(next), delayMs);
  }
  const arrival = useArrival(({ pointerType, currentTarget }) => {
    if (pointerType !== 'mouse') return;
    if (place) clearTimeout(timer.current);
    else after(SHOW_AFTER_MS, placeBeside(currentTarget.getBoundingClientRect()));
  });

  return (
    // The card counts as part of the row, wherever it stands on the page.
    <div {...arrival} onPointerLeave={() => after(HIDE_AFTER_MS, undefined)}>
      {children}
      {place && (
        <StreamCard
          {...{ userId, isMe, name, place }}
          onWatch={() => {
            setPlace(undefined);
            onWatch();
          }}
        />
      )}
    </div>
  );
}
