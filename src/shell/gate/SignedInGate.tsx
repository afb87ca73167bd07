import { useState } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { VerifyEmailGate, WelcomeTour, Workspace } from './screens';
import { usePendingRoomLink } from './usePendingRoomLink';

/** One flag for each person on each device. */
const onboardedKey = (userId: string) => `velmora:onboarded:${userId}`;

function isOnboarded(key: string): boolean {
  try {
    return !!localStorage.getItem(key);
  } catch {
    return false;
  }
}

function rememberOnboarded(key: string): void {
  try {
    localStorage.setItem(key, '1');
  } catch {
    // The tour then shows again next time.
  }
}

/** Leads from the sign-in to the workspace: past an unverified address, and once past the tour. */
export function SignedInGate() {
  const user = useAuthStore((state) => state.user);
  const key = onboardedKey(user?.id ?? '');
  const [onboarded, setOnboarded] = useState(() => isOnboarded(key));
  const verified = !user?.email || user.emailVerified;
  usePendingRoomLink(onboarded && verified);

  if (!verified) return <VerifyEmailGate />;
  if (onboarded) return <Workspace />;
  return (
    <WelcomeTour
      onDone={() => {
        rememberOnboarded(key);
        setOnboarded(true);
      }}
    />
  );
}
