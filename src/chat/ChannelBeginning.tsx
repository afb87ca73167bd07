/*
 * Shows one line above a channel's history, or a larger invitation to write while the channel has
 * no messages.
 */
import { EmptyState } from '@/core/ui/EmptyState';
import css from './ChannelBeginning.module.css';
import { messagesArt } from './emptyArt';

/** Stands above the first message of a channel. */
export function ChannelBeginning({ name, isEmpty }: { name: string; isEmpty: boolean }) {
  // The name is used only in the empty state below.
  if (!isEmpty) return <p className={css.line}>Beginning of channel history</p>;
  return (
    <EmptyState
      className={css.empty}
      art={messagesArt}
      title={`This is the start of #${name}.`}
      text="Write the first message below, or drop a picture here."
    />
  );
}
