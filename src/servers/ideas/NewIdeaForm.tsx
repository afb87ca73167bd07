/*
 * Draws the form for a new idea but keeps none of its content: the draft, the upload state and the
 * posting all come from the `useNewIdea` result that the parent passes in. Each change goes back
 * through `edit` with just the field concerned. Pictures take a detour through a hidden file input
 * to `addImages`, and the draft holds them as URLs.
 */
import { Plus, X } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { IconButton } from '@/core/ui/IconButton';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { sendNoHalf } from '@/core/ui/sendNoHalf';
import styles from './NewIdeaForm.module.css';
import { MAX_IMAGES, type useNewIdea } from './useNewIdea';

/**
 * As `maxLength` this limits what is typed or pasted, counted in UTF-16 units, so an emoji may
 * take two or more.
 */
const MAX_TITLE_LENGTH = 80;
const MAX_BODY_LENGTH = 1000;
/**
 * Both endings and media types are listed. `accept` only guides the file chooser; a person can
 * still pick something else there.
 */
const ACCEPTED = '.jpg,.jpeg,.png,.webp,image/jpeg,image/png,image/webp';

interface NewIdeaFormProps {
  /**
   * Created by the parent, so the draft outlives this form when it is hidden and shown again.
   */
  idea: ReturnType<typeof useNewIdea>;
  /**
   * Asks the parent to hide the form; nothing here empties the draft.
   */
  onCancel: () => void;
}

export function NewIdeaForm({ idea, onCancel }: NewIdeaFormProps) {
  // Images are told apart by URL, both as React key and on removal, so removing one takes out
  // every entry with the same URL.
  const { draft, edit, post, canPost, posting, error, uploading, addImages } = idea;
  const title = useRef<HTMLInputElement>(null);
  // The visible button passes its click on to this hidden input, which opens the file chooser.
  const chooser = useRef<HTMLInputElement>(null);
  // Runs once on mount, so later renders do not pull the focus back to the title from the details.
  useEffect(() => title.current?.focus(), []);

  return (
    <form
      className={styles.form}
      onSubmit={(event) => {
        // Otherwise the browser would submit the form itself and load a new page.
        event.preventDefault();
        post();
      }}
    >
      <div className={styles.words}>
        <span className="input">
          <input
            ref={title}
            aria-label="Suggestion title"
            placeholder="Short title, e.g. “Dark mode for rooms”"
            maxLength={MAX_TITLE_LENGTH}
            autoComplete="off"
            value={draft.title}
            onChange={({ target }) => edit({ title: target.value })}
            onKeyDown={sendNoHalf}
          />
        </span>
        <span className="input tall">
          <textarea
            aria-label="Suggestion details"
            placeholder="Why would it help? (optional)"
            rows={3}
            maxLength={MAX_BODY_LENGTH}
            value={draft.body}
            onChange={({ target }) => edit({ body: target.value })}
          />
        </span>
      </div>
      <div className={styles.images}>
        {draft.images.map((url, index) => (
          <span key={url}>
            {/* biome-ignore lint/a11y/noRedundantAlt: nothing else is known of it */}
            <img src={mediaUrl(url)} alt={`Attached image ${index + 1}`} />
            <IconButton
              label={`Remove image ${index + 1}`}
              size="s"
              icon={<X className="s" />}
              onClick={() => edit({ images: draft.images.filter((one) => one !== url) })}
            />
          </span>
        ))}
        {draft.images.length < MAX_IMAGES && (
          <button type="button" disabled={uploading} onClick={() => chooser.current?.click()}>
            {uploading ? (
              'Uploading…'
            ) : (
              <>
                <Plus className="s" aria-hidden />
                Add images
              </>
            )}
          </button>
        )}
        <input
          ref={chooser}
          type="file"
          multiple
          hidden
          accept={ACCEPTED}
          onChange={({ target }) => {
            // Copied into an array first, because emptying the input below takes its file list
            // away.
            const files = [...(target.files ?? [])];
            // Emptied, so that the same files can be chosen again.
            target.value = '';
            // Not awaited: the progress comes back through `uploading`, which also disables the
            // button meanwhile.
            void addImages(files);
          }}
        />
        <small>
          {draft.images.length}/{MAX_IMAGES} images
        </small>
      </div>
      {error && <ErrorNote className={styles.error}>{error}</ErrorNote>}
      <footer>
        <small className="num">
          {draft.body.length}/{MAX_BODY_LENGTH}
        </small>
        <span className="grow" />
        <Button variant="quiet" onClick={onCancel}>
          Cancel
        </Button>
        <Button variant="primary" type="submit" disabled={!canPost}>
          {posting ? 'Posting…' : 'Post suggestion'}
        </Button>
      </footer>
    </form>
  );
}
