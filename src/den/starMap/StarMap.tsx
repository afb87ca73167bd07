/*
 * Shows a dialog with a canvas that redraws itself until it is unmounted. The heading keeps to the
 * moment of opening, while the chart reads the clock anew for each drawing.
 */
import { X } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { Dialog } from '@/core/ui/Dialog';
import { IconButton } from '@/core/ui/IconButton';
import { drawStarChart, STAR_CHART_SIZE } from './drawStarChart';
import styles from './StarMap.module.css';
import { moonPhase } from './sky';

/**
 * Four drawings a second. A star's twinkle takes about 3.1 seconds, so each round of it gets some
 * twelve steps.
 */
const REDRAW_MS = 250;

/** What one sees through the telescope: the sky of this hour. */
export function StarMap({ onClose }: { onClose: () => void }) {
  const close = useRef<HTMLButtonElement>(null);
  // Made once by the initializer, so rendering again changes neither the time nor the moon's phase
  // in the heading.
  const [openedAt] = useState(() => new Date());
  const { name, illumination } = moonPhase(openedAt);
  const time = openedAt.toLocaleTimeString([], { hour: '2-digit', minute: '2-digit' });
  return (
    <Dialog
      title="Star map"
      hideHeader
      bare
      mark="den-overlay"
      className={styles.frame}
      onClose={onClose}
      initialFocus={close}
    >
      <div className={styles.map}>
        <header>
          <small>TELESCOPE</small>
          <h2>Tonight's sky</h2>
          <p>
            {time} · {name}, {Math.round(illumination * 100)}% lit
          </p>
          <IconButton
            ref={close}
            className={styles.close}
            label="Close star map"
            icon={<X />}
            onClick={onClose}
          />
        </header>
        <StarChart />
        <p className={styles.hint}>
          The northern sky for your time zone, turned by the real time. The moon is in the corner.
        </p>
      </div>
    </Dialog>
  );
}

function StarChart() {
  const canvas = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const context = canvas.current?.getContext('2d');
    if (!context) return;
    // At a ratio of 2 the canvas gets 1120 pixels a side, while the drawing code goes on counting
    // to 560. Beyond 3 it grows no further.
    const sharpness = Math.min(3, Math.max(1, window.devicePixelRatio));
    context.canvas.width = context.canvas.height = STAR_CHART_SIZE * sharpness;
    // Setting the canvas size resets the context's transform, so the scale has to come after it.
    context.scale(sharpness, sharpness);
    let timer: ReturnType<typeof setTimeout>;
    const draw = () => {
      drawStarChart(context, new Date(), performance.now() / 1000);
      // Each drawing books the next, and the cleanup clears whichever timer is the latest.
      timer = setTimeout(draw, REDRAW_MS);
    };
    draw();
    return () => clearTimeout(timer);
  }, []);
  return <canvas ref={canvas} className={styles.chart} role="img" aria-label="Chart of the northern sky" />;
}
