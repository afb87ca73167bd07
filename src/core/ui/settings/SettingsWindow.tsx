import type { ReactNode } from 'react';
import { Dialog } from '../Dialog';
import { useCoversPage } from '../hooks/useCoversPage';
import type { OverlayMark } from '../overlays';
import { dropSecondClick } from '../secondPress';
import styles from './SettingsWindow.module.css';
import { useUnsavedStores } from './windowStore';

interface SettingsWindowProps {
  label: string;
  mark: OverlayMark;
  /** Asked for by Escape. */
  onClose: () => void;
  /** It holds changes that are not saved yet, apart from those in its window stores. */
  unsaved?: boolean;
  /** The `SettingsNav`. */
  nav: ReactNode;
  /** The open page, in a `scroll` element, with an optional bar under it. */
  children: ReactNode;
}

/** A window over the whole client: the list of pages beside the open one. */
export function SettingsWindow({ label, mark, onClose, unsaved, nav, children }: SettingsWindowProps) {
  const storesHoldUnsaved = useUnsavedStores();
  const storesAreNeeded = useUnsavedStores('isNeeded');
  useCoversPage();

  return (
    <Dialog
      title={label}
      hideHeader
      bare
      mark={mark}
      className={styles.window}
      onClose={onClose}
      unsaved={() => unsaved || storesHoldUnsaved()}
      needed={storesAreNeeded}
    >
      {nav}
      {/* On phones, a page comes where its name was in the list, and its switches ask nothing. */}
      <main className="panel main" onClickCapture={dropSecondClick}>
        {children}
      </main>
    </Dialog>
  );
}
