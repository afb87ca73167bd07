/*
 * Edits whether a channel is a chat or a table and, for a table, its entry limit and columns. The
 * form works on a copy taken when it is mounted, and its controls change that copy through one
 * function, so a reload of the table does not overwrite what was typed. The live table still
 * supplies the number of saved entries and the check for outdated settings, which turns saving
 * off. A submit sends the whole config with tidied columns, along with a way to recognise it on
 * the server.
 */
import { Plus } from 'lucide-react';
import { useState } from 'react';
import { api } from '@/core/api/api';
import { addOnce } from '@/core/messages/addOnce';
import { ownChanges } from '@/core/state/ownChanges';
import { keepSame } from '@/core/state/records';
import { Button } from '@/core/ui/Button';
import { DialogActions } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { Field } from '@/core/ui/Field';
import type { ChannelTable, ChannelTableColumn, ChannelTableConfig } from '@/core/wire/tables';
import { MAX_TABLE_COLUMNS, MAX_TABLE_ENTRIES } from '@/core/wire/tables';
import styles from './ChannelTypeEditor.module.css';
import { ColumnEditor } from './ColumnEditor';
import { entryCount, newColumn, watchlistColumns } from './columns';
import { isOutdated } from './isOutdated';
import { SelectField } from './SelectField';
import { TableDialog } from './TableDialog';
import { useTableSave } from './useTableSave';

/**
 * Pairs of value and text, as SelectField takes them. The value "table" stands for enabled being
 * true.
 */
const MODES = [
  ['chat', 'Chat'],
  ['table', 'Table'],
] as const;
const TEMPLATES = [
  ['watchlist', 'Watchlist'],
  ['custom', 'Custom'],
] as const;

interface ChannelTypeEditorProps {
  channelId: string;
  /** As it is now, with every reload. */
  table: ChannelTable;
  onClose: () => void;
  /** Loads the table anew. */
  onSaved: () => Promise<void>;
}

/**
 * Copies the columns and their option lists, so the form shares no array with the loaded table. A
 * table with no columns begins with those of the watchlist, which agrees with the template
 * selected at first.
 */
const editableCopy = ({ enabled, revision, maxRows, columns }: ChannelTable): ChannelTableConfig => ({
  enabled,
  revision,
  maxRows,
  columns: columns.length
    ? columns.map((column) => ({ ...column, options: [...column.options] }))
    : watchlistColumns(),
});

/** As the server keeps a column: people leave blanks and empty lines behind. */
const tidy = (column: ChannelTableColumn): ChannelTableColumn => ({
  ...column,
  name: column.name.trim(),
  options: [...new Set(column.options.map((option) => option.trim()).filter(Boolean))],
});

/**
 * Reads its starting values from the table on the first render only. To begin again from newer
 * settings it has to be mounted anew, which is what the note about outdated settings asks for.
 */
export function ChannelTypeEditor({ channelId, table, onClose, onSaved }: ChannelTypeEditorProps) {
  // The starting point that the unsaved check compares with, so it must not follow later reloads.
  const [before] = useState(() => editableCopy(table));
  const [config, setConfig] = useState(before);
  // Remembers only the choice in the template list. The columns themselves are in config, and
  // editing them does not change this.
  const [template, setTemplate] = useState('watchlist');
  // Merges into the newest state, so two changes made before the next render both count.
  const change = (part: Partial<ChannelTableConfig>) => setConfig((now) => ({ ...now, ...part }));

  const { enabled, maxRows, columns } = config;
  // Comes from the live table, so entries added by others in the meantime count too. With 12
  // entries the limit can't go below 12, and with none it can't go below 1. Any entry at all also
  // locks the removal of columns.
  const saved = entryCount(table);

  const { saving, error, outdated, submit } = useTableSave({
    save: () => {
      // Only what is sent gets tidied, and the form keeps the text as typed. Options "Planned", "
      // Planned " and an empty line are sent as the single option "Planned".
      const wanted = { ...config, columns: columns.map(tidy) };
      return addOnce(() => api.configureChannelTable(channelId, wanted), {
        known: [],
        // Puts the one table into a list, as addOnce is given lists to search. The same copy
        // function gives it the fields of the config, so that the two can be compared.
        load: async () => [{ id: channelId, ...editableCopy(await api.channelTable(channelId)) }],
        // The revision is left out of the comparison, because a table that has been saved may
        // carry another one than was sent. Any other field that ownChanges names means that these
        // are not the settings sent here.
        isThis: (now) => Object.keys(ownChanges(wanted, now)).every((field) => field === 'revision'),
      });
    },
    onSaved,
    onClose,
    isOutdated: isOutdated(table, config),
  });

  // A cleared limit field yields NaN, which is kept in config and shown as an empty field, and
  // required then stops the submit. Column edits and removals find their column by object
  // identity, so a change must leave the other column objects as they are.
  return (
    <TableDialog
      title="Channel type"
      wide
      busy={saving}
      unsaved={keepSame(before, config) !== before}
      onClose={onClose}
    >
      <form className="stack" onSubmit={submit}>
        <fieldset className="stack" disabled={saving}>
          <SelectField
            label="Channel type"
            options={MODES}
            value={enabled ? 'table' : 'chat'}
            onChange={(mode) => change({ enabled: mode === 'table' })}
          />
          <p className="dialog-note">
            Everyone opens this channel in the selected mode. Changing the type keeps existing messages and
            table entries.
          </p>
          {enabled && (
            <>
              <Field
                label="Entry limit"
                type="number"
                required
                min={Math.max(1, saved)}
                max={MAX_TABLE_ENTRIES}
                value={Number.isNaN(maxRows) ? '' : maxRows}
                onChange={(event) => change({ maxRows: event.target.valueAsNumber })}
              />
              <div className={styles.head}>
                <h3>
                  Columns ({columns.length} / {MAX_TABLE_COLUMNS})
                </h3>
                {!table.revision && (
                  <SelectField
                    label="Table template"
                    className={styles.template}
                    options={TEMPLATES}
                    value={template}
                    onChange={(chosen) => {
                      setTemplate(chosen);
                      // Replaces all the columns, also those already edited in the form. The
                      // choice is offered only while the table has no revision.
                      change({ columns: chosen === 'custom' ? [newColumn('Name')] : watchlistColumns() });
                    }}
                  />
                )}
              </div>
              {columns.map((column, index) => (
                <ColumnEditor
                  key={column.id}
                  column={column}
                  number={index + 1}
                  hasEntries={saved > 0}
                  isLast={columns.length === 1}
                  onChange={(part) =>
                    change({ columns: columns.map((one) => (one === column ? { ...one, ...part } : one)) })
                  }
                  onRemove={() => change({ columns: columns.filter((one) => one !== column) })}
                />
              ))}
              <Button
                size="s"
                className={styles.add}
                disabled={columns.length >= MAX_TABLE_COLUMNS}
                onClick={() => change({ columns: [...columns, newColumn('New column')] })}
              >
                <Plus className="s" aria-hidden /> Add column
              </Button>
            </>
          )}
        </fieldset>
        {outdated && <ErrorNote>Settings changed. Close and reopen this dialog before saving.</ErrorNote>}
        {error && <ErrorNote>{error}</ErrorNote>}
        <DialogActions>
          <Button variant="quiet" disabled={saving} onClick={onClose}>
            Cancel
          </Button>
          <Button variant="primary" type="submit" disabled={saving || outdated}>
            {saving ? 'Saving...' : 'Save changes'}
          </Button>
        </DialogActions>
      </form>
    </TableDialog>
  );
}
