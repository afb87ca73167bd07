/*
 * Draws the email card from the store in emailChange, and keeps no typed text of its own. The card
 * has two stages, told apart by whether `pending` is null: first the address is edited, then the
 * code is asked for. Both stages go through the same `submit`, which saves at once, requests a
 * code or confirms one, and leaves its result in `message`.
 */
import { useAuthStore } from '@/core/auth/authStore';
import { Button } from '@/core/ui/Button';
import { Field } from '@/core/ui/Field';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { takeFocus } from '@/core/ui/keepFocus';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { CardButtons } from '../controls/CardButtons';
import { canSubmitEmail, useEmailChange } from './emailChange';
import { Outcome } from './Outcome';

export function EmailForm() {
  const form = useEmailChange((state) => state);
  // An absent user or address reads as an empty string, the same rule the store uses, so that the
  // buttons here and the check inside `submit` compare against the same value.
  const stored = useAuthStore((state) => state.user?.email ?? '');
  const isOpen = useIsOpen();
  // A code belongs to the pending address, so the address field is locked until the code is
  // confirmed or the change is cancelled.
  const waitsForCode = form.pending !== null;

  return (
    <SettingsCard onSubmit={() => void form.submit(isOpen)}>
      <div className="stack">
        <Field
          label="Email"
          hint="Used for password resets. This is not shown on your profile."
          type="email"
          autoComplete="email"
          placeholder="you@example.com"
          disabled={waitsForCode}
          readOnly={form.busy}
          value={form.address}
          onChange={(event) => form.setAddress(event.target.value)}
        />
        {waitsForCode && (
          <Field
            label="Confirmation code"
            aria-label="Email confirmation code"
            placeholder="6-digit code from your new email"
            inputMode="numeric"
            autoComplete="one-time-code"
            ref={takeFocus}
            readOnly={form.busy}
            value={form.code}
            onChange={(event) => form.setCode(event.target.value)}
          />
        )}
      </div>
      <Outcome message={form.message} />
      <CardButtons>
        <Button
          variant="quiet"
          disabled={form.busy || (!waitsForCode && form.address === stored)}
          onClick={form.revert}
        >
          {waitsForCode ? 'Cancel' : 'Revert email'}
        </Button>
        <Button type="submit" disabled={!canSubmitEmail(form, stored)}>
          {form.busy ? 'Updating…' : waitsForCode ? 'Confirm email' : 'Update email'}
        </Button>
      </CardButtons>
    </SettingsCard>
  );
}
