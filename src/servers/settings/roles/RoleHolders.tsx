/*
 * Lists the members of a server whose names match a search, each with a button that tells whether
 * they have the role and turns that around. A press goes straight to the API and then reloads
 * through refresh, without the draft or the save bar. Who has the role is read from the members
 * prop alone, so a button turns once fresh members arrive.
 */
import { memo, useDeferredValue, useMemo, useState } from 'react';
import { api } from '@/core/api/api';
import { Button } from '@/core/ui/Button';
import { useAction } from '@/core/ui/hooks/useAction';
import { SearchField } from '@/core/ui/SearchField';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { settleMoved } from '@/core/ui/settleMoved';
import { settleTurned } from '@/core/ui/settleTurned';
import type { Role, ServerMember } from '@/core/wire/servers';
import { PersonRow } from '../members/PersonRow';
import { useGradualList } from '../useGradualList';
import styles from './RoleHolders.module.css';

interface RoleHoldersProps {
  serverId: string;
  role: Role;
  members: ServerMember[];
  refresh: () => Promise<void>;
}

/** Gives the role to members and takes it away, each at once. */
export function RoleHolders({ serverId, role, members, refresh }: RoleHoldersProps) {
  const [search, setSearch] = useState('');
  // The field keeps the text as typed while the filter works with a deferred copy, so a long list
  // does not hold up typing. An empty query is part of every string and so finds everybody.
  const query = useDeferredValue(search.trim().toLowerCase());
  // The line break keeps a match from running across the two names: Ann with the user name bo is
  // not found by “nb”.
  const found = useMemo(
    () =>
      members.filter((person) => `${person.displayName}\n${person.userName}`.toLowerCase().includes(query)),
    [members, query],
  );
  // Rows are drawn from shown, but the note about nobody being found looks at found, which is the
  // whole result.
  const shown = useGradualList(found);
  return (
    <SettingsCard className={styles.card}>
      <SearchField label="Search members" value={search} onChange={setSearch} />
      <ul ref={settleMoved}>
        {shown.map((person) => (
          <Member key={person.id} serverId={serverId} roleId={role.id} person={person} refresh={refresh} />
        ))}
      </ul>
      {found.length === 0 && <p className="dim">Nobody here is called “{search}”.</p>}
    </SettingsCard>
  );
}

interface MemberProps extends Pick<RoleHoldersProps, 'serverId' | 'refresh'> {
  roleId: string;
  person: ServerMember;
}

/**
 * While somebody types, rows with unchanged props are skipped. That needs a refresh that keeps its
 * identity between renders.
 */
const Member = memo(function Member({ serverId, roleId, person, refresh }: MemberProps) {
  const { busy, error, run } = useAction();
  const has = person.roles.some(({ id }) => id === roleId);

  // The call follows from has as it was rendered, so a press does what its label said.
  const toggle = () =>
    run(
      async () => {
        try {
          await (has ? api.unassignRole : api.assignRole)(serverId, person.id, roleId);
        } finally {
          // Reloads after a failure too, since the server may by then hold something else than
          // what is shown. The error still goes on to run.
          await refresh();
        }
      },
      'Could not change who has the role.',
      `The role of ${person.displayName} was not changed`,
    );

  // With the settle refs here and on the list, a press in the moment after a button has turned by
  // itself does nothing.
  return (
    <PersonRow ref={settleTurned} person={person} error={error}>
      <Button
        size="s"
        className={has ? styles.has : undefined}
        aria-label={`${has ? 'Assigned' : 'Add'}: ${person.displayName}`}
        aria-pressed={has}
        disabled={busy}
        onClick={() => void toggle()}
      >
        {has ? 'Assigned' : 'Add'}
      </Button>
    </PersonRow>
  );
});
