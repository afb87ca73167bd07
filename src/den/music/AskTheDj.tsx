/*
 * Takes a song name or link and hands it to the DJ through the hub. The text belongs to the
 * parent, which passes `query` and `setQuery`, so it outlasts this component. A request runs
 * inside the shared `action`, and the status line follows `action.busy` first and `waits` after
 * it.
 */
import { Play } from 'lucide-react';
import type { Dispatch, FormEvent, SetStateAction } from 'react';
import { getHubConnection } from '@/core/hub/hub';
import { Button } from '@/core/ui/Button';
import { queueOnce } from './queueOnce';
import type { MusicAction } from './RecordPlayer';
import styles from './RecordPlayer.module.css';

const MAX_REQUEST = 300;

interface AskTheDjProps {
  ownerId: string;
  /** What is typed, kept while the person looks through the uploaded tracks. */
  query: string;
  setQuery: Dispatch<SetStateAction<string>>;
  action: MusicAction;
  /** The DJ was asked and nothing is heard yet. */
  waits: boolean;
  onAsked: (request: string) => void;
}

export function AskTheDj({ ownerId, query, setQuery, action, waits, onAsked }: AskTheDjProps) {
  const request = query.trim();

  async function ask(event: FormEvent) {
    event.preventDefault();
    // A submit event can be raised without the button, so its `disabled` alone would not stop
    // blank text.
    if (!request) return;
    // Success gets no words here: the DJ may still turn the song down later, which shows as an
    // error of its own.
    const worked = await action.run(
      () => queueOnce(ownerId, () => getHubConnection().invoke('DenMusicPlay', request)),
      '',
      `“${request}” was not queued`,
    );
    if (!worked) return;
    // If “Tide” was sent and the field says “Tide 2” by now, it stays.
    setQuery((now) => (now === query ? '' : now));
    // The parent remembers the request, to put it back into an empty field on a refusal, and
    // starts its warm-up time.
    onAsked(request);
  }

  return (
    <div className={styles.sheet}>
      <form className={styles.ask} onSubmit={ask}>
        <span className="input">
          <input
            placeholder="Song name or link…"
            aria-label="Song name or link"
            maxLength={MAX_REQUEST}
            autoComplete="off"
            value={query}
            onChange={(event) => setQuery(event.target.value)}
          />
        </span>
        <Button variant="primary" type="submit" aria-label="▶ Play" disabled={action.busy || !request}>
          <Play aria-hidden /> Play
        </Button>
      </form>
      {(action.busy || waits) && (
        <div className={styles.dj} role="status">
          <i aria-hidden />
          <span>
            <b>{action.busy ? 'Asking the DJ…' : 'The DJ is warming up'}</b>
            <small>
              {action.busy
                ? 'Looking for your song.'
                : 'Joining the room and loading the song. This can take 10–30 seconds, then you will hear it.'}
            </small>
          </span>
        </div>
      )}
      <p className={styles.hint}>
        The Velmora DJ joins this room and plays for everyone in it. YouTube names and links work. The sound
        comes from the record player: the farther you walk, the quieter it gets.
      </p>
    </div>
  );
}
