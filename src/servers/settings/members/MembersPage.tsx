/*
 * Lists a server's members by display name, with people and bots in separate cards, and lets
 * people be removed after a question in their row. The page holds the id of the one row that asks,
 * while each row runs its own removal through the callback from the props. Nothing is taken out of
 * the list here: a row disappears once useMembers yields a list without that person.
 */
import { type Dispatch, memo, type SetStateAction, useMemo, useState } from 'react';
import { useMembers } from '@/core/servers/serverLists';
import { Button } from '@/core/ui/Button';
import { useAction } from '@/core/ui/hooks/useAction';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { settleMoved } from '@/core/ui/settleMoved';
import type { ServerMember } from '@/core/wire/servers';
import type { ServerPageProps } from '../serverPages';
import { useFocusBack } from '../useFocusBack';
import { useGradualList } from '../useGradualList';
import { PersonRow } from './PersonRow';

/**
 * Made once for the module, since building a collator costs far more than a comparison. The
 * compare getter returns a bound function, so it can be taken off its object.
 */
const { compare } = new Intl.Collator();

export function MembersPage({ server, viewer, botIds, onRemoveMember }: ServerPageProps) {
  const members = useMembers(server.id);
  // Copied first, because sort works in place and would reorder the array that useMembers handed
  // out.
  const sorted = useMemo(() => [...members].sort((a, b) => compare(a.displayName, b.displayName)), [members]);
  // What counts as a bot here is decided by botIds, not by the member's own isBot. The memo keeps
  // the array the same between renders, for instance when only the question moves.
  const people = useMemo(() => sorted.filter(({ id }) => !botIds.has(id)), [sorted, botIds]);
  const bots = useMemo(() => sorted.filter(({ id }) => botIds.has(id)), [sorted, botIds]);
  // The heading counts people and not shown, so it gives the full number however many rows are
  // rendered so far.
  const shown = useGradualList(people);
  // Null while no row asks. With a single id for the page, asking about Cleo withdraws the
  // question about Ben.
  const [askingId, setAskingId] = useState<string | null>(null);
  return (
    <>
      <SettingsCard
        title={`Members · ${people.length}`}
        hint="Remove someone from the server. They lose access immediately."
      >
        <ul ref={settleMoved}>
          {shown.map((person) => (
            <Member
              key={person.id}
              person={person}
              canRemove={!person.isOwner && person.id !== viewer.id}
              asks={askingId === person.id}
              setAskingId={setAskingId}
              onRemove={onRemoveMember}
            />
          ))}
        </ul>
      </SettingsCard>
      {bots.length > 0 && (
        <SettingsCard
          title={`Bots · ${bots.length}`}
          hint="Bots added to this server. Manage them from the Bots page in your Home."
        >
          <ul>
            {bots.map((bot) => (
              <PersonRow key={bot.id} person={bot} isBot />
            ))}
          </ul>
        </SettingsCard>
      )}
    </>
  );
}

interface MemberProps {
  person: ServerMember;
  /**
   * False for the owner and for the viewer's own row, which are listed without the button.
   */
  canRemove: boolean;
  /** One row at a time does. */
  asks: boolean;
  setAskingId: Dispatch<SetStateAction<string | null>>;
  onRemove: (userId: string) => Promise<void>;
}

/**
 * Memoised, so that moving the question renders just the rows whose asks has changed, as long as
 * onRemove keeps its identity.
 */
const Member = memo(function Member({ person, canRemove, asks, setAskingId, onRemove }: MemberProps) {
  const { busy, error, run } = useAction();
  // The Remove button is gone while the row asks, so the hook is given that flag and its ref goes
  // on the button that comes back.
  const removeButton = useFocusBack(asks);

  // The question stays up with both buttons disabled until the removal has settled. It has to
  // close after that, because a row that asks shows no error.
  async function remove() {
    await run(
      () => onRemove(person.id),
      `Could not remove ${person.displayName}.`,
      `${person.displayName} was not removed`,
    );
    // On a slow line, somebody else's row may ask by then.
    setAskingId((id) => (id === person.id ? null : id));
  }

  if (asks) {
    return (
      <PersonRow person={person} question={`Remove ${person.displayName}?`}>
        <Button autoFocus size="s" variant="quiet" disabled={busy} onClick={() => setAskingId(null)}>
          Cancel
        </Button>
        <Button size="s" variant="danger" disabled={busy} onClick={() => void remove()}>
          {busy ? 'Removing…' : 'Remove'}
        </Button>
      </PersonRow>
    );
  }
  return (
    <PersonRow person={person} error={error}>
      {canRemove && (
        <Button
          ref={removeButton}
          size="s"
          variant="quiet"
          aria-label={`Remove ${person.displayName}`}
          onClick={() => setAskingId(person.id)}
        >
          Remove
        </Button>
      )}
    </PersonRow>
  );
});
