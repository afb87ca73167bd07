import { Bell, Hash, House, Search, Volume2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import { lazyPanel } from '@/core/ui/lazyPanel';
import { DecorativeLogo } from '@/core/ui/ProductLogo';
import { isDesktopShell } from './isDesktopShell';
import styles from './TitleBar.module.css';
import { type TitleBarView, useTitleBarStore } from './titleBarStore';
import { WindowControls } from './WindowControls';

const UpdatePill = lazyPanel(() => import('./UpdatePill').then((module) => module.UpdatePill));

const VIEW_ICONS: Record<string, ReactNode> = {
  voice: <Volume2 className="s" aria-hidden />,
  home: <House className="s" aria-hidden />,
  text: <Hash className="s" aria-hidden />,
};

/**
 * The window's own frame in the desktop shell: a handle to drag, the current place and the window's buttons. By the
 * name `titlebar` it is left in reach while the rest of the window is covered.
 */
export function TitleBar() {
  const { view, onWhatsNew } = useTitleBarStore();
  if (!isDesktopShell) return null;
  return (
    <header className={cx('titlebar', styles.bar)}>
      <div className={styles.brand}>
        <DecorativeLogo size={22} />
        Velmora
      </div>
      <div className="grow" />
      {view && <JumpButton view={view} />}
      <div className={styles.actions}>
        <UpdatePill />
        {onWhatsNew && (
          <button
            type="button"
            className="ib sm"
            title="What's new"
            aria-label="What's new"
            onClick={onWhatsNew}
          >
            <Bell className="s" aria-hidden />
          </button>
        )}
      </div>
      <WindowControls />
    </header>
  );
}

function JumpButton({ view }: { view: TitleBarView }) {
  return (
    <button
      type="button"
      className={styles.jump}
      title="Jump to a channel, friend or place (Ctrl K)"
      onClick={pressQuickSwitcherKeys}
    >
      <Search className="s" aria-hidden />
      <span className={styles.view}>
        {VIEW_ICONS[view.kind]}
        <b className="cut">{view.title}</b>
        {view.subtitle && <span className="cut">{view.subtitle}</span>}
      </span>
      <kbd className="kbd">Ctrl K</kbd>
    </button>
  );
}

/** The quick switcher listens for its shortcut, so that is the one way to open it. */
function pressQuickSwitcherKeys() {
  window.dispatchEvent(
    new KeyboardEvent('keydown', { key: 'k', code: 'KeyK', ctrlKey: true, bubbles: true }),
  );
}
