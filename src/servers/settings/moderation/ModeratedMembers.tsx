import { memo, useState } from 'react';
import { api } from '@/core/api/api';
import { Button } from '@/core/ui/Button';
import { useAction } from '@/core/ui/hooks/useAction';
import { SelectBox } from '@/core/ui/SelectBox';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { ServerMember } from '@/core/wire/servers';
import { PersonRow } from '../members/PersonRow';
import { useFocusBack } from '../useFocusBack';
import { useGradualList } from '../useGradualList';
import { moderationFailure } from './moderationFailure';

const ASK = '';
/** In minutes. The first entry is always the one shown. */
const TIMEOUTS: readonly (readonly [number | typeof ASK, string])[] = [
  [ASK, 'Timeout…'],
  [0, 'Clear timeout'],
  [10, '10 minutes'],
  [60, '1 hour'],
  [1440, '1 day'],
  [10080, '1 week'],
];

interface ModeratedMembersProps {
  serverId: string;
  members: ServerMember[];
  currentUserId: string;
  refresh: () => Promise<void>;
}

export function ModeratedMembers({ serverId, members, currentUserId, refresh }: ModeratedMembersProps) {
  const [askingId, setAskingId] = useState<string | null>(null);
  const shown = useGradualList(members);
  return (
    <SettingsCard
      title="Members"
      hint="A timeout stops someone posting for a while. A ban removes them and blocks them from rejoining."
    >
      <ul>
        {shown
          .filter(({ id, isOwner }) => !isOwner && id !== currentUserId)
          .map((person) => (
            <Member
              key={person.id}
              serverId={serverId}
              person={person}
              asks={askingId === person.id}
              setAskingId={setAskingId}
              refresh={refresh}
            />
          ))}
      </ul>
    </SettingsCard>
  );
}

interface MemberProps extends Pick<ModeratedMembersProps, 'serverId' | 'refresh'> {
  person: ServerMember;
  /** One row at a time does. */
  asks: boolean;
  setAskingId: (id: string | null) => void;
}

const Member = memo(function Member({ serverId, person, asks, setAskingId, refresh }: MemberProps) {
  const { busy, error, run } = useAction();
  const banButton = useFocusBack(asks);
  const { id, displayName } = person;

  const act = (request: () => Promise<void>) =>
    void run(async () => {
      try {
        await request();
      } finally {
        void refresh();
      }
    }, moderationFailure);

  if (asks) {
    return (
      <PersonRow person={person} question={displayName}>
        <Button autoFocus size="s" variant="quiet" onClick={() => setAskingId(null)}>
          Cancel
        </Button>
        <Button
          size="s"
          variant="danger"
          onClick={() => {
            setAskingId(null);
            act(() => api.banMember(serverId, id));
          }}
        >
          Ban {displayName}
        </Button>
      </PersonRow>
    );
  }
  return (
    <PersonRow person={person} error={error}>
      <SelectBox
        label={`Timeout ${displayName}`}
        options={TIMEOUTS}
        value={ASK}
        disabled={busy}
        onChange={(minutes) => minutes !== ASK && act(() => api.timeoutMember(serverId, id, minutes))}
      />
      <Button
        ref={banButton}
        size="s"
        variant="quiet"
        aria-label={`Ban ${displayName}`}
        disabled={busy}
        onClick={() => setAskingId(id)}
      >
        Ban
      </Button>
    </PersonRow>
  );
});
