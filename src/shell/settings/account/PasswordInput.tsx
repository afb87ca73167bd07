/*
 * Wraps the shared text field and switches its type between masked and plain.
 */
import { Eye, EyeOff } from 'lucide-react';
import { type ComponentProps, useState } from 'react';
import { Field } from '@/core/ui/Field';
import { IconButton } from '@/core/ui/IconButton';

/** A masked field with a button that shows what was typed. */
export function PasswordInput(props: Omit<ComponentProps<typeof Field>, 'type' | 'end'>) {
  // Starts masked and belongs to this one field, so showing one password leaves others hidden. The
  // type is set after the spread props, which therefore cannot override it.
  const [shown, setShown] = useState(false);
  return (
    <Field
      {...props}
      type={shown ? 'text' : 'password'}
      end={
        <IconButton
          size="s"
          label={shown ? 'Hide password' : 'Show password'}
          pressed={shown}
          icon={shown ? <EyeOff /> : <Eye />}
          onClick={() => setShown(!shown)}
        />
      }
    />
  );
}
