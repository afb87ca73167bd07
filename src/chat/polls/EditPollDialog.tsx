import type { Poll, PollOptionEdit } from '@/core/wire/messages';
import { PollDialog, type PollDialogProps } from './PollDialog';

interface EditPollDialogProps {
  poll: Poll;
  /** Brings what others have changed in it, and rejects when nobody can tell. */
  renew?: PollDialogProps['renew'];
  /** The dialog stays open with the error when this rejects. */
  onSave: (question: string, allowAdd: boolean, options: PollOptionEdit[]) => unknown;
  onClose: () => void;
}

export function EditPollDialog({ poll, renew, onSave, onClose }: EditPollDialogProps) {
  return (
    <PollDialog
      title="Edit poll"
      note="Removing an option removes its votes too."
      submitLabel="Save changes"
      poll={poll}
      renew={renew}
      onSubmit={({ question, allowAdd, options }) => onSave(question, allowAdd, options)}
      onClose={onClose}
    />
  );
}
