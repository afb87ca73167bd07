/*
 * Lets the person choose a collection or name a new one. The choice and the name live in `saving`,
 * so other parts that get the same object see them too. If the lists failed to load, an error with
 * a retry takes the place of both controls.
 */
import { useId } from 'react';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { Field } from '@/core/ui/Field';
import { SelectBox } from '@/core/ui/SelectBox';
import type { TitleSaving } from './useTitleSaving';

/** Which collection titles are saved to. */
export function SaveControls({ label, saving }: { label: string; saving: TitleSaving }) {
  const id = useId();
  // An empty `collectionId` stands for a new collection: it selects the first option, and the name
  // field shows only then, once the lists are ready.
  const { lists, collections, collectionId, busy } = saving;
  if (lists.state === 'failed') return <ErrorNote onRetry={lists.reload}>{lists.error}</ErrorNote>;
  return (
    <>
      <div className="field">
        <label htmlFor={id}>{label}</label>
        <SelectBox
          id={id}
          label="Save to collection"
          disabled={busy || lists.state === 'loading'}
          options={[
            ['', lists.state === 'loading' ? 'Loading collections...' : 'Create a new collection'],
            ...collections.map(({ id: value, name }) => [value, name] as const),
          ]}
          value={collectionId}
          onChange={saving.choose}
        />
      </div>
      {lists.state === 'ready' && !collectionId && (
        <Field
          label="New collection name"
          placeholder="My watchlist"
          maxLength={80}
          disabled={busy}
          value={saving.newName}
          onChange={(event) => saving.setNewName(event.target.value)}
        />
      )}
    </>
  );
}
