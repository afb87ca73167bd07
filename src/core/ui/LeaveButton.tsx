import type { ComponentProps } from 'react';
import { Button } from './Button';
import { useLeaveDialog } from './leaveDialog';

/** Closes the dialog that it stands in, as "Cancel" does. */
export function LeaveButton(props: Omit<ComponentProps<typeof Button>, 'onClick'>) {
  const leave = useLeaveDialog();
  return <Button variant="quiet" {...props} onClick={() => leave()} />;
}
