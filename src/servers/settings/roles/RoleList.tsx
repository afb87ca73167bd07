/*
 * Shows the roles of a server as a list that can be searched, with some faces and a count for
 * each, and with ways to create, view or edit one. Editing goes through open in the shared store,
 * upon which the page puts the editor in place of this list. Creating and viewing are dialogs that
 * hang on local state. The roles come wrapped with their loading state, so an error is shown above
 * the rows and does not replace them.
 */
import { Eye, Pencil, Plus, User } from 'lucide-react';
import { useMemo, useState } from 'react';
import type { Known } from '@/core/servers/serverData';
import { Faces } from '@/core/ui/Avatar';
import { Bones } from '@/core/ui/Bones';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { IconButton } from '@/core/ui/IconButton';
import { SearchField } from '@/core/ui/SearchField';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { SettingsHint } from '@/core/ui/settings/SettingsHint';
import { settleMoved } from '@/core/ui/settleMoved';
import type { Role, ServerMember } from '@/core/wire/servers';
import { NewRoleDialog } from './NewRoleDialog';
import styles from './RoleList.module.css';
import { RoleDot, RoleName } from './RoleName';
import { useRoleEdits } from './useRoleEdits';
import { ViewAsRoleDialog } from './ViewAsRoleDialog';

/**
 * The most faces that are collected for one role. The number beside them comes from memberCount
 * and is not limited by this.
 */
const FACES = 3;

interface RoleListProps {
  serverId: string;
  known: Known<Role[]>;
  members: ServerMember[];
  refresh: () => Promise<void>;
}

export function RoleList({ serverId, known, members, refresh }: RoleListProps) {
  // An empty array does not yet mean that there are no roles: the placeholder also asks whether
  // they are loading, and the note about an unmatched search needs at least one role.
  const roles = known.value;
  const open = useRoleEdits((state) => state.open);
  const [search, setSearch] = useState('');
  const [isCreating, setCreating] = useState(false);
  // Holds the id and not the role, so the dialog shows the role as last loaded. If a reload no
  // longer brings it, viewed is undefined and the dialog goes away.
  const [viewedId, setViewedId] = useState<string | null>(null);
  const viewed = roles.find(({ id }) => id === viewedId);
  // Goes through all members and their roles, so it is kept while somebody types in the search,
  // which changes neither.
  const faces = useMemo(() => facesByRole(roles, members), [roles, members]);

  const query = search.toLowerCase();
  // The filter makes a new array, so sorting in place leaves the stored roles in their order.
  // Positions 1, 3, 2 are shown as 3, 2, 1, the highest first, which the hint about colours relies
  // on.
  const found = roles
    .filter(({ name }) => name.toLowerCase().includes(query))
    .sort((a, b) => b.position - a.position);
  return (
    <SettingsCard>
      <header className={styles.head}>
        <div className="grow">
          <h2>Roles</h2>
          <SettingsHint as="p">Use roles to group your server members and assign permissions.</SettingsHint>
        </div>
        <Button variant="primary" onClick={() => setCreating(true)}>
          <Plus className="s" aria-hidden />
          Create Role
        </Button>
      </header>
      <SearchField label="Search Roles" value={search} onChange={setSearch} />
      <SettingsHint as="p">Members use the colour of the highest role they have on this list.</SettingsHint>
      {known.state === 'failed' && (
        <ErrorNote className={styles.failed} onRetry={() => void known.reload()}>
          {known.error}
        </ErrorNote>
      )}
      {roles.length > 0 && (
        <div className={styles.columns}>
          <span className="num">Roles — {roles.length}</span>
          <span>Members</span>
        </div>
      )}
      {roles.length === 0 && known.state === 'loading' && <Bones className={styles.failed} faces={false} />}
      <ul ref={settleMoved}>
        {found.map((role) => (
          <li key={role.id} className={styles.row}>
            <button type="button" className={`grow ${styles.name}`} onClick={() => open(role)}>
              <RoleDot color={role.color} />
              <b className="cut">
                <RoleName role={role} />
              </b>
            </button>
            <span className={styles.faces} aria-hidden>
              <Faces people={faces.get(role.id) ?? []} size={24} />
            </span>
            <span className={`num ${styles.count}`}>
              {role.memberCount}
              <User className="s" role="img" aria-label="members" />
            </span>
            <IconButton label="View as role" icon={<Eye />} onClick={() => setViewedId(role.id)} />
            <IconButton label="Edit" icon={<Pencil />} onClick={() => open(role)} />
          </li>
        ))}
      </ul>
      {roles.length > 0 && found.length === 0 && <p className="dim">No role is called “{search}”.</p>}
      {isCreating && (
        <NewRoleDialog serverId={serverId} refresh={refresh} onClose={() => setCreating(false)} />
      )}
      {viewed && (
        <ViewAsRoleDialog
          role={viewed}
          holders={viewed.isDefault ? members.length : countHolders(viewed, members)}
          onClose={() => setViewedId(null)}
        />
      )}
    </SettingsCard>
  );
}

/**
 * Counts by id in the roles that members carry: with holders of [a], [a, b] and none, role a has
 * 2. The default role is not counted this way, as the caller takes the number of all members for
 * it.
 */
const countHolders = ({ id }: Role, members: ServerMember[]) =>
  members.filter(({ roles }) => roles.some((role) => role.id === id)).length;

/** The first few who have each role. */
function facesByRole(roles: Role[], members: ServerMember[]) {
  // Starts each role with an empty list. A role that a member carries but that is not among these
  // roles has no entry and is passed over below.
  const faces = new Map(roles.map(({ id }) => [id, [] as Parameters<typeof Faces>[0]['people']]));
  const everyone = roles.find(({ isDefault }) => isDefault);
  for (const { id, displayName: name, avatarUrl: url, accentColor: color, roles: held } of members) {
    // The default role is put in front for each member, since everyone has it. Before the roles
    // are loaded there is none, and the held roles are gone through alone.
    for (const role of everyone ? [everyone, ...held] : held) {
      const shown = faces.get(role.id);
      // Keeps the order of the members: of five holders, the first three get in.
      if (shown && shown.length < FACES) shown.push({ id, name, url, color });
    }
  }
  return faces;
}
