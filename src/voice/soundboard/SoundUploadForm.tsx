/*
 * Takes a name, an emoji and an audio file, uploads the file and then creates the sound with the
 * url that came back. What is typed lives in the draft store by server, so it and a running save
 * outlast the form; only the error text is the form's own. Each save puts its own AbortController
 * into the draft, and after waiting it compares the two to learn whether it was cancelled.
 */
import { type FormEvent, useState } from 'react';
import { failureText } from '@/core/api/failureText';
import { uploadFile } from '@/core/api/upload';
import { voiceApi } from '@/core/api/voiceApi';
import { addOnce } from '@/core/messages/addOnce';
import { showOnPage } from '@/core/notifications/pageNotices';
import { EmojiChoice } from '@/core/pickers/EmojiChoice';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useFileChooser } from '@/core/ui/hooks/useFileChooser';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import styles from './SoundUploadForm.module.css';
import { changeSound, NEW_SOUND, useSoundDraft } from './soundDraft';
import {
  MAX_SOUND_NAME_LENGTH,
  MAX_SOUND_SECONDS,
  measureAudioDuration,
  soundLengthError,
  soundNameFrom,
} from './soundFile';

/** Adds a clip to a server's soundboard. */
export function SoundUploadForm({ serverId, onDone }: { serverId: string; onDone: () => void }) {
  // Falls back to an empty sound when the draft has ended, since the form can render once more
  // before it goes.
  const { name, emoji, file, saving } = useSoundDraft((drafts) => drafts[serverId]) ?? NEW_SOUND;
  const [error, setError] = useState('');
  const isOpen = useIsOpen();

  const chooser = useFileChooser('audio/*', async (chosen) => {
    setError('');
    // A clip of 5.4 seconds passes and one of 5.6 does not; a refused clip leaves the file chosen
    // before in the draft.
    const tooLong = soundLengthError(await measureAudioDuration(chosen));
    if (tooLong) {
      setError(tooLong);
      return;
    }
    // Read from the store after the wait, because the name of this render may be old by then. A
    // typed name stays; otherwise "song.final.mp3" gives "song.final".
    const typed = useSoundDraft.getState()[serverId]?.name;
    changeSound(serverId, { file: chosen, name: typed || soundNameFrom(chosen.name) });
  });

  async function save(event: FormEvent) {
    event.preventDefault();
    if (!file) return setError('Choose an audio clip first.');
    if (!name.trim()) return setError('Give it a name.');
    setError('');
    // Serves twice: its signal stops the upload, and its identity tells this attempt from a later
    // one.
    const attempt = new AbortController();
    changeSound(serverId, { saving: attempt });
    // Another sound may have been begun meanwhile.
    const isCurrent = () => useSoundDraft.getState()[serverId]?.saving === attempt;
    try {
      const { url } = await uploadFile(file, undefined, undefined, attempt.signal);
      const sound = await addOnce(() => voiceApi.createSound(serverId, name.trim(), emoji, url), {
        known: [],
        // The uploaded url tells whether the sound is already in the list, as a name may occur
        // twice.
        load: () => voiceApi.listSounds(serverId),
        isThis: (one) => one.url === url,
      });
      if (isCurrent()) onDone();
      // Cancelled too late to stay unsent: everybody could play it.
      else await voiceApi.deleteSound(sound.id);
    } catch (failure) {
      // A cancelled upload ends up here too, and nobody needs to be told of it.
      if (!isCurrent()) return;
      const text = failureText(failure, 'Could not save the sound.');
      setError(text);
      // With the form closed, its error note would be seen by nobody.
      if (!isOpen()) showOnPage({ title: `“${name.trim()}” was not added to the sounds`, body: text });
      // Opens the form for another try, with name, emoji and file kept.
      changeSound(serverId, { saving: undefined });
    }
  }

  return (
    <form className={styles.form} onSubmit={save}>
      <EmojiChoice
        shown={emoji}
        count={64}
        onChoose={(chosen) => saving || changeSound(serverId, { emoji: chosen })}
      >
        <label className="input grow">
          <input
            // biome-ignore lint/a11y/noAutofocus: else "Cancel" would have the keyboard in a panel that is opened again.
            autoFocus
            value={name}
            // What is changed meanwhile would be lost with the form.
            readOnly={!!saving}
            maxLength={MAX_SOUND_NAME_LENGTH}
            placeholder="Sound name"
            aria-label="Sound name"
            onChange={(event) => changeSound(serverId, { name: event.target.value })}
          />
        </label>
      </EmojiChoice>
      {chooser.input}
      <Button className="cut" disabled={!!saving} onClick={chooser.open}>
        {file ? `🎵 ${file.name}` : `Choose audio clip (max ${MAX_SOUND_SECONDS}s)`}
      </Button>
      {error && <ErrorNote>{error}</ErrorNote>}
      <Button type="submit" variant="primary" disabled={!!saving}>
        {saving ? 'Saving…' : 'Save sound'}
      </Button>
    </form>
  );
}
