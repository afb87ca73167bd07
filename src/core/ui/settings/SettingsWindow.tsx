import { type ReactNode, useLayoutEffect } from 'react';
import { Dialog } from '../Dialog';
import type { OverlayMark } from '../overlays';
import './settings.css';

interface SettingsWindowProps {
  label: string;
  mark: OverlayMark;
  onClose: () => void;
  /** The `SettingsNav`. */
  nav: ReactNode;
  /** The open page, in a `scroll` element, with an optional bar under it. */
  children: ReactNode;
}

/** A window over the whole client: the list of pages beside the open one. */
export function SettingsWindow({ label, mark, onClose, nav, children }: SettingsWindowProps) {
  // Told by an attribute: a `:has()` on the body would have every change in a chat restyle the whole page.
  useLayoutEffect(() => {
    document.body.dataset.covered = '';
    return () => {
      delete document.body.dataset.covered;
    };
  }, []);

  return (
    <Dialog title={label} hideHeader bare mark={mark} className="sx-window" onClose={onClose}>
      {nav}
      <main className="panel main">{children}</main>
    </Dialog>
  );
}
