/*
 * Shows the reactions to one table entry and lets the current user add or take back their own.
 * They are copied from the row into state, so the server's answer to a change can be shown without
 * loading the table anew. The reaction buttons and the picker both go through toggle, which runs
 * one request at a time.
 */
import { SmilePlus } from 'lucide-react';
import { useState } from 'react';
import { api } from '@/core/api/api';
import { IconButton } from '@/core/ui/IconButton';
import { settleMoved } from '@/core/ui/settleMoved';
import type { ServerMember } from '@/core/wire/servers';
import type { ChannelTableEntry } from '@/core/wire/tables';
import { ReactionPicker } from '../lazyPieces';
import { ReactionButton } from '../messages/ReactionButton';
import { reactionTooltip } from '../messages/reactionTooltip';
import styles from './TableEntryReactions.module.css';
import { tableErrorText } from './tableErrorText';

interface TableEntryReactionsProps {
  channelId: string;
  row: ChannelTableEntry;
  currentUserId: string;
  usersById: ReadonlyMap<string, ServerMember>;
}

export function TableEntryReactions({ channelId, row, currentUserId, usersById }: TableEntryReactionsProps) {
  // The array last taken from the row, compared by identity to notice a new one.
  const [loaded, setLoaded] = useState(row.reactions);
  const [reactions, setReactions] = useState(row.reactions);
  // Where the add button was when pressed. The picker is open exactly while this is set.
  const [anchor, setAnchor] = useState<DOMRect>();
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');
  // A reload knows more than the answer to this person's last reaction.
  if (row.reactions !== loaded) {
    // Setting state while rendering makes React render again at once, before the old reactions are
    // shown. This line also ends the repetition: without it the two arrays would differ on every
    // render.
    setLoaded(row.reactions);
    setReactions(row.reactions);
  }

  const isMine = (emoji: string) =>
    reactions.some((one) => one.emoji === emoji && one.userIds.includes(currentUserId));

  async function toggle(emoji: string) {
    // The buttons are disabled while busy, but the picker is not told, so its picks are stopped
    // here.
    if (busy) return;
    setBusy(true);
    setError('');
    try {
      // Asks for the opposite of what is shown, so picking an emoji that the user has already
      // given takes it back. The answer replaces the whole list.
      setReactions(await api.setTableRowReaction(channelId, row.id, emoji, !isMine(emoji)));
      // Reached only on success, so after a failure the picker stays open for another try.
      setAnchor(undefined);
    } catch (reason) {
      setError(tableErrorText(reason));
    } finally {
      setBusy(false);
    }
  }

  return (
    <div ref={settleMoved} className={styles.reactions}>
      {reactions.map(({ emoji, userIds }) => (
        <ReactionButton
          key={emoji}
          emoji={emoji}
          count={userIds.length}
          mine={isMine(emoji)}
          // Entries are voted on.
          title={reactionTooltip(userIds, usersById, currentUserId, userIds.length)}
          aria-label={`${emoji}, ${userIds.length} reactions`}
          disabled={busy}
          onClick={() => void toggle(emoji)}
        />
      ))}
      <IconButton
        size="s"
        label="Add reaction"
        icon={<SmilePlus className="s" />}
        aria-expanded={anchor !== undefined}
        disabled={busy}
        onClick={({ currentTarget }) => setAnchor(anchor ? undefined : currentTarget.getBoundingClientRect())}
      />
      {error && (
        <span className={styles.error} role="alert">
          {error}
        </span>
      )}
      {anchor && (
        <ReactionPicker
          anchor={anchor}
          onPick={(emoji) => void toggle(emoji)}
          onClose={() => setAnchor(undefined)}
        />
      )}
    </div>
  );
}
