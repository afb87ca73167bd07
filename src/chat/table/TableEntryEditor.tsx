import { useRef, useState } from 'react';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { addOnce } from '@/core/messages/addOnce';
import { addTraced, useArrivedWords } from '@/core/messages/arrivals';
import { useLastWords } from '@/core/notifications/useLastWords';
import { useKeptText } from '@/core/state/useKeptText';
import { Button } from '@/core/ui/Button';
import { DialogActions } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { Field, TextArea } from '@/core/ui/Field';
import type { ChannelTable, ChannelTableColumn, ChannelTableEntry } from '@/core/wire/tables';
import { MAX_CELL_LENGTH } from '@/core/wire/tables';
import { isThere } from '../composer/useLostWords';
import { useAutoGrowTextarea } from '../text/useAutoGrowTextarea';
import { isOutdated } from './isOutdated';
import { SelectField } from './SelectField';
import { TableDialog } from './TableDialog';
import styles from './TableEntryEditor.module.css';
import { useTableSave } from './useTableSave';

interface TableEntryEditorProps {
  channelId: string;
  /** As it is now, with every reload. */
  table: ChannelTable;
  /** The entry to edit, as it was when editing began; none to add one. */
  row?: ChannelTableEntry;
  onClose: () => void;
  /** Loads the table anew. */
  onSaved: () => Promise<void>;
}

export function TableEntryEditor({ channelId, table, row, onClose, onSaved }: TableEntryEditorProps) {
  const userId = useAuthStore((state) => state.user?.id);
  const [{ columns, revision }] = useState(table);
  // Changes to what somebody else has changed since would undo that.
  const place = row ? `entry ${row.id} ${row.revision}` : `new entry ${channelId}`;
  const [kept, keep] = useKeptText(place);
  const [cells, setCells] = useState(() => {
    const begun: ChannelTableEntry['cells'] = kept ? JSON.parse(kept) : (row?.cells ?? {});
    return Object.fromEntries(columns.map(({ id }) => [id, begun[id] ?? '']));
  });
  const saysThis = (one: ChannelTableEntry) =>
    columns.every(({ id }) => (one.cells[id] ?? '').trim() === cells[id]?.trim());
  const isThis = (one: ChannelTableEntry) => one.authorId === userId && saysThis(one);
  useArrivedWords(place, row ? undefined : table.rows, isThis, () => {
    setCells(Object.fromEntries(columns.map(({ id }) => [id, ''])));
    keep('');
  });
  const isOld = isOutdated(table, { revision }, row);

  function change(column: string, value: string) {
    const next = { ...cells, [column]: value };
    setCells(next);
    keep(JSON.stringify(next));
  }
  /** A new entry goes on in the next editor when this one can't save it, or goes with its channel. */
  function close() {
    if (row || !isOld) keep('');
    onClose();
  }

  const { saving, error, outdated, submit } = useTableSave({
    save: async () => {
      const saving = () => api.saveTableRow(channelId, revision, cells, row);
      const load = async () => (await api.channelTable(channelId)).rows;
      // Else its own new revision would look like somebody else's change. It may be the entry of another person.
      if (row)
        return addOnce(saving, { known: [], load, isThis: (one) => one.id === row.id && saysThis(one) });
      return addTraced(place, table.rows, () => addOnce(saving, { known: table.rows, load, isThis }));
    },
    onSaved,
    onClose: close,
    isOutdated: isOld,
  });
  const newest = table.rows.find(({ id }) => id === row?.id);
  useLastWords({
    title: 'Your entry can’t be saved any more',
    words: columns
      .filter(({ id }) => cells[id]?.trim() && cells[id] !== row?.cells[id])
      // A save whose answer was lost has arrived all the same.
      .filter(({ id }) => cells[id] !== newest?.cells[id])
      .map(({ id, name }) => `${name}: ${cells[id]}`)
      .join('\n'),
    // The next editor begins with what somebody else has made of the entry. A chat offers none for a new one.
    isLost: () => !isThere(channelId) || (outdated && (!!row || !table.enabled)),
  });

  return (
    <TableDialog
      title={row ? 'Edit entry' : 'Add entry'}
      busy={saving}
      // Also what was only emptied.
      unsaved={columns.some(({ id }) => cells[id]?.trim() !== (row?.cells[id] ?? '').trim())}
      onClose={close}
    >
      <form className="stack" onSubmit={submit}>
        <fieldset className="stack" disabled={saving}>
          {columns.map((column, index) => (
            <CellField
              key={column.id}
              column={column}
              isFirst={index === 0}
              value={cells[column.id] ?? ''}
              onChange={(value) => change(column.id, value)}
            />
          ))}
        </fieldset>
        {outdated && (
          <ErrorNote>
            This entry or its columns changed. Close and reopen the editor to use the latest version.
          </ErrorNote>
        )}
        {error && <ErrorNote>{error}</ErrorNote>}
        <DialogActions>
          <Button variant="quiet" disabled={saving} onClick={close}>
            Cancel
          </Button>
          <Button variant="primary" type="submit" disabled={saving || outdated}>
            {saving ? 'Saving...' : 'Save entry'}
          </Button>
        </DialogActions>
      </form>
    </TableDialog>
  );
}

interface CellFieldProps {
  column: ChannelTableColumn;
  isFirst: boolean;
  value: string;
  onChange: (value: string) => void;
}

const RATINGS = ['1', '2', '3', '4', '5'];

function CellField({ column: { name, type, options }, isFirst, value, onChange }: CellFieldProps) {
  const oneLine = useRef<HTMLTextAreaElement>(null);
  // After Enter, an entry's name would be out of sight, and look saved: the next one would be written below it.
  useAutoGrowTextarea(oneLine, value);
  switch (type) {
    case 'select':
    case 'rating': {
      const choices = type === 'rating' ? RATINGS : options;
      // An option that has been taken out of the column since stays with the entry until another is chosen.
      const shown = !value || choices.includes(value) ? choices : [...choices, value];
      return (
        <SelectField
          label={name}
          value={value}
          onChange={onChange}
          options={[['', 'Not set'], ...shown.map((choice) => [choice, choice] as const)]}
        />
      );
    }
    case 'checkbox':
      return (
        <label className="check">
          <input
            type="checkbox"
            checked={value === 'true'}
            onChange={(event) => onChange(String(event.target.checked))}
          />
          {name}
        </label>
      );
    case 'text':
      return (
        <TextArea
          ref={isFirst ? oneLine : undefined}
          label={name}
          className={isFirst ? styles.oneLine : undefined}
          rows={isFirst ? 1 : 3}
          maxLength={MAX_CELL_LENGTH}
          value={value}
          onChange={(event) => onChange(event.target.value)}
        />
      );
    default:
      return (
        <Field
          label={name}
          type={type}
          step={type === 'number' ? 'any' : undefined}
          // Years take six digits without it.
          max={type === 'date' ? '9999-12-31' : undefined}
          value={value}
          onChange={(event) => onChange(event.target.value)}
        />
      );
  }
}
