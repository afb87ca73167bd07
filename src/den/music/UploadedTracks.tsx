import { Play, Upload, X } from 'lucide-react';
import { type ChangeEvent, useRef } from 'react';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { getHubConnection } from '@/core/hub/hub';
import { answerOf } from '@/core/messages/assuredDelivery';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import { settleMoved } from '@/core/ui/settleMoved';
import type { DenTrack } from '@/core/wire/dens';
import { useMusicStore } from '@/voice/musicStore';
import { useDenVisitStore } from '../denVisitStore';
import { queueOnce } from './queueOnce';
import type { MusicAction } from './RecordPlayer';
import styles from './RecordPlayer.module.css';

interface UploadedTracksProps {
  ownerId: string;
  /** Undefined until they are loaded. */
  tracks: DenTrack[] | undefined;
  owner: boolean;
  action: MusicAction;
  reload: () => Promise<void>;
}

export function UploadedTracks({ ownerId, tracks, owner, action, reload }: UploadedTracksProps) {
  const { busy, run } = action;
  /** The next track to queue. Whoever tries again after a refusal wants none twice. */
  const playingAll = useRef({ stops: -1, next: 0 });

  const play = (index: number) =>
    queueOnce(ownerId, () => getHubConnection().invoke('DenMusicPlayTrack', index));

  /** In another Den, that owner's tracks would play. */
  const isHere = () => useDenVisitStore.getState().open?.id === ownerId;

  async function playAll(count: number) {
    const { stops } = useMusicStore.getState();
    if (playingAll.current.stops !== stops) playingAll.current = { stops, next: 0 };
    for (const all = playingAll.current; all.next < count && isHere(); all.next++) {
      // It would begin again for everybody.
      if (useMusicStore.getState().stops !== stops)
        throw new Error('The music was stopped before every track was queued.');
      await play(all.next);
    }
    playingAll.current.next = 0;
  }
  /** The server knows them by their place, and another device may have added or removed some. */
  async function makeSure(index: number) {
    const now = await api.denTracks(ownerId);
    if (now.length === tracks?.length && now[index]?.title === tracks[index]?.title) return;
    await reload();
    throw new Error('The tracks have changed. Please try again.');
  }
  async function playOne(index: number) {
    await makeSure(index);
    if (isHere()) await play(index);
  }
  /** The places of the others shift, so nothing else may be removed before the list is known anew. */
  async function remove(index: number) {
    await makeSure(index);
    try {
      await api.deleteDenTrack(index);
    } catch (reason) {
      // When the line breaks, it may be gone all the same, and another try would remove the next one.
      if (!(reason instanceof ApiError)) await answerOf(() => api.denTracks(ownerId));
      throw reason;
    } finally {
      await reload();
    }
  }
  function upload({ target }: ChangeEvent<HTMLInputElement>) {
    const file = target.files?.[0];
    target.value = '';
    if (file) void run(() => api.uploadDenTrack(file), 'Uploaded.', `“${file.name}” was not uploaded`);
  }

  return (
    <div className={styles.sheet}>
      {tracks && tracks.length > 1 && (
        <Button
          aria-label={`▶ Play all ${tracks.length} tracks`}
          disabled={busy}
          onClick={() => void run(() => playAll(tracks.length), 'Queued every track.')}
        >
          <Play aria-hidden /> Play all {tracks.length} tracks
        </Button>
      )}
      {!tracks ? (
        <p className={styles.none}>Loading…</p>
      ) : tracks.length === 0 ? (
        <p className={styles.none}>
          <b aria-hidden>💿</b>
          {owner ? 'No tracks yet. Upload your own music below.' : 'The owner has not uploaded any tracks.'}
        </p>
      ) : (
        <ol ref={settleMoved} className={styles.tracks}>
          {tracks.map(({ title }, index) => (
            // Other rows once a track is gone: the second half of a double click would remove the next one.
            <li key={`${tracks.length} ${index}`}>
              <span>{index + 1}</span>
              <b className="grow cut" title={title}>
                {title}
              </b>
              <IconButton
                size="s"
                icon={<Play />}
                label={`Play ${title}`}
                title="Play"
                disabled={busy}
                onClick={() =>
                  void run(() => playOne(index), 'Added to the queue.', `“${title}” was not queued`)
                }
              />
              {owner && (
                <IconButton
                  size="s"
                  icon={<X />}
                  label={`Remove ${title}`}
                  title="Remove"
                  disabled={busy}
                  onClick={() => void run(() => remove(index))}
                />
              )}
            </li>
          ))}
        </ol>
      )}
      {owner && (
        <label className={styles.upload}>
          <Upload aria-hidden />
          <span>
            <b>Upload audio</b>
            <small>MP3, WAV, OGG, M4A or FLAC · up to 40 MB · 30 tracks</small>
          </span>
          <input
            type="file"
            className="sr"
            accept=".mp3,.wav,.ogg,.m4a,.flac,audio/*"
            disabled={busy}
            onChange={upload}
          />
        </label>
      )}
    </div>
  );
}
