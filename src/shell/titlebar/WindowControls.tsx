/*
 * Draws the minimize, maximize and close buttons and passes their clicks to the desktop bridge.
 * The maximized state comes back from the shell and is not assumed from the click, so it also
 * follows changes made elsewhere.
 */
import { Copy, Minus, Square, X } from 'lucide-react';
import { type ReactNode, useEffect, useState } from 'react';
import { desktopBridge } from '@/core/api/desktopBridge';
import styles from './WindowControls.module.css';

export function WindowControls() {
  const frame = desktopBridge()?.window;
  const [maximized, setMaximized] = useState(false);

  useEffect(() => {
    // If the query fails, the button keeps saying Maximize until an event arrives.
    frame?.isMaximized?.().then(setMaximized, () => {});
    return frame?.onMaximized?.(setMaximized);
  }, [frame]);

  // Stands after the hooks, which React needs in the same order at each render.
  if (!frame) return null;
  return (
    <div className={styles.controls}>
      <Control
        label="Minimize"
        icon={<Minus className="s" aria-hidden />}
        onClick={() => frame.minimize?.()}
      />
      <Control
        label={maximized ? 'Restore' : 'Maximize'}
        icon={maximized ? <Copy className="s" aria-hidden /> : <Square className="s" aria-hidden />}
        onClick={() => frame.toggleMaximize?.()}
      />
      <Control label="Close" icon={<X className="s" aria-hidden />} onClick={() => frame.close?.()} />
    </div>
  );
}

/**
 * The icons are hidden from screen readers, so the label has to name the button.
 */
function Control({ label, icon, onClick }: { label: string; icon: ReactNode; onClick: () => void }) {
  return (
    <button type="button" title={label} aria-label={label} onClick={onClick}>
      {icon}
    </button>
  );
}
