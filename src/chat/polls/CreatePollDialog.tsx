export interface CreatePollDialogProps {
  /** A channel's name, or a person's after an at sign. */
  channelName: string;
  /** The dialog stays open with the error when this rejects. */
  onCreate: (
    question: string,
    options: string[],
    allowAdd: boolean,
    durationMinutes: number | null,
  ) => Promise<void>;
  onClose: () => void;
}

export function CreatePollDialog(_props: CreatePollDialogProps) {
  return null;
}
