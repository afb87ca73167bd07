/*
 * Renders one input of the sign-in card, with label, placeholder, autofill hint and focus chosen
 * from the field's name and the view it stands in. The password goes to its own component and set
 * of texts, and the other names go through one switch. The value belongs to the caller, who gets
 * each change as a plain string.
 */
import type { ComponentProps } from 'react';
import { Field } from '@/core/ui/Field';
import { PasswordField } from '@/core/ui/PasswordField';
import type { AuthValue, AuthView } from './views';

interface AuthFieldProps {
  name: AuthValue;
  view: AuthView;
  value: string;
  onChange: (value: string) => void;
}

export function AuthField({ name, view, value, onChange }: AuthFieldProps) {
  // Asks for no more of the event than `target.value`, so one handler fits both components.
  const props = { value, onChange: (event: { target: { value: string } }) => onChange(event.target.value) };
  // Returning here also narrows `name` to the names that `fieldProps` accepts.
  if (name === 'password') return <PasswordField {...props} {...passwordProps(view)} required />;
  return <Field {...props} {...fieldProps(name, view)} />;
}

/** Codes are the only thing to type in their view, so they take the focus as they appear. */
const ONE_CODE = { required: true, autoFocus: true, autoComplete: 'one-time-code' } as const;
const MAILED_CODE = '6-digit code from your email';

/**
 * There is no default case, so under strict type checks a new `AuthValue` without a case is an
 * error.
 */
function fieldProps(name: Exclude<AuthValue, 'password'>, view: AuthView): ComponentProps<typeof Field> {
  switch (name) {
    case 'mfaCode':
      return {
        ...ONE_CODE,
        label: 'Authenticator or recovery code',
        placeholder: '6-digit code or recovery code',
      };
    case 'inviteCode':
      return {
        label: 'Invite code',
        placeholder: 'Paste your invite code',
        required: true,
        autoComplete: 'off',
        spellCheck: false,
      };
    case 'userName':
      return {
        label: 'Username',
        placeholder: view === 'login' ? 'Username' : 'Username: 3-32 letters, numbers or _',
        required: true,
        autoComplete: 'username',
        autoCapitalize: 'none',
        spellCheck: false,
      };
    case 'displayName':
      return {
        label: (
          <>
            Display name <span className="dim">(optional)</span>
          </>
        ),
        placeholder: 'How friends see you',
        autoComplete: 'nickname',
      };
    case 'email':
      return {
        label: 'Email',
        placeholder: 'you@example.com (for verification & resets)',
        type: 'email',
        required: true,
        autoComplete: 'email',
      };
    case 'code':
      // The same value serves several views: here the code is read off the browser, below it comes
      // by mail.
      if (view === 'googleCode') {
        return {
          ...ONE_CODE,
          label: 'Code from your browser',
          placeholder: '6-digit code',
          inputMode: 'numeric',
        };
      }
      return {
        ...ONE_CODE,
        label: view === 'reset' ? 'Reset code' : 'Verification code',
        placeholder: MAILED_CODE,
      };
  }
}

/**
 * `current-password` asks a password manager for the stored password, `new-password` for a fresh
 * one. Views other than `login` and `reset` get the texts of a new account.
 */
function passwordProps(view: AuthView): ComponentProps<typeof Field> {
  if (view === 'login') {
    return { label: 'Password', placeholder: 'Password', autoComplete: 'current-password' };
  }
  return view === 'reset'
    ? {
        label: 'New password',
        placeholder: 'New password: at least 8 characters',
        autoComplete: 'new-password',
      }
    : { label: 'Password', placeholder: 'Password: at least 8 characters', autoComplete: 'new-password' };
}
