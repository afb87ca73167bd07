/*
 * Draws the controls for one column: its name, its type, a remove button and, for a select column,
 * its options. It keeps no state, so an edit goes up through onChange and is seen once the parent
 * passes the changed column back.
 */
import { X } from 'lucide-react';
import { TextArea } from '@/core/ui/Field';
import type { ChannelTableColumn, TableFieldType } from '@/core/wire/tables';
import { MAX_COLUMN_NAME_LENGTH, TABLE_FIELD_TYPES } from '@/core/wire/tables';
import styles from './ColumnEditor.module.css';
import { fieldTypeName } from './columns';
import { SelectField } from './SelectField';

const TYPES = TABLE_FIELD_TYPES.map((type) => [type, fieldTypeName(type)] as const);
/**
 * A select column starts with these because its options field is required, and an empty one would
 * block the form.
 */
const FIRST_OPTIONS = ['Planned', 'Finished'];

interface ColumnEditorProps {
  column: ChannelTableColumn;
  /** From 1. */
  number: number;
  hasEntries: boolean;
  /**
   * True when it is the only column left, not when it is the last in order. A table keeps at least
   * one.
   */
  isLast: boolean;
  /**
   * Takes just the changed fields, which the parent merges into the column.
   */
  onChange: (part: Partial<ChannelTableColumn>) => void;
  onRemove: () => void;
}

/**
 * A new type also replaces the options, so going from select to text and back brings the first
 * options and not those typed before. The options field passes on every line, even an empty one,
 * since dropping it would undo the Enter that begins a new option.
 */
export function ColumnEditor({ column, number, hasEntries, isLast, onChange, onRemove }: ColumnEditorProps) {
  return (
    <div className={styles.column}>
      <span className="num" aria-hidden>
        {number}
      </span>
      <span className="input">
        <input
          aria-label={`Column ${number} name`}
          required
          maxLength={MAX_COLUMN_NAME_LENGTH}
          autoComplete="off"
          value={column.name}
          onChange={(event) => onChange({ name: event.target.value })}
        />
      </span>
      <SelectField
        label={`Column ${number} type`}
        hideLabel
        options={TYPES}
        value={column.type}
        onChange={(type) =>
          onChange({ type: type as TableFieldType, options: type === 'select' ? [...FIRST_OPTIONS] : [] })
        }
      />
      <button
        type="button"
        className="ib sm"
        aria-label={`Remove column ${number}`}
        title={hasEntries ? 'Columns with saved entries cannot be removed' : 'Remove column'}
        disabled={hasEntries || isLast}
        onClick={onRemove}
      >
        <X className="s" aria-hidden />
      </button>
      {column.type === 'select' && (
        <TextArea
          label="Options (one per line)"
          className={styles.options}
          rows={3}
          required
          value={column.options.join('\n')}
          onChange={(event) => onChange({ options: event.target.value.split('\n') })}
        />
      )}
    </div>
  );
}
