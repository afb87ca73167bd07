/*
 * Takes a link to play now or to queue, and lists the queue with the most votes first. The text is
 * kept under the channel's name, apart from other channels. Both actions are asynchronous and the
 * field stays open to writing meanwhile, so a link is cleared after success and only if it is
 * still the one that was sent.
 */
import { type FormEvent, useRef } from 'react';
import { useKeptText } from '@/core/state/useKeptText';
import { settleMoved } from '@/core/ui/settleMoved';
import { useKeysToRoomAfter } from '../controls/keysToRoom';
import { useVisitStore } from '../visitStore';
import { QueueRow } from './QueueRow';
import styles from './RoomTvPanel.module.css';
import type { TvActions } from './useTvActions';

interface TvFormProps {
  actions: TvActions;
  userId: string;
  channelId: string;
  onClose: () => void;
}

/** Takes links for the television, and shows what comes next on it. */
export function TvForm({ actions, userId, channelId, onClose }: TvFormProps) {
  const field = useRef<HTMLInputElement>(null);
  useKeysToRoomAfter();
  const [link, setLink] = useKeptText(`television ${channelId}`);
  const queue = useVisitStore((state) => state.queue);
  // Sorts a copy, as the array belongs to the store. Equal votes keep their queue order: 1, 3, 1
  // becomes 3, 1, 1 with the two ones as they were.
  const sorted = queue.toSorted((a, b) => b.voterIds.length - a.voterIds.length);

  function play(event: FormEvent) {
    event.preventDefault();
    // Whoever writes the next link meanwhile goes on.
    void actions.play(link, () => {
      // `link` is the text from when Play was pressed, so the field is asked for what it holds
      // now.
      if (field.current?.value === link) onClose();
      setLink((now) => (now === link ? '' : now));
    });
  }
  async function add() {
    // This button does not submit the form, so the browser checks for an empty or malformed link
    // only when asked.
    if (!field.current?.reportValidity()) return;
    // False after a failure or a repeated press, and then the link stays.
    if (await actions.add(link)) setLink((now) => (now === link ? '' : now));
  }

  return (
    <div className={styles.sheet} data-keeps-controls data-keeps-keys>
      <form onSubmit={play}>
        <span className="input">
          <input
            ref={field}
            id="lounge-youtube-link"
            type="url"
            required
            // biome-ignore lint/a11y/noAutofocus: the form was opened to write here
            autoFocus
            autoComplete="off"
            aria-label="YouTube video or playlist link"
            placeholder="YouTube video or playlist link"
            value={link}
            onChange={(event) => setLink(event.target.value)}
          />
        </span>
        <button type="submit" className="btn primary" disabled={actions.isBusy}>
          Play
        </button>
        <button type="button" className="btn" disabled={actions.isBusy} onClick={add}>
          Add to queue
        </button>
      </form>
      {sorted.length > 0 && (
        <ol ref={settleMoved} aria-label="Up next">
          {sorted.map((entry) => (
            <QueueRow key={entry.id} entry={entry} userId={userId} actions={actions} />
          ))}
        </ol>
      )}
    </div>
  );
}
