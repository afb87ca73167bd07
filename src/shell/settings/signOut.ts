import { useAuthStore } from '@/core/auth/authStore';

/** Signs out on this device; the sign-in screen then takes the place of the settings. */
export function signOut(): void {
  // The device forgets its session also when the server cannot be told.
  useAuthStore
    .getState()
    .logout()
    .catch(() => undefined);
}
