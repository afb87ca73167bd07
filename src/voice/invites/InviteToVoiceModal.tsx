/*
 * Shows a searchable list of server members or friends, each with a button that invites them into
 * the voice channel. The tab picks the people, the search narrows them, and the button's state
 * comes from the channel's presence and from the invitations sent in this window. Those are kept
 * by a hook, which marks a person before the request and takes the mark back if it fails. A bar
 * below offers a code for the server instead.
 */
import { useEffect, useState } from 'react';
import { failureText } from '@/core/api/failureText';
import { showOnPage } from '@/core/notifications/pageNotices';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { Dialog } from '@/core/ui/Dialog';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { SearchField } from '@/core/ui/SearchField';
import { Segmented } from '@/core/ui/Segmented';
import { settleMoved } from '@/core/ui/settleMoved';
import type { PersonSummary } from '@/core/wire/people';
import type { ServerMember } from '@/core/wire/servers';
import { useVoiceInviteStore } from '../voiceInviteStore';
import { useVoiceStore } from '../voiceStore';
import { InviteCodeBar } from './InviteCodeBar';
import styles from './InviteToVoiceModal.module.css';

const TABS = [
  { value: 'members', label: 'Server Members' },
  { value: 'friends', label: 'Friends' },
] as const;

/**
 * The keys must match the values in `TABS`, as the chosen tab looks up its texts here.
 */
const TEXTS = {
  members: { search: 'Search members', empty: 'No one else is in this server yet.' },
  friends: { search: 'Search friends', empty: 'Add friends to invite them to voice.' },
};

interface InviteToVoiceModalProps {
  channelId: string;
  channelName: string;
  serverId: string;
  members: ServerMember[];
  currentUserId: string;
  onClose: () => void;
}

/** Asks members of the server, or friends, into a voice channel. */
export function InviteToVoiceModal(props: InviteToVoiceModalProps) {
  const { channelId, channelName, serverId, members, currentUserId, onClose } = props;
  const friends = useSocialStore((state) => state.friends);
  const [tab, setTab] = useState<keyof typeof TEXTS>('members');
  const [search, setSearch] = useState('');
  const { invited, failed, invite } = useInvitations(channelId);
  // This is undefined while the store has no list for the channel; nobody counts as here then.
  const here = useVoiceStore((state) => state.presence[channelId]);

  // Friends are asked for as the window opens, not when their tab is chosen. Until they arrive,
  // that tab shows what the store already has.
  useEffect(() => {
    void useSocialStore.getState().load();
  }, []);

  // Bots and the person themselves are left out of the members; friends are taken as they are.
  const people: PersonSummary[] =
    tab === 'friends' ? friends : members.filter(({ id, isBot }) => !isBot && id !== currentUserId);
  const text = search.trim().toLowerCase();
  // Either name may match, anywhere in it: " Ann " becomes "ann" and finds "Joanna". An empty
  // search finds everybody, so "No one matches" appears only when there are people but none fits.
  const found = people.filter((person) =>
    [person.displayName, person.userName].some((name) => name.toLowerCase().includes(text)),
  );
  return (
    <Dialog
      title="Invite to Voice"
      note={`They’ll land in ${channelName}`}
      mark="itv-overlay"
      closeLabel="Close"
      onClose={onClose}
    >
      <Segmented label="Whom to invite" options={TABS} value={tab} onChange={setTab} fill />
      <div className={styles.search}>
        <SearchField label={TEXTS[tab].search} value={search} onChange={setSearch} takesFocus />
      </div>
      <ul ref={settleMoved} className={styles.people}>
        {found.map((person) => (
          <li key={person.id}>
            <Avatar name={person.displayName} url={person.avatarUrl} color={person.accentColor} />
            <span className="two grow">
              <b className="cut">{person.displayName}</b>
              {failed[person.id] ? (
                <small className={styles.failed} role="alert">
                  {failed[person.id]}
                </small>
              ) : (
                <small className="cut">@{person.userName}</small>
              )}
            </span>
            <InviteButton
              name={person.displayName}
              state={here?.includes(person.id) ? 'Here' : invited.includes(person.id) ? 'Invited' : 'Invite'}
              onInvite={() => void invite(person)}
            />
          </li>
        ))}
        {found.length === 0 && (
          <li className={styles.empty}>
            {people.length === 0 ? TEXTS[tab].empty : `No one matches “${search}”.`}
          </li>
        )}
      </ul>
      <InviteCodeBar serverId={serverId} />
    </Dialog>
  );
}

interface InviteButtonProps {
  name: string;
  state: 'Invite' | 'Invited' | 'Here';
  onInvite: () => void;
}

/**
 * The caller checks for "Here" before "Invited", so somebody who was invited and has come reads as
 * here. Only "Invite" can be pressed.
 */
function InviteButton({ name, state, onInvite }: InviteButtonProps) {
  // The visible text is the same in many rows, so the label adds the name: "Invite Ben", "Invited
  // Ben" or "Ben is here".
  const label = state === 'Here' ? `${name} is here` : `${state} ${name}`;
  return (
    <Button size="s" disabled={state !== 'Invite'} aria-label={label} onClick={onInvite}>
      {state}
    </Button>
  );
}

/** Who was invited from this window, and with whom it failed, for what reason. */
function useInvitations(channelId: string) {
  const [invited, setInvited] = useState<string[]>([]);
  const [failed, setFailed] = useState<Record<string, string>>({});
  const isOpen = useIsOpen();

  async function invite({ id: userId, displayName }: PersonSummary) {
    // Marked before the request goes out, the button is disabled at once and cannot send a second
    // invitation meanwhile.
    setInvited((ids) => [...ids, userId]);
    // A new try drops this person's old failure and keeps those of the others.
    setFailed(({ [userId]: _, ...others }) => others);
    try {
      await useVoiceInviteStore.getState().invite(channelId, userId);
    } catch (error) {
      // Without the mark the button works again, so the person can be invited once more.
      setInvited((ids) => ids.filter((id) => id !== userId));
      const text = failureText(error, 'The invitation did not get through.');
      // Building on the latest state keeps failures of several invitations that end close
      // together.
      setFailed((all) => ({ ...all, [userId]: text }));
      // The window may have been closed during the wait, and the reason in the row with it, so it
      // is told on the page instead.
      if (!isOpen()) showOnPage({ title: `${displayName} was not invited`, body: text });
    }
  }
  return { invited, failed, invite };
}
