/*
 * Opens the signed-in person's own Den or the settings, reading the stores at the moment of the
 * call, so it works outside components too.
 */
import { useAuthStore } from '@/core/auth/authStore';
import { useDenVisitStore } from '@/den/denVisitStore';
import { openOverlay } from './overlaysStore';
import { closeDrawers } from './workspaceStore';

export function visitOwnDen(): void {
  // The drawers close even if nobody is signed in, and then no visit follows.
  closeDrawers();
  const { user } = useAuthStore.getState();
  if (user) useDenVisitStore.getState().visit(user.id, user.displayName);
}

export function openSettings(page?: string): void {
  openOverlay('settings', page ? { page } : {});
}

export const editProfile = () => openSettings('profile');
