/*
 * Lists a server's sounds with a search, or shows the upload form in their place while a draft
 * exists for that server. The draft store decides between the two: "Add" begins a draft, and
 * "Cancel" or a finished save ends it, which also loads the list again. A failed load offers a
 * retry and repeats itself when the line is back. Pads that come up where something else stood are
 * marked as sudden.
 */
import { AudioLines, Plus } from 'lucide-react';
import { type RefObject, useCallback, useEffect, useState } from 'react';
import { voiceApi } from '@/core/api/voiceApi';
import { onLineBack } from '@/core/hub/onLineBack';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { Popover } from '@/core/ui/Popover';
import { SearchField } from '@/core/ui/SearchField';
import { settleMoved } from '@/core/ui/settleMoved';
import styles from './SoundboardPanel.module.css';
import { SoundPad } from './SoundPad';
import { SoundUploadForm } from './SoundUploadForm';
import { SoundVolumeButton } from './SoundVolumeButton';
import { beginSound, endSound, useSoundDraft } from './soundDraft';
import { MAX_SOUND_SECONDS } from './soundFile';

interface SoundboardPanelProps {
  anchor: RefObject<HTMLElement | null>;
  serverId: string;
  /**
   * Compared with the creator of each sound; only their own get a delete button.
   */
  currentUserId: string;
  onClose: () => void;
}

/** A server's clips: whoever presses one plays it to everybody in the channel. */
export function SoundboardPanel({ anchor, serverId, currentUserId, onClose }: SoundboardPanelProps) {
  // Selects a mere yes or no, so typing in the form does not render the whole panel anew.
  const adding = useSoundDraft((drafts) => !!drafts[serverId]);
  // Nothing of it is shown while a sound is added, which belongs to it afterwards.
  const list = useLoaded(
    useCallback(async () => (adding ? [] : voiceApi.listSounds(serverId)), [serverId, adding]),
  );
  const { state, reload } = list;
  const hasFailed = state === 'failed';
  // Listens only while the load has failed; what onLineBack returns ends the listening.
  useEffect(() => (hasFailed ? onLineBack(reload) : undefined), [hasFailed, reload]);
  // Whoever presses “Saving…” or “Retry” once more must not play or delete the sound that comes into its place.
  const [isSudden, setSudden] = useState(adding);
  // Set while rendering, so that no pad is painted without the mark first. It is never taken back
  // while the panel is open, and the check for it keeps the renders from going round endlessly.
  if ((adding || hasFailed) && !isSudden) setSudden(true);
  const [search, setSearch] = useState('');

  // Also empty while loading or after a failure, so the note that there are none asks for the
  // ready state as well.
  const sounds = list.state === 'ready' ? list.value : [];
  const words = search.trim().toLowerCase();
  // "  KET " finds "Kettle", and an empty search finds every sound.
  const found = sounds.filter(({ name }) => name.toLowerCase().includes(words));

  async function remove(soundId: string) {
    // The list is loaded again even if deleting failed, so it shows what the server still has.
    await voiceApi.deleteSound(soundId).catch(() => undefined);
    reload();
  }

  return (
    <Popover
      anchor={anchor}
      label="Soundboard"
      side="top"
      className={cx('phone-sheet', styles.panel)}
      onClose={onClose}
    >
      <header className="row">
        <AudioLines className="s" aria-hidden />
        <h3 className="grow">Soundboard</h3>
        <Button size="s" onClick={() => (adding ? endSound : beginSound)(serverId)}>
          {adding ? (
            'Cancel'
          ) : (
            <>
              <Plus className="s" aria-hidden /> Add
            </>
          )}
        </Button>
      </header>
      {adding && <SoundUploadForm serverId={serverId} onDone={() => endSound(serverId)} />}
      {!adding && hasFailed && <ErrorNote onRetry={reload}>{list.error}</ErrorNote>}
      {!adding && state === 'ready' && sounds.length === 0 && (
        <p className={styles.empty}>
          No sounds yet. Add a short clip (max {MAX_SOUND_SECONDS}s) to get started.
        </p>
      )}
      {!adding && sounds.length > 0 && (
        <>
          <div className="row">
            <span className="grow">
              <SearchField label="Find the perfect sound" value={search} onChange={setSearch} takesFocus />
            </span>
            <SoundVolumeButton />
          </div>
          {found.length === 0 && <p className={styles.empty}>No sounds match “{search}”.</p>}
          <div ref={settleMoved} className={cx(styles.pads, isSudden && 'sudden')}>
            {found.map((sound) => (
              <SoundPad
                key={sound.id}
                sound={sound}
                onDelete={sound.createdById === currentUserId ? () => void remove(sound.id) : undefined}
              />
            ))}
          </div>
        </>
      )}
    </Popover>
  );
}
