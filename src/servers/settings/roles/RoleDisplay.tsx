/*
 * Shows the form for one role's name, colour and switches beside a sample of how the role looks.
 * The fields show `edited` and report each change to the shared store of role edits, so typing
 * here sends nothing to the server. `role` is what they are compared with, and tells the store
 * which role a change belongs to. Deleting is the exception: it asks first, then calls the server
 * directly, refreshes the list and closes the editor.
 */
import { Trash2 } from 'lucide-react';
import { useState } from 'react';
import { api } from '@/core/api/api';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { Field } from '@/core/ui/Field';
import { useAction } from '@/core/ui/hooks/useAction';
import { Switch } from '@/core/ui/Switch';
import { ColorSwatches } from '@/core/ui/settings/ColorSwatches';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { Role, ServerMember } from '@/core/wire/servers';
import { useFocusBack } from '../useFocusBack';
import styles from './RoleDisplay.module.css';
import { RoleSample } from './RoleSample';
import type { RoleValues } from './roleDraft';
import rows from './SwitchRow.module.css';
import { useRoleEdits } from './useRoleEdits';

const MAX_NAME_LENGTH = 64;
/**
 * Serves as the first swatch and as the fallback of the colour picker. A role without a colour
 * holds null and not this value, which is why resetting sets null.
 */
const NO_COLOR = '#99aab5';
/**
 * The two spreads make one flat list of fourteen colours.
 */
const ROLE_COLORS = [
  ...[NO_COLOR, '#1abc9c', '#2ecc71', '#3498db', '#9b59b6', '#e91e63', '#f1c40f'],
  ...['#e67e22', '#e74c3c', '#95a5a6', '#607d8b', '#6d5cff', '#3ba55d', '#5865f2'],
];
/**
 * `as const` keeps each `field` as its literal name, which lets `edited[field]` and `role[field]`
 * be type-checked. A new switch needs a field of that name in both.
 */
const SWITCHES = [
  {
    field: 'hoist',
    label: 'Display role members separately',
    hint: 'Show members with this role in their own group in the member list.',
  },
  {
    field: 'mentionable',
    label: 'Allow anyone to @mention this role',
    hint: 'Members can ping this role in chat.',
  },
] as const;

interface RoleDisplayProps {
  serverId: string;
  role: Role;
  /**
   * The values with the changes made so far. A switch row is marked as unsaved while its value
   * here differs from the one in `role`, and loses the mark when it is switched back.
   */
  edited: RoleValues;
  members: ServerMember[];
  currentUserId: string;
  refresh: () => Promise<void>;
}

export function RoleDisplay({ serverId, role, edited, members, currentUserId, refresh }: RoleDisplayProps) {
  // Takes the role and only the fields that changed, so each control can report its own without
  // knowing the others.
  const edit = useRoleEdits((state) => state.edit);
  return (
    <div className={styles.page}>
      <div>
        <SettingsCard>
          <Field
            label="Role name"
            maxLength={MAX_NAME_LENGTH}
            autoComplete="off"
            value={edited.name}
            error={edited.name.trim() ? null : 'A role needs a name.'}
            onChange={(event) => edit(role, { name: event.target.value })}
          />
          <div className={styles.colorHead}>
            <span>Role colour</span>
            {edited.color && (
              <button
                type="button"
                className="textlink"
                aria-label="Reset the colour"
                onClick={() => edit(role, { color: null })}
              >
                Reset
              </button>
            )}
          </div>
          <ColorSwatches
            label="Role colour"
            customLabel="Custom role colour"
            colors={ROLE_COLORS}
            value={edited.color ?? ''}
            fallback={NO_COLOR}
            onChange={(color) => edit(role, { color })}
            className={styles.swatches}
          />
        </SettingsCard>
        <SettingsCard className={styles.switches}>
          {SWITCHES.map(({ field, label, hint }) => (
            // biome-ignore lint/a11y/noLabelWithoutControl: the switch is its control
            <label key={field} className={cx(rows.row, edited[field] !== role[field] && rows.unsaved)}>
              <span className="grow">
                <b>{label}</b>
                <small>{hint}</small>
              </span>
              <Switch label={label} on={edited[field]} onChange={(on) => edit(role, { [field]: on })} />
            </label>
          ))}
        </SettingsCard>
        <DeleteRole
          serverId={serverId}
          role={role}
          name={edited.name.trim() || role.name}
          refresh={refresh}
        />
      </div>
      <RoleSample role={{ ...edited, id: role.id }} members={members} currentUserId={currentUserId} />
    </div>
  );
}

interface DeleteRoleProps extends Pick<RoleDisplayProps, 'serverId' | 'role' | 'refresh'> {
  /**
   * The name to show in the question and in messages: the one being typed, or the role's own while
   * the field is blank. The request itself goes by id.
   */
  name: string;
}

function DeleteRole({ serverId, role, name, refresh }: DeleteRoleProps) {
  const close = useRoleEdits((state) => state.close);
  // Stays true when deleting fails, so the question remains with the error above it and can be
  // answered again.
  const [asking, setAsking] = useState(false);
  // The button is taken out of the page while the question stands, so the hook is told of `asking`
  // to look after the focus across that change.
  const askButton = useFocusBack(asking);
  const { busy, error, run } = useAction();

  const remove = () =>
    run(
      async (isOpen) => {
        // The list is refreshed after a failure too, since a refused request can mean that the
        // list shown is out of date. The error still reaches `run` afterwards, and `close` is
        // skipped.
        try {
          await api.deleteRole(serverId, role.id);
        } finally {
          await refresh();
        }
        // Another role may be in the editor by now.
        if (isOpen()) close();
      },
      'Could not delete the role.',
      `The role “${name}” was not deleted`,
    );

  // Button and question take turns in the same place. The question gives its focus to Cancel, so
  // pressing Enter twice does not delete the role.
  if (!asking) {
    return (
      <Button ref={askButton} variant="quiet" className={styles.delete} onClick={() => setAsking(true)}>
        <Trash2 className="s" aria-hidden />
        Delete role
      </Button>
    );
  }
  return (
    <div className={styles.question}>
      {error && <ErrorNote>{error}</ErrorNote>}
      <p>Delete “{name}”? Members will lose it.</p>
      <Button autoFocus variant="quiet" disabled={busy} onClick={() => setAsking(false)}>
        Cancel
      </Button>
      <Button variant="danger" busy={busy} onClick={() => void remove()}>
        Delete role
      </Button>
    </div>
  );
}
