import { ErrorNote } from '@/core/ui/ErrorNote';

export interface OutcomeMessage {
  ok: boolean;
  text: string;
}

/** What became of the last action of a form. */
export function Outcome({ message }: { message: OutcomeMessage | null }) {
  if (!message) return null;
  if (!message.ok) return <ErrorNote className="settings-note">{message.text}</ErrorNote>;
  return (
    <p className="settings-status ok" role="status">
      {message.text}
    </p>
  );
}
