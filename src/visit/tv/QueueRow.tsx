/*
 * Draws one queued video as a list row with its picture, title, vote button and, for the person
 * who added it, a remove button. A queue entry holds just a video id, so title and picture come
 * from a link preview, and the row shows the bare id and a play icon while there is none.
 */
import { Play, X } from 'lucide-react';
import { useLinkPreview } from '@/chat/embeds/linkPreviews';
import { YOUTUBE_URL } from '@/core/config';
import { cx } from '@/core/ui/cx';
import { usePicture } from '@/core/ui/hooks/usePicture';
import { IconButton } from '@/core/ui/IconButton';
import type { RoomQueueEntry } from '@/core/wire/lounge';
import styles from './RoomTvPanel.module.css';
import type { TvActions } from './useTvActions';

interface QueueRowProps {
  entry: RoomQueueEntry;
  userId: string;
  actions: TvActions;
}

export function QueueRow({ entry, userId, actions }: QueueRowProps) {
  const { id, videoId, addedBy, voterIds } = entry;
  const preview = useLinkPreview(`${YOUTUBE_URL}/watch?v=${videoId}`);
  const still = usePicture(preview?.image);
  // An empty title falls back to the id as well, so the row never stands without text.
  const title = preview?.title || videoId;
  // One button votes and takes the vote back; which of the two it offers follows from the entry,
  // as the row keeps no vote of its own.
  const hasVoted = voterIds.includes(userId);
  return (
    <li>
      {still ? (
        <img {...still} alt="" width={48} height={27} />
      ) : (
        <span className={styles.still} aria-hidden>
          <Play />
        </span>
      )}
      <span className={styles.title} title={title} dir="auto">
        {title}
      </span>
      <button
        type="button"
        className={cx(styles.vote, hasVoted && 'is-voted')}
        title={hasVoted ? 'Remove your vote' : 'Vote to play sooner'}
        aria-pressed={hasVoted}
        onClick={() => actions.vote(id)}
      >
        ▲ {voterIds.length}
      </button>
      {addedBy === userId && (
        <IconButton icon={<X />} label="Remove from queue" size="s" onClick={() => actions.remove(id)} />
      )}
    </li>
  );
}
