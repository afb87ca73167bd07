/*
 * Looks for a newer Android package on mounting and then at a fixed interval, and shows a banner
 * while one is found that has not been postponed. The find lives in state alone, while the
 * postponed version is also written to `deviceValues` and read back at the next mount.
 */
import { useEffect, useState } from 'react';
import { isNativeAndroid } from '@/core/api/platform';
import { deviceValues } from '@/core/state/storedValues';
import { Button } from '@/core/ui/Button';
import { openInPhoneBrowser } from '@/core/ui/openExternal';
import { checkAndroidUpdate, type FoundUpdate } from './androidUpdate';
import styles from './MobileUpdateBanner.module.css';

/**
 * One hour: 60 × 60 × 1000 ms.
 */
const CHECK_EVERY_MS = 3_600_000;
const DISMISSED_KEY = 'velmora.mobileUpdateDismissed';

/** Offers a newer package to people who did not get the app from a store. */
export function MobileUpdateBanner() {
  const [update, setUpdate] = useState<FoundUpdate | null>(null);
  const [dismissed, setDismissed] = useState(() => deviceValues.read(DISMISSED_KEY));

  useEffect(() => {
    if (!isNativeAndroid) return;
    // An answer can arrive after unmounting; this flag keeps it from setting state. A later check
    // that finds nothing sets null and takes the banner away.
    let mounted = true;
    const check = () => checkAndroidUpdate().then((found) => mounted && setUpdate(found));
    check();
    const timer = setInterval(check, CHECK_EVERY_MS);
    return () => {
      mounted = false;
      clearInterval(timer);
    };
  }, []);

  // Only the exact version is silenced: after postponing 1.5, a found 1.6 shows the banner again.
  if (!update || update.version === dismissed) return null;
  const { version, url } = update;

  function postpone() {
    // The state hides the banner at once; the stored value does so from the next mount on.
    setDismissed(version);
    deviceValues.write(DISMISSED_KEY, version);
  }

  return (
    <section className={styles.banner} aria-label="Update">
      <span className="grow">Velmora {version} is available.</span>
      <Button variant="quiet" onClick={postpone}>
        Later
      </Button>
      <Button
        variant="primary"
        onClick={() => openInPhoneBrowser(url).catch(() => window.open(url, '_blank', 'noopener'))}
      >
        Update
      </Button>
    </section>
  );
}
