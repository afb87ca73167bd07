/*
 * Draws the password card from the store in passwordChange, which holds the three typed values and
 * does the checking and sending. Submitting first goes through the leave dialog, because a
 * successful change ends the session and with it any unsaved work. Only then does `submit` check
 * the new password, call the server and sign out.
 */
import { useAuthStore } from '@/core/auth/authStore';
import { Button } from '@/core/ui/Button';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { useLeaveDialog } from '@/core/ui/leaveDialog';
import { PasswordField } from '@/core/ui/PasswordField';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import { CardButtons } from '../controls/CardButtons';
import { Outcome } from './Outcome';
import { usePasswordChange } from './passwordChange';

export function PasswordForm() {
  // `edit` merges one field at a time, so the others keep their text. The button is disabled only
  // while busy: a new password of 7 characters can be submitted, but `submit` answers with the
  // 8-128 message and sends nothing.
  const { current, next, confirmation, busy, message, edit, submit } = usePasswordChange((state) => state);
  const userName = useAuthStore((state) => state.user?.userName);
  const leave = useLeaveDialog();
  // Handed to `submit` as a function, because it is asked only after a failure, when the form may
  // be gone. The failure is then shown as a notice on the page as well.
  const isOpen = useIsOpen();
  return (
    <SettingsCard
      title="Change password"
      hint="Changing your password signs you out on all devices, including this one."
      onSubmit={() => leave(() => void submit(isOpen), holdsUnsavedWork())}
    >
      {/* Tells password managers whose password this is. */}
      <input type="text" autoComplete="username" value={userName ?? ''} readOnly hidden />
      <div className="stack">
        <PasswordField
          label="Current password"
          placeholder="Current password"
          autoComplete="current-password"
          value={current}
          onChange={(event) => edit({ current: event.target.value })}
        />
        <PasswordField
          label="New password"
          placeholder="New password"
          autoComplete="new-password"
          value={next}
          onChange={(event) => edit({ next: event.target.value })}
        />
        <PasswordField
          label="Confirm new password"
          placeholder="Confirm new password"
          autoComplete="new-password"
          value={confirmation}
          onChange={(event) => edit({ confirmation: event.target.value })}
        />
      </div>
      <Outcome message={message} />
      <CardButtons>
        <Button type="submit" disabled={busy}>
          {busy ? 'Updating…' : 'Update password'}
        </Button>
      </CardButtons>
    </SettingsCard>
  );
}
