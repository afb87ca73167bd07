import type { ReactNode } from 'react';
import { Dialog } from '../Dialog';
import { useCoversPage } from '../hooks/useCoversPage';
import type { OverlayMark } from '../overlays';
import './settings.css';

interface SettingsWindowProps {
  label: string;
  mark: OverlayMark;
  /** Asked for by Escape. */
  onClose: () => void;
  /** While it holds changes that are not saved yet, only its buttons close it. */
  unsaved?: boolean;
  /** The `SettingsNav`. */
  nav: ReactNode;
  /** The open page, in a `scroll` element, with an optional bar under it. */
  children: ReactNode;
}

/** A window over the whole client: the list of pages beside the open one. */
export function SettingsWindow({ label, mark, onClose, unsaved, nav, children }: SettingsWindowProps) {
  useCoversPage();

  return (
    <Dialog
      title={label}
      hideHeader
      bare
      mark={mark}
      className="sx-window"
      onClose={onClose}
      unsaved={unsaved}
    >
      {nav}
      <main className="panel main">{children}</main>
    </Dialog>
  );
}
