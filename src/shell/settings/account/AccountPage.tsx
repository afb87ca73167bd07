/*
 * Stacks the email, password and MFA cards, which fetch their own state.
 */
import { EmailForm } from './EmailForm';
import { MfaSection } from './MfaSection';
import { PasswordForm } from './PasswordForm';

export function AccountPage() {
  return (
    <>
      <EmailForm />
      <PasswordForm />
      <MfaSection />
    </>
  );
}
