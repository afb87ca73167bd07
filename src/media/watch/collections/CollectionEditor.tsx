/*
 * Edits the name and description of a collection, or creates one when none is given. The fields
 * show the collection's present values with the person's edits laid over them, so a field left
 * alone follows changes from elsewhere. On saving, just the changed fields are sent, and check
 * compares them with the latest state to notice a field that was changed elsewhere too. The saved
 * collection goes to onSaved, and closing is left to the parent.
 */
import { useId, useRef, useState } from 'react';
import { addOnce } from '@/core/messages/addOnce';
import { ownChanges } from '@/core/state/ownChanges';
import { refuseOvertaken } from '@/core/state/refuseOvertaken';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { Field, TextArea } from '@/core/ui/Field';
import { useAction } from '@/core/ui/hooks/useAction';
import type { WatchCollection } from '@/core/wire/watch';
import { WatchModal } from '../kit/WatchModal';
import { watchApi, watchErrorText } from '../watchApi';
import { saveCollection } from './saveCollection';

interface CollectionEditorProps {
  /** Without one, a new one is made. */
  collection?: WatchCollection;
  /** Those there are already, once that is known. */
  others?: readonly WatchCollection[] | undefined;
  onSaved: (collection: WatchCollection) => void;
  onClose: () => void;
}

/** A collection's name and what it is for. */
export function CollectionEditor({ collection, others, onSaved, onClose }: CollectionEditorProps) {
  const formId = useId();
  const nameField = useRef<HTMLInputElement>(null);
  const { busy, error, run } = useAction();
  const now = { name: collection?.name ?? '', description: collection?.description ?? '' };
  // Only what differs is there, so that the rest follows what another device does meanwhile.
  const [edits, setEdits] = useState<Partial<typeof now>>({});
  const { name, description } = { ...now, ...edits };
  /** What the edits are to replace, as far as the person knows. */
  const known = useRef(now);
  // A field that is not being edited keeps up with the collection; once edited, its last seen
  // value stands still. If "Films" is being renamed here and becomes "Cinema" elsewhere, known
  // still says "Films", and that is how the clash is found.
  if (edits.name === undefined) known.current.name = now.name;
  if (edits.description === undefined) known.current.description = now.description;
  const edit = (change: typeof edits) => setEdits(ownChanges({ name, description, ...change }, now));
  // Compared anew on each render, since the collection may have caught up with an edit. If
  // "Cinema" was typed here and then arrives from another device, nothing is left to save.
  const changes = ownChanges({ name, description }, now);

  function check(latest: WatchCollection) {
    const last = known.current;
    // Has to come before the comparison. When the save is refused, the next press is measured
    // against this newer state and no longer against the one the person started from.
    known.current = { name: latest.name, description: latest.description };
    refuseOvertaken(changes, last, known.current);
  }
  const save = () =>
    run(async () => {
      const saved = collection
        ? await saveCollection(collection.id, changes, check)
        : await addOnce(() => watchApi.create(name, description), {
            known: others,
            load: watchApi.library,
            // The new collection is recognised by its trimmed name, so " Films " is looked for as
            // "Films", although create is given the name as typed.
            isThis: (one) => one.name === name.trim(),
          });
      onSaved(saved);
    }, watchErrorText);

  return (
    <WatchModal
      compact
      label={collection ? 'Edit collection' : 'New collection'}
      onClose={onClose}
      busy={busy}
      unsaved={Object.keys(changes).length > 0}
      initialFocus={nameField}
      foot={
        <Button type="submit" form={formId} variant="primary" aria-disabled={busy} disabled={!name.trim()}>
          {busy ? 'Saving...' : 'Save collection'}
        </Button>
      }
    >
      <form
        id={formId}
        className="stack"
        onSubmit={(event) => {
          event.preventDefault();
          void save();
        }}
      >
        <Field
          ref={nameField}
          label="Name"
          required
          maxLength={80}
          readOnly={busy}
          value={name}
          onChange={(event) => edit({ name: event.target.value })}
        />
        <TextArea
          label="Description"
          maxLength={300}
          readOnly={busy}
          value={description}
          onChange={(event) => edit({ description: event.target.value })}
        />
        {error && <ErrorNote>{error}</ErrorNote>}
      </form>
    </WatchModal>
  );
}
