/*
 * Starts the app: the imports without names run for their effects, then the steps below run once,
 * and React draws the shell last, inside a crash boundary. What the steps set up at once is
 * therefore in place before the first render.
 */
import '@/core/ui/styles/index.css';
import '@/core/ui/passOn';
import '@/core/ui/secondKey';
import { createRoot } from 'react-dom/client';
import { startBlurPause } from '@/core/presence/quietMotion';
import { listenPushNavigation } from '@/core/push/pushNavigation';
import { registerServiceWorker } from '@/core/push/serviceWorker';
import { AppRoot } from '@/shell/AppRoot';
import '@/shell/start/coveredKeys';
import { CrashBoundary } from '@/shell/start/CrashBoundary';
import { setupNativeShell } from '@/shell/start/nativeShell';
import { capturePendingRoomLink } from '@/shell/start/pendingRoomLink';
import { refuseDroppedFiles } from '@/shell/start/refuseDroppedFiles';

// First, because it rewrites the address that others read.
capturePendingRoomLink();
setupNativeShell();
registerServiceWorker();
listenPushNavigation();
startBlurPause();
refuseDroppedFiles();

const root = document.getElementById('root');
// A page without this element stays empty without an error, though the steps above have run.
if (root) {
  createRoot(root).render(
    <CrashBoundary>
      <AppRoot />
    </CrashBoundary>,
  );
}
