import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { addOnce } from '@/core/messages/addOnce';
import { showOnPage } from '@/core/notifications/pageNotices';
import { windowStore } from '@/core/ui/settings/windowStore';
import { endSession } from '../signOut';
import type { OutcomeMessage } from './Outcome';

const MIN_LENGTH = 8;
const MAX_LENGTH = 128;

interface Passwords {
  current: string;
  next: string;
  confirmation: string;
}

interface PasswordChange extends Passwords {
  busy: boolean;
  message: OutcomeMessage | null;
  edit(fields: Partial<Passwords>): void;
  isNeeded(): boolean;
  /** @param isOpen whether there still is a form that says how it went */
  submit(isOpen: () => boolean): Promise<void>;
}

/** Why a new password cannot be taken, before the server is asked. */
export function passwordError({ next, confirmation }: Omit<Passwords, 'current'>): string | null {
  if (next.length < MIN_LENGTH || next.length > MAX_LENGTH) return 'New password must be 8-128 characters.';
  return next === confirmation ? null : 'New passwords do not match.';
}

const EMPTY: Passwords = { current: '', next: '', confirmation: '' };

export const usePasswordChange = windowStore<PasswordChange>((set, get) => ({
  ...EMPTY,
  busy: false,
  message: null,

  edit: (fields) => set(fields),
  // Browsers fill in the current one by themselves.
  isNeeded: () => get().next !== '' || get().confirmation !== '',

  async submit(isOpen) {
    if (get().busy) return;
    const { current, next } = get();
    const error = passwordError(get());
    set({ message: error ? { ok: false, text: error } : null });
    if (error) return;

    set({ busy: true });
    try {
      await addOnce(() => api.changePassword(current, next), {
        known: [],
        // Taken as the current one, it has been changed, and only the answer was lost.
        load: async () => [{ id: '', answer: await api.changePassword(next, next) }],
        isThis: () => true,
      });
      set(EMPTY);
      // Other devices get their notifications back when the person signs in again, and so does this one.
      endSession(true);
    } catch (failure) {
      const text = failureText(failure, 'Could not change password.');
      set({ message: { ok: false, text } });
      if (!isOpen()) showOnPage({ title: 'Your password was not changed', body: text });
    } finally {
      set({ busy: false });
    }
  },
}));
