/*
 * Offers the role templates as buttons and creates a role from the one that is pressed. The role
 * is sent to the server, the caller's list is refreshed, the dialog closes, and the new role is
 * handed to the shared store of role edits. `useAction` wraps the whole sequence and supplies the
 * busy flag and the error shown here.
 */
import { ChevronRight } from 'lucide-react';
import { api } from '@/core/api/api';
import { addOnce } from '@/core/messages/addOnce';
import { serverRoles } from '@/core/servers/serverLists';
import { Dialog } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import type { BodyOf } from '@/core/wire/endpoints';
import styles from './NewRoleDialog.module.css';
import { RoleDot } from './RoleName';
import { ROLE_PRESETS } from './rolePresets';
import { useRoleEdits } from './useRoleEdits';

interface NewRoleDialogProps {
  serverId: string;
  refresh: () => Promise<void>;
  onClose: () => void;
}

/** Makes a role from a template, and opens it in the editor. */
export function NewRoleDialog({ serverId, refresh, onClose }: NewRoleDialogProps) {
  const open = useRoleEdits((state) => state.open);
  const { busy, error, run } = useAction();

  const create = ({ id, name, color, permissions }: (typeof ROLE_PRESETS)[number]) =>
    run(async () => {
      // The custom template's own name is a label for the choice, so its role starts as "new
      // role". The other templates pass their name on.
      const body: BodyOf<'createRole'> = { name: id === 'custom' ? 'new role' : name, color, permissions };
      // Read when the button is pressed, not when the dialog is drawn. The list counts as known
      // only when it is ready, since before that it could lack roles that exist.
      const { state, value } = serverRoles.get(serverId);
      const role = await addOnce(() => api.createRole(serverId, body), {
        known: state === 'ready' ? value : undefined,
        load: () => api.serverRoles(serverId),
        isThis: (one) => one.name === body.name,
      });
      // The refresh is awaited before the role is opened, so the list has been loaded again by
      // then. If a step fails, those after it are skipped and the dialog stays open with the
      // error.
      await refresh();
      onClose();
      open(role);
    }, 'Could not create the role.');

  return (
    <Dialog
      title="Create Role"
      note="Start from a template or build your own."
      mark="tpl-overlay"
      closeLabel="Close"
      busy={busy}
      onClose={onClose}
    >
      {error && <ErrorNote className={styles.error}>{error}</ErrorNote>}
      <div className={styles.presets}>
        {ROLE_PRESETS.map((preset) => (
          <button key={preset.id} type="button" aria-disabled={busy} onClick={() => void create(preset)}>
            <RoleDot color={preset.color} />
            <span className="grow two">
              <b>{preset.name}</b>
              <small>{preset.desc}</small>
            </span>
            <ChevronRight className="s" aria-hidden />
          </button>
        ))}
      </div>
    </Dialog>
  );
}
