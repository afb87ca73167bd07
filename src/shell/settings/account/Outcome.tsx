import { StatusLine } from '../controls/StatusLine';

export interface OutcomeMessage {
  ok: boolean;
  text: string;
}

/** What became of the last action of a form. */
export function Outcome({ message }: { message: OutcomeMessage | null }) {
  if (!message) return null;
  return (
    <StatusLine failed={!message.ok} good>
      {message.text}
    </StatusLine>
  );
}
