import { useAuthStore } from '@/core/auth/authStore';
import { pickEditableExtras, useKnownProfileExtras } from '@/people/profile/profileExtras';
import { useProfileEdits } from './profileEdits';

/** The profile as it would be with the current edits. */
export function useProfilePreview() {
  const user = useAuthStore((state) => state.user);
  const account = useProfileEdits((state) => state.account);
  const edited = useProfileEdits((state) => state.customization);
  const extras = useKnownProfileExtras(user?.id ?? '');
  const stored = extras && pickEditableExtras(extras);
  return {
    user,
    previewUser: user && { ...user, ...account },
    /** None while nothing has been loaded. */
    customization: edited ?? stored,
    stored,
  };
}
