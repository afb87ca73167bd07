import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { api } from '@/core/api/api';
import { useKeptText } from '@/core/state/useKeptText';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { Segmented } from '@/core/ui/Segmented';
import { SidePanel } from '@/visit/SidePanel';
import { settlePanel } from '@/visit/settlePanel';
import { NowPlayingBar } from '@/voice/controls/NowPlayingBar';
import { useMusicStore } from '@/voice/musicStore';
import { useDenList } from '../useDenList';
import { AskTheDj } from './AskTheDj';
import { RecordDeck } from './RecordDeck';
import styles from './RecordPlayer.module.css';
import { RecordPlayerTransport } from './RecordPlayerTransport';
import { UploadedTracks } from './UploadedTracks';

/** So long the DJ may take to join and to find the song. */
const WARM_UP_MS = 40_000;

interface RecordPlayerProps {
  ownerId: string;
  /** The person looking at it owns the Den. */
  owner: boolean;
  /** Grows when somebody changed the uploaded tracks. */
  version: number;
  onClose: () => void;
}

export interface MusicAction {
  busy: boolean;
  /** `done` is said when it worked, and `elsewhere` is as with `useAction`. */
  run(task: () => unknown, done?: string, elsewhere?: string): Promise<boolean>;
}

/** Music for everyone in the Den. */
export function RecordPlayer({ ownerId, owner, version, onClose }: RecordPlayerProps) {
  const [tab, setTab] = useState<'dj' | 'tracks'>('dj');
  const place = `song for ${ownerId}`;
  const [query, setQuery] = useKeptText(place);
  const [done, setDone] = useState('');
  const { busy, error, run } = useAction(place);
  const music = useMusicStore((state) => state.byChannel[ownerId]);
  const complaint = useMusicStore((state) => state.errors[ownerId]);
  const { askedAt, isWarmingUp, startWarmUp } = useWarmUp();
  const tracks = useDenList(() => api.denTracks(ownerId), version);

  const action: MusicAction = {
    busy,
    async run(task, words = '', elsewhere) {
      setDone('');
      const worked = await run(task, 'Something went wrong.', elsewhere);
      if (worked) setDone(words);
      return worked;
    },
  };
  const djError = complaint && complaint.at >= askedAt ? complaint.message : '';
  const asked = useRef('');
  // The DJ finds out only later that it can't play something.
  useEffect(() => {
    if (djError && isWarmingUp) setQuery((now) => now || asked.current);
  }, [djError, isWarmingUp]);
  const problem = error ?? (tracks.failed ? 'Could not load the playlist.' : done ? '' : djError);
  const current = music?.current;
  const count = tracks.value?.length;
  const content = useSettledBelow(current ? 2 : music?.queue.length ? 1 : 0);

  return (
    <SidePanel
      label="Music"
      closeLabel="Close music"
      className={styles.player}
      onClose={onClose}
      header={
        <>
          <RecordDeck playing={!!current && !music?.paused} />
          <small>RECORD PLAYER</small>
          <h2>Music</h2>
          <p className="cut">
            {current
              ? `${music.paused ? 'Paused' : 'Now playing'}: ${current.title}`
              : 'Pick something to play for everyone in the room.'}
          </p>
        </>
      }
    >
      <div ref={content} className={styles.content}>
        <NowPlayingBar channelId={ownerId} variant="panel" />
        {current && <RecordPlayerTransport ownerId={ownerId} state={music} />}
        <Segmented
          fill
          label="Music source"
          value={tab}
          onChange={setTab}
          options={[
            { value: 'dj', label: '🎧 Ask the DJ' },
            { value: 'tracks', label: `💿 Uploaded tracks${count === undefined ? '' : ` ${count}`}` },
          ]}
        />
        {tab === 'dj' ? (
          <AskTheDj
            ownerId={ownerId}
            query={query}
            setQuery={setQuery}
            action={action}
            waits={!current && !djError && isWarmingUp}
            onAsked={(request) => {
              asked.current = request;
              startWarmUp();
            }}
          />
        ) : (
          <UploadedTracks
            ownerId={ownerId}
            tracks={tracks.value}
            owner={owner}
            action={action}
            reload={tracks.reload}
          />
        )}
        {problem ? (
          <ErrorNote>{problem}</ErrorNote>
        ) : (
          done && (
            <p className={styles.done} role="status">
              {done}
            </p>
          )
        )}
      </div>
    </SidePanel>
  );
}

/**
 * The controls of a song come and go above the rest, which makes room for them. As others start or stop the music, "Play"
 * for one track would give way to "Remove" for another.
 *
 * @param above how much of them there is
 */
function useSettledBelow(above: number) {
  const content = useRef<HTMLDivElement>(null);
  const before = useRef(above);
  useLayoutEffect(() => {
    if (above === before.current) return;
    before.current = above;
    settlePanel(content.current);
  }, [above]);
  return content;
}

/** When the DJ was last asked, which tells old complaints from new ones, and whether it may still be on its way. */
function useWarmUp() {
  const [askedAt, setAskedAt] = useState(0);
  const [isWarmingUp, setWarmingUp] = useState(false);
  useEffect(() => {
    if (!askedAt) return;
    const timer = setTimeout(() => setWarmingUp(false), WARM_UP_MS);
    return () => clearTimeout(timer);
  }, [askedAt]);
  const startWarmUp = () => {
    setAskedAt(Date.now());
    setWarmingUp(true);
  };
  return { askedAt, isWarmingUp, startWarmUp };
}
