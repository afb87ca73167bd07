import type { Poll, PollOptionEdit } from '@/core/wire/messages';
import { PollDialog } from './PollDialog';

interface EditPollDialogProps {
  poll: Poll;
  /** The dialog stays open with the error when this rejects. */
  onSave: (question: string, allowAdd: boolean, options: PollOptionEdit[]) => unknown;
  onClose: () => void;
}

export function EditPollDialog({ poll, onSave, onClose }: EditPollDialogProps) {
  return (
    <PollDialog
      title="Edit poll"
      note="Removing an option removes its votes too."
      submitLabel="Save changes"
      poll={poll}
      onSubmit={({ question, allowAdd, options }) => onSave(question, allowAdd, options)}
      onClose={onClose}
    />
  );
}
