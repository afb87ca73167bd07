import { lazyPanel } from '@/core/ui/lazyPanel';

// What shows a person in full, once somebody asks.

export const ProfileOverlay = lazyPanel(() =>
  import('./profile/ProfileOverlay').then((module) => module.ProfileOverlay),
);
export const ProfileCardBody = lazyPanel(() =>
  import('./profile/ProfileCardBody').then((module) => module.ProfileCardBody),
);
