import { useState } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { deviceValues } from '@/core/state/storedValues';
import { PendingRoomLink, VerifyEmailGate, WelcomeTour, Workspace } from './screens';

/** One flag for each person on each device. */
const onboardedKey = (userId: string) => `velmora:onboarded:${userId}`;

/** Leads from the sign-in to the workspace: past an unverified address, and once past the tour. */
export function SignedInGate() {
  const user = useAuthStore((state) => state.user);
  const key = onboardedKey(user?.id ?? '');
  const [onboarded, setOnboarded] = useState(() => !!deviceValues.read(key));
  const verified = !user?.email || user.emailVerified;

  if (!verified) return <VerifyEmailGate />;
  if (onboarded)
    return (
      <>
        <Workspace />
        <PendingRoomLink />
      </>
    );
  return (
    <WelcomeTour
      onDone={() => {
        deviceValues.write(key, '1');
        setOnboarded(true);
      }}
    />
  );
}
