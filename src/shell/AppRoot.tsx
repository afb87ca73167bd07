import { useEffect } from 'react';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { cx } from '@/core/ui/cx';
import { lazyScreen } from '@/core/ui/lazyPanel';
import styles from './AppRoot.module.css';
import { AuthScreen } from './auth/AuthScreen';
import { SignedInGate } from './gate/SignedInGate';
import { Workspace } from './gate/screens';
import { clearCrashCounter } from './start/crashCounter';
import { BootSplash } from './start/LogoStage';
import { MobileUpdateBanner } from './titlebar/MobileUpdateBanner';
import { TitleBar } from './titlebar/TitleBar';

/** A start that lives this long was a good one. */
const STABLE_AFTER_MS = 8000;

const SignedInLayer = lazyScreen(() => import('./SignedInLayer').then((module) => module.SignedInLayer));

/** `app-root` and `app-body` are names by which what lies over the whole window finds what lies below. */
export function AppRoot() {
  const status = useAuthStore((state) => state.status);
  const signedIn = status === 'authenticated';

  useEffect(() => {
    useSettingsStore.getState().apply();
    void useAuthStore.getState().bootstrap();
    // While the session is being resumed there is time to fetch what comes after it.
    api.hasSession().then(
      (stored) => stored && Workspace.preload(),
      () => {},
    );
    const timer = setTimeout(clearCrashCounter, STABLE_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);

  return (
    <div className={cx('app-root', styles.root)}>
      <div className="backdrop" aria-hidden="true">
        <i />
        <i />
        <i />
      </div>
      <TitleBar />
      <MobileUpdateBanner />
      <div className={cx('app-body', styles.body)}>
        {status === 'loading' ? <BootSplash /> : signedIn ? <SignedInGate /> : <AuthScreen />}
      </div>
      {signedIn && <SignedInLayer />}
    </div>
  );
}
