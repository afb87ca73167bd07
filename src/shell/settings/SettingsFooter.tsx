import { LogOut, RotateCcw } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { desktopBridge } from '@/core/api/desktopBridge';
import { reloadPage } from '@/core/api/reloadPage';
import { useAuthStore } from '@/core/auth/authStore';
import { Button } from '@/core/ui/Button';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import { PHONE_LAYOUT } from '@/core/ui/hooks/useMediaQuery';
import { useLeaveDialog } from '@/core/ui/leaveDialog';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import { requestLeave } from '@/den/leaveRequest';
import { CURRENT_RELEASE } from '../whatsNew/currentRelease';
import { closeOverlay } from '../workspace/overlaysStore';
import styles from './SettingsFooter.module.css';
import { signOut } from './signOut';

/** Relaunches the desktop shell; elsewhere the page is the whole program. */
function relaunch() {
  const restart = desktopBridge()?.app?.restart;
  if (restart) restart();
  else reloadPage();
}

/** A Den that is being furnished asks first what becomes of unsaved changes, which the settings would hide. */
function logOut() {
  let isAsking = true;
  requestLeave(() => {
    isAsking = false;
    signOut();
  }, true);
  if (isAsking) closeOverlay('settings');
}

const SEEN_AFTER_MS = 1000;

/**
 * On phones, "Log out" comes up under the finger that has opened the settings, and asks nothing. On a slow line, that
 * finger taps again just as they come up.
 */
function useIsUnderFinger() {
  const shownAt = useRef(Number.POSITIVE_INFINITY);
  useEffect(() => {
    const paint = () =>
      requestAnimationFrame(() => {
        shownAt.current = performance.now();
      });
    requestAnimationFrame(paint);
  }, []);
  return () => matchMedia(PHONE_LAYOUT).matches && performance.now() - shownAt.current < SEEN_AFTER_MS;
}

/** Under the list of pages: restart, sign out, and the version. */
export function SettingsFooter() {
  const [restarting, setRestarting] = useState(false);
  const signedIn = useAuthStore((state) => state.user !== null);
  const leave = useLeaveDialog();
  const isUnderFinger = useIsUnderFinger();
  return (
    <>
      <button
        type="button"
        className="ch"
        title="Fully relaunch the app if it gets stuck"
        onClick={() => setRestarting(true)}
      >
        <RotateCcw aria-hidden />
        <span className="grow">Restart app </span>
        <span className="tag">ALPHA</span>
      </button>
      <button
        type="button"
        className="ch sx-danger"
        disabled={!signedIn}
        onClick={() => isUnderFinger() || leave(logOut, holdsUnsavedWork())}
      >
        <LogOut aria-hidden />
        Log out
      </button>
      <p className={styles.version}>Velmora v{CURRENT_RELEASE}</p>
      {restarting && (
        <Dialog
          title="Restart Velmora?"
          note="This fully relaunches the app. Any ongoing call will end and unsaved changes may be lost."
          mark="prompt-overlay"
          onClose={() => setRestarting(false)}
        >
          <DialogActions>
            <Button variant="quiet" onClick={() => setRestarting(false)}>
              Cancel
            </Button>
            <Button
              variant="danger"
              onClick={() => {
                setRestarting(false);
                relaunch();
              }}
            >
              Restart
            </Button>
          </DialogActions>
        </Dialog>
      )}
    </>
  );
}
