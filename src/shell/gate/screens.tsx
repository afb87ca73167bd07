import { lazyScreen } from '@/core/ui/lazyPanel';
import { BootSplash } from '../start/LogoStage';

// The three screens behind the sign-in. The splash stays up until their code is there.
const waiting = <BootSplash />;

export const VerifyEmailGate = lazyScreen(
  () => import('./VerifyEmailGate').then((module) => module.VerifyEmailGate),
  waiting,
);
export const WelcomeTour = lazyScreen(
  () => import('./WelcomeTour').then((module) => module.WelcomeTour),
  waiting,
);
export const Workspace = lazyScreen(
  () => import('../workspace/Workspace').then((module) => module.Workspace),
  waiting,
);

/** Draws something only where a link leads nowhere. */
export const PendingRoomLink = lazyScreen(() =>
  import('./PendingRoomLink').then((module) => module.PendingRoomLink),
);
