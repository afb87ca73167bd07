/*
 * Lets a person add a title by hand to a given collection. Title and genres live here and are gone
 * once the dialog is unmounted, while the kind belongs to the parent, which can thus offer the
 * last choice again. A submit runs addTitle as an action and passes the collection it returns to
 * onAdded. The dialog does not close itself after that, so the parent has to do it.
 */
import { useId, useRef, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { Field } from '@/core/ui/Field';
import { useAction } from '@/core/ui/hooks/useAction';
import { SelectBox } from '@/core/ui/SelectBox';
import type { WatchCollection, WatchKind } from '@/core/wire/watch';
import { WatchModal } from '../kit/WatchModal';
import { watchErrorText } from '../watchApi';
import { splitGenres } from '../watchTerms';
import { addTitle } from './saveCollection';

interface AddTitleDialogProps {
  collection: WatchCollection;
  /** As chosen the last time. */
  kind: WatchKind;
  onKind: (kind: WatchKind) => void;
  onAdded: (collection: WatchCollection) => void;
  onClose: () => void;
}

const KINDS = [
  ['tv', 'TV show'],
  ['movie', 'Movie'],
] as const;

/** For what the catalogue does not know. */
export function AddTitleDialog({ collection, kind, onKind, onAdded, onClose }: AddTitleDialogProps) {
  // The submit button sits in the modal's foot, outside the form, and is tied to it by this id.
  // The second id joins the label to the select box.
  const [formId, kindId] = [useId(), useId()];
  const titleField = useRef<HTMLInputElement>(null);
  const { busy, error, run } = useAction();
  const [title, setTitle] = useState('');
  const [genres, setGenres] = useState('');

  // A null tmdbId marks the entry as one without a catalog title. If addTitle fails, onAdded is
  // not called, and what was typed stays in the fields for another try.
  const add = () =>
    run(
      async () =>
        onAdded(await addTitle(collection, { kind, tmdbId: null, title, genres: splitGenres(genres) })),
      watchErrorText,
    );

  return (
    <WatchModal
      compact
      label="Add a manual title"
      onClose={onClose}
      busy={busy}
      unsaved={!!(title || genres)}
      initialFocus={titleField}
      foot={
        <Button type="submit" form={formId} variant="primary" aria-disabled={busy} disabled={!title.trim()}>
          {busy ? 'Adding...' : 'Add title'}
        </Button>
      }
    >
      <form
        id={formId}
        className="stack"
        onSubmit={(event) => {
          // Keeps the browser from sending the form itself and loading the page anew. Enter in a
          // field comes this way too, but not with a blank title, as a disabled submit button also
          // blocks that.
          event.preventDefault();
          void add();
        }}
      >
        <p className="dim">
          For a title you cannot find in Discover. Manual entries do not have catalog artwork, episode lists
          or viewing-provider data.
        </p>
        <Field
          ref={titleField}
          label="Manual title"
          required
          maxLength={200}
          placeholder="A show, anime, documentary..."
          readOnly={busy}
          value={title}
          onChange={(event) => setTitle(event.target.value)}
        />
        <div className="field">
          <label htmlFor={kindId}>Type</label>
          <SelectBox id={kindId} options={KINDS} value={kind} disabled={busy} onChange={onKind} />
        </div>
        <Field
          label="Genres (optional)"
          maxLength={509}
          placeholder="Drama, Documentary..."
          readOnly={busy}
          value={genres}
          onChange={(event) => setGenres(event.target.value)}
        />
        {error && <ErrorNote>{error}</ErrorNote>}
      </form>
    </WatchModal>
  );
}
