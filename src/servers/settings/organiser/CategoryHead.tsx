import { Check, Pencil } from 'lucide-react';
import { useState } from 'react';
import { api } from '@/core/api/api';
import type { ServerLayout } from '@/core/servers/serverLists';
import { IconButton } from '@/core/ui/IconButton';
import type { ChannelCategory } from '@/core/wire/servers';
import { useFocusBack } from '../useFocusBack';
import { orderedCategories, withCategoryMoved } from './channelOrder';
import { DeleteButton } from './DeleteButton';
import { InlineForm } from './InlineForm';
import { MoveButtons } from './MoveButtons';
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

  const renameButton = useFocusBack(opened.categoryName === id);

  function move(step: 1 | -1) {
    const next = withCategoryMoved(layout, id, step);
    const order = orderedCategories(next).map((one) => one.id);
    organiser.arrange(next, () => api.reorderCategories(serverId, order));
  }

  if (opened.categoryName === id) return <NameForm organiser={organiser} category={category} />;
  return (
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
      {!isBots && (
        <>
          <IconButton
            ref={renameButton}
            size="s"
            label="Rename category"
            icon={<Pencil className="s" />}
            onClick={() => open('categoryName', id)}
          />
          <DeleteButton
            label="Delete category"
            asking={opened.categoryDeletion === id}
            busy={busy}
            onAsk={() => open('categoryDeletion', id)}
            onCancel={() => close('categoryDeletion')}
            onDelete={() => void organiser.change(() => api.deleteCategory(serverId, id))}
          />
        </>
      )}
    </>
  );
}

function NameForm({ organiser, category }: Pick<CategoryHeadProps, 'organiser' | 'category'>) {
  const [name, setName] = useState(category.name);
  const close = () => organiser.close('categoryName');

  function save() {
    const wanted = name.trim();
    if (!wanted) return close();
    void organiser.change(() => api.renameCategory(organiser.serverId, category.id, wanted), close);
  }

  return (
    <InlineForm label="Rename category" className="grow" onSubmit={save} onCancel={close}>
      <TextField label="Category name" value={name} onChange={setName} takesFocus />
      <IconButton type="submit" label="Save" icon={<Check className="s" />} disabled={organiser.busy} />
    </InlineForm>
  );
}
