/*
 * Draws the head of one category: its name or the form that renames it, the move buttons, the
 * question before deleting and a menu. What is open is kept in the shared organiser as an id for
 * each kind, and the head compares those ids with its own. Moves go through organiser.arrange,
 * deleting and renaming through organiser.change. Renaming first loads the categories afresh, so
 * that a name given by others is not replaced unseen.
 */
import { Check, Pencil, Trash2 } from 'lucide-react';
import { useRef, useState } from 'react';
import { api } from '@/core/api/api';
import type { ServerLayout } from '@/core/servers/serverLists';
import { refuseOvertaken } from '@/core/state/refuseOvertaken';
import { MenuItem } from '@/core/ui/ContextMenu';
import { IconButton } from '@/core/ui/IconButton';
import type { ChannelCategory } from '@/core/wire/servers';
import { ConfirmDelete } from './ConfirmDelete';
import { orderedCategories, withCategoryMoved } from './channelOrder';
import { InlineForm } from './InlineForm';
import { MoveButtons } from './MoveButtons';
import { RowMenu } from './RowMenu';
import { TextField } from './TextField';
import type { Organiser } from './useOrganiser';

interface CategoryHeadProps {
  organiser: Organiser;
  layout: ServerLayout;
  category: ChannelCategory;
  index: number;
}

/** A category's name, with what can be done to the category. */
export function CategoryHead({ organiser, layout, category, index }: CategoryHeadProps) {
  const { serverId, busy, opened, open, close } = organiser;
  const { id, name, isBots } = category;

  function move(step: 1 | -1) {
    // The first function derives the new layout from the one it is handed, the second sends all
    // ids in the resulting order. If the layout handed in reads Talk, Games, Old, Music, moving
    // Games by -1 sends Games, Talk, Old, Music.
    organiser.arrange(
      (now) => withCategoryMoved(now, id, step),
      (next) =>
        api.reorderCategories(
          serverId,
          orderedCategories(next).map((one) => one.id),
        ),
    );
  }

  const isRenaming = opened.categoryName === id;
  const isDeleting = opened.categoryDeletion === id;
  return (
    <>
      {isRenaming ? (
        <NameForm organiser={organiser} category={category} />
      ) : (
        <>
          <h2 className="cut">{name}</h2>
          {isBots && (
            <span className="tag" title="Auto-managed category for bot channels">
              Auto
            </span>
          )}
          <span className="grow" />
          <MoveButtons
            label="Move category"
            index={index}
            count={layout.categories.length}
            busy={busy}
            onMove={move}
          />
          {isDeleting && (
            <ConfirmDelete
              busy={busy}
              onCancel={() => close('categoryDeletion')}
              onDelete={() => void organiser.change(() => api.deleteCategory(serverId, id))}
            />
          )}
        </>
      )}
      {!isBots && (
        <RowMenu name={name} isAway={isRenaming || isDeleting}>
          <MenuItem icon={<Pencil />} onSelect={() => open('categoryName', id)}>
            Rename category
          </MenuItem>
          <MenuItem icon={<Trash2 />} danger onSelect={() => open('categoryDeletion', id)}>
            Delete category
          </MenuItem>
        </RowMenu>
      )}
    </>
  );
}

function NameForm({ organiser, category }: Pick<CategoryHeadProps, 'organiser' | 'category'>) {
  // Taken once when the form appears. A rename by others therefore does not turn an untouched
  // field into an unsaved one, and saving that field just closes the form.
  const [before, setBefore] = useState(category.name);
  const [name, setName] = useState(before);
  const field = useRef<HTMLInputElement>(null);
  /** As it was when the person began to change it, or was told that others have. */
  const known = useRef({ name: before });
  const close = () => organiser.close('categoryName');

  function save() {
    const wanted = name.trim();
    // Somebody else may have renamed it meanwhile.
    if (!wanted || name === before) return close();
    void organiser.change(
      async () => {
        const categories = await api.serverCategories(organiser.serverId);
        // known moves on before the check, so one foreign change is refused once. With Talk known,
        // Lounge loaded and Chat wanted, the first press is refused and leaves Lounge as known;
        // the second finds Lounge unchanged and sends Chat. If the category is gone from the list,
        // the last known name stays.
        const last = known.current;
        known.current = categories.find(({ id }) => id === category.id) ?? last;
        refuseOvertaken({ name: wanted }, { name: last.name }, { name: known.current.name });
        await api.renameCategory(organiser.serverId, category.id, wanted);
        // Without this, the next save from a form that stayed open would take the person's own
        // rename for somebody else's.
        known.current = { name: wanted };
      },
      () => {
        // What was typed on during the request now counts as unsaved against the name just stored.
        setBefore(wanted);
        // Whoever types on meanwhile goes on.
        if (field.current?.value === name) close();
      },
    );
  }

  return (
    <InlineForm
      label="Rename category"
      unsaved={name !== before}
      className="grow"
      onSubmit={save}
      onCancel={close}
    >
      <TextField ref={field} label="Category name" value={name} onChange={setName} takesFocus />
      <IconButton type="submit" label="Save" icon={<Check className="s" />} disabled={organiser.busy} />
    </InlineForm>
  );
}
