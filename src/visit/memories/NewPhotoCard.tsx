/*
 * Offers to take or upload a photo and, once `photo.shot` holds one, shows it as a polaroid with a
 * caption field instead. Picture and caption live in `photo`, which comes from the panel, and not
 * in these components. Pinning first uploads the file and then adds its address to the room; the
 * outcome decides whether `photo` is dropped or kept.
 */
import { Camera, Upload } from 'lucide-react';
import { useRef } from 'react';
import { api } from '@/core/api/api';
import { uploadFile } from '@/core/api/upload';
import { addOnce } from '@/core/messages/addOnce';
import { Button } from '@/core/ui/Button';
import { useObjectUrl } from '@/core/ui/hooks/useObjectUrl';
import { sendNoHalf } from '@/core/ui/sendNoHalf';
import { PICTURE_TYPES } from './boardPicture';
import styles from './Polaroid.module.css';
import type { MemoryActions } from './useMemories';
import type { NewPhoto } from './useNewPhoto';

interface NewPhotoCardProps {
  photo: NewPhoto;
  roomId: string;
  actions: MemoryActions;
}

export function NewPhotoCard(props: NewPhotoCardProps) {
  const { photo, actions } = props;
  // Has to stay above the early return, as React needs the same hooks in the same order on each
  // render.
  const chooser = useRef<HTMLInputElement>(null);
  if (photo.shot) return <NewPhotoForm {...props} shot={photo.shot} />;
  return (
    <div className={styles.pair}>
      <Button variant="primary" onClick={photo.take}>
        <Camera aria-hidden /> Take photo
      </Button>
      <Button disabled={actions.isBusy} onClick={() => chooser.current?.click()}>
        <Upload aria-hidden /> Upload photo
      </Button>
      <input
        ref={chooser}
        hidden
        type="file"
        accept={PICTURE_TYPES}
        aria-label="Photo to upload"
        onChange={({ target }) => {
          // The list can be null or empty, and `file` is then undefined and nothing is chosen.
          const [file] = target.files ?? [];
          if (file) void photo.choose(file);
          // Without this, choosing the same file a second time would fire no change event. The
          // file itself was taken out before.
          target.value = '';
        }}
      />
    </div>
  );
}

function NewPhotoForm({ photo, shot, roomId, actions }: NewPhotoCardProps & { shot: Blob }) {
  const { caption, setCaption, isPinning, setPinning } = photo;
  const { isBusy, run } = actions;
  const url = useObjectUrl(shot);

  async function pin() {
    // Submitting the form leads here too, so the check does not rest on the disabled button alone.
    if (isBusy) return;
    const file = new File([shot], 'memory.jpg', { type: 'image/jpeg' });
    // Kept apart from `isBusy`, which is also set while another section's request runs. Only
    // pinning makes the caption read-only, since its text is then on the way.
    setPinning(true);
    const isPinned = await run(async () => {
      const { url: imageUrl } = await uploadFile(file);
      // The upload comes first because the photo is recorded by the address it returns. That
      // address is also what identifies the photo in the loaded list, as captions may be empty or
      // alike.
      await addOnce(() => api.addDenPhoto(roomId, { imageUrl, caption: caption.trim() }), {
        known: [],
        load: async () => (await api.denPhotos(roomId)).photos,
        isThis: (one) => one.imageUrl === imageUrl,
      });
    }, 'Your photo was not pinned');
    // Reached after a failure as well, since `run` answers with a boolean; the caption can then be
    // changed before another try.
    setPinning(false);
    // The same call as behind the button for retaking, so a pinned picture makes way for a new
    // one.
    if (isPinned) photo.drop();
    else photo.keep();
  }

  return (
    <form
      className={styles.newPhoto}
      onSubmit={(event) => {
        // Otherwise the browser would submit the form itself and load the page anew.
        event.preventDefault();
        void pin();
      }}
    >
      <figure className={styles.polaroid}>
        {/* biome-ignore lint/a11y/noRedundantAlt: it tells what stands here, not what kind of thing it is */}
        {url && <img src={url} alt="Your new photo" />}
        <figcaption>{caption || <i>Add a caption</i>}</figcaption>
      </figure>
      <label className="field">
        <span>Caption</span>
        <span className="input">
          <input
            maxLength={80}
            placeholder="What was happening?"
            autoComplete="off"
            value={caption}
            // It is pinned as it is.
            readOnly={isPinning}
            onChange={(event) => setCaption(event.target.value)}
            onKeyDown={sendNoHalf}
          />
        </span>
      </label>
      <div className={styles.pair}>
        <Button disabled={isBusy} onClick={photo.drop}>
          Retake
        </Button>
        <Button variant="primary" type="submit" disabled={isBusy}>
          {isBusy ? 'Pinning...' : 'Pin to wall'}
        </Button>
      </div>
    </form>
  );
}
