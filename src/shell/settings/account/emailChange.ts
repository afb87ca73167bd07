import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { useAuthStore } from '@/core/auth/authStore';
import { addOnce } from '@/core/messages/addOnce';
import { showOnPage } from '@/core/notifications/pageNotices';
import { windowStore } from '@/core/ui/settings/windowStore';
import type { OutcomeMessage } from './Outcome';

const CODE_LENGTH = 6;
const FAILURE = 'Could not update email.';

const storedAddress = () => useAuthStore.getState().user?.email ?? '';

interface EmailChange {
  address: string;
  /** The new address while it waits for the code that was mailed to it. */
  pending: string | null;
  code: string;
  busy: boolean;
  message: OutcomeMessage | null;

  setAddress(address: string): void;
  setCode(code: string): void;
  /** Takes back what was typed, and a change that waits for its code. */
  revert(): void;
  isNeeded(): boolean;
  /** @param isOpen whether there still is a form that says how it went */
  submit(isOpen: () => boolean): Promise<void>;
}

/** Whether there is something to send. */
export function canSubmitEmail(
  { address, pending, code, busy }: Pick<EmailChange, 'address' | 'pending' | 'code' | 'busy'>,
  stored: string,
): boolean {
  if (busy) return false;
  return pending === null ? address.trim() !== stored : code.length === CODE_LENGTH;
}

/** Another address has to be proven with a code; a first one, none, or the same in other letters need no proof. */
export function needsCode(address: string, stored: string): boolean {
  return stored !== '' && address !== '' && address.toLowerCase() !== stored.toLowerCase();
}

export const useEmailChange = windowStore<EmailChange>((set, get) => {
  const succeed = (text: string) =>
    set({ address: storedAddress(), pending: null, code: '', message: { ok: true, text } });

  const confirm = async () => {
    const pending = get().pending ?? '';
    const user = await addOnce(() => api.confirmEmailChange(get().code), {
      known: [],
      load: async () => [await api.me()],
      isThis: ({ email }) => email?.toLowerCase() === pending.toLowerCase(),
    });
    useAuthStore.setState({ user });
    succeed('Email updated and verified.');
  };
  const request = async (address: string) => {
    await api.requestEmailChange(address);
    set({
      pending: address,
      message: { ok: true, text: `We sent a code to ${address}. Your email changes once you enter it.` },
    });
  };
  const save = async (address: string) => {
    const auth = useAuthStore.getState();
    if (!(await auth.updateProfile({ email: address }))) {
      throw new Error(useAuthStore.getState().error ?? FAILURE);
    }
    succeed('Email updated.');
  };

  return {
    address: storedAddress(),
    pending: null,
    code: '',
    busy: false,
    message: null,

    setAddress: (address) => set({ address, message: null }),
    setCode: (code) => set({ code: code.replace(/\D/g, '').slice(0, CODE_LENGTH) }),
    revert: () => set({ address: storedAddress(), pending: null, code: '', message: null }),
    isNeeded: () => get().pending !== null || get().address !== storedAddress(),

    async submit(isOpen) {
      if (!canSubmitEmail(get(), storedAddress())) return;
      const address = get().address.trim();
      set({ busy: true, message: null });
      try {
        if (get().pending !== null) await confirm();
        else if (needsCode(address, storedAddress())) await request(address);
        else await save(address);
      } catch (error) {
        const text = failureText(error, FAILURE);
        set({ message: { ok: false, text } });
        if (!isOpen()) showOnPage({ title: 'Your email was not changed', body: text });
      } finally {
        set({ busy: false });
      }
    },
  };
});
