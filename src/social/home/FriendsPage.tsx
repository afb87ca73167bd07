/*
 * Lists friends and friend requests under three tabs and lets one add, accept, decline, cancel and
 * remove. Lists come from the social store and are split by presence; a change goes out through a
 * store action and comes back as new lists, from which rows and counts are worked out again.
 * Changes to people already listed share one `useAction`, while the form for a new friend has its
 * own, so neither locks the other. Incoming requests stand above the lists on every tab.
 */
import { Check, UserPlus, X } from 'lucide-react';
import { type FormEvent, type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { useOnline } from '@/core/presence/presenceStore';
import { isTabletAway } from '@/core/rooms/roomStore';
import { useSocialStore } from '@/core/social/socialStore';
import { useKeptText } from '@/core/state/useKeptText';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { Segmented } from '@/core/ui/Segmented';
import { settleMoved } from '@/core/ui/settleMoved';
import type { PersonSummary } from '@/core/wire/people';
import { byName } from '../byName';
import { FriendRow } from './FriendRow';
import friendRow from './FriendRow.module.css';
import styles from './FriendsPage.module.css';

export type FriendsTab = 'all' | 'online' | 'pending';

interface FriendsPageProps {
  tab: FriendsTab;
  onTab: (tab: FriendsTab) => void;
  /** Somebody is to be added: the cursor goes to where the name is typed. */
  isAdding: boolean;
  /**
   * Called as soon as the cursor has been moved, so that `isAdding` can be taken back. While it
   * stays true, a new function given here moves the cursor again.
   */
  onAdding: () => void;
  onMessage: (userId: string) => Promise<string | null>;
}

/** It was done, and the list still says otherwise. */
const NOT_REFRESHED = 'Updated, but the latest status could not be refreshed. Please try again later.';

/**
 * Whoever comes to one list, or leaves it, moves those below: there, "More" would remove another friend. Whole lists don't
 * count, as some of their friends may have stayed in place.
 */
const settleLists = (page: Element | null) => settleMoved(page, false, ':scope > :not(:has(li)), li');

/**
 * Reads the store itself and not the lists of a render, because it is asked after an action, when
 * those may be out of date. For "pending" both directions count.
 */
function isListed(list: 'friends' | 'pending', userId: string): boolean {
  const { friends, pending } = useSocialStore.getState();
  return (list === 'friends' ? friends : pending.map(({ user }) => user)).some(({ id }) => id === userId);
}

/** Everyone one is friends with, and those who might become it. */
export function FriendsPage({ tab, onTab, isAdding, onAdding, onMessage }: FriendsPageProps) {
  const known = useSocialStore((state) => state.friends);
  // `toSorted` gives a copy, so the store's own array keeps its order. It is sorted again only
  // when the store holds a new array.
  const friends = useMemo(() => known.toSorted(byName), [known]);
  const pending = useSocialStore((state) => state.pending);
  // One change at a time: the lists are read anew after each.
  const { busy, error, run, setError } = useAction();
  // Runs a change and then looks whether the person has left the list they were to leave:
  // "pending" for accepting, declining and cancelling, "friends" for removing. If the action
  // succeeds and they are still there, the error says that only the refresh is missing. If the
  // action fails, the check is skipped and the general text is shown; the last text is the title
  // of the notice when the page has been left.
  const change = (list: 'friends' | 'pending', userId: string, action: (userId: string) => Promise<void>) =>
    void run(
      async () => {
        await action(userId);
        if (isListed(list, userId)) setError(NOT_REFRESHED);
      },
      'Could not update your friends. Please try again.',
      'Your friends were not updated',
    );
  const { accept, decline, remove } = useSocialStore.getState();
  const incoming = pending.filter(({ direction }) => direction === 'incoming');
  // The tab "Pending" counts incoming requests and falls back to outgoing ones only when there are
  // none: 2 incoming and 3 outgoing show 2, none and 3 show 3. The tab's spoken name gives both
  // numbers.
  const outgoing = pending.filter(({ direction }) => direction === 'outgoing');
  const onlineIds = useOnline();
  // Filtering keeps the order by name, and each friend is in exactly one of these two lists.
  const online = friends.filter(({ id }) => onlineIds.has(id));
  const offline = friends.filter(({ id }) => !onlineIds.has(id));
  // Asked later through `isPageOpen`, when a call has waited for its conversation. As a plain
  // value it would tell only how things were at the render.
  const isOpen = useIsOpen();
  // Used for both lists. The key keeps a row only within its own list: a friend who goes offline
  // gets a new row under "Offline", and the old one is unmounted even if its call is still being
  // prepared.
  const row = (friend: PersonSummary) => (
    <FriendRow
      key={friend.id}
      friend={friend}
      busy={busy}
      isPageOpen={() => isOpen() && !isTabletAway()}
      onMessage={onMessage}
      onRemove={() => change('friends', friend.id, remove)}
    />
  );

  // The tab "Pending" adds only outgoing requests, since incoming ones are already above it.
  // Having no friends at all is told only under "All"; under "Online" the same case reads as
  // nobody being online.
  return (
    // The first request moves all friends down: it comes where a finger was about to call one.
    <div ref={settleLists} className={styles.page}>
      <header>
        <div className="grow">
          <h2>Friends</h2>
          <small className="dim">
            {friends.length} {friends.length === 1 ? 'friend' : 'friends'} · {online.length} online
          </small>
        </div>
        <Segmented
          label="Friend filters"
          value={tab}
          onChange={onTab}
          options={[
            { value: 'all', label: 'All', count: shortCount(friends.length), name: `All, ${friends.length}` },
            {
              value: 'online',
              label: 'Online',
              count: shortCount(online.length),
              name: `Online, ${online.length}`,
            },
            {
              value: 'pending',
              label: 'Pending',
              count: shortCount(incoming.length || outgoing.length),
              name: `Pending, ${incoming.length} incoming, ${outgoing.length} outgoing`,
            },
          ]}
        />
      </header>
      <AddFriend isAsked={isAdding} onAsked={onAdding} />
      {error && <ErrorNote>{error}</ErrorNote>}

      {incoming.length > 0 && (
        <ul className={cx('sudden', styles.requests)} aria-label="Incoming requests">
          {incoming.map(({ user }) => (
            <RequestRow key={user.id} user={user} title={`${user.displayName} wants to be friends`}>
              <Button
                size="s"
                variant="primary"
                disabled={busy}
                onClick={() => change('pending', user.id, accept)}
              >
                <Check className="s" aria-hidden />
                Accept
              </Button>
              <Button
                size="s"
                variant="quiet"
                disabled={busy}
                onClick={() => change('pending', user.id, decline)}
              >
                Decline
              </Button>
            </RequestRow>
          ))}
        </ul>
      )}

      {tab === 'pending' ? (
        <>
          {pending.length === 0 && <p className={styles.none}>No pending requests.</p>}
          <People title="Outgoing" count={outgoing.length}>
            {outgoing.map(({ user }) => (
              <RequestRow key={user.id} user={user} title={user.displayName} note="Outgoing request">
                <Button size="s" disabled={busy} onClick={() => change('pending', user.id, decline)}>
                  <X className="s" aria-hidden />
                  Cancel
                </Button>
              </RequestRow>
            ))}
          </People>
        </>
      ) : tab === 'all' && friends.length === 0 ? (
        <p className={styles.none}>No friends yet. Add someone by their username above.</p>
      ) : (
        <>
          {online.length === 0 && <p className={styles.none}>No friends online right now.</p>}
          <People title="Online" count={online.length}>
            {online.map(row)}
          </People>
          {tab === 'all' && (
            <People title="Offline" count={offline.length}>
              {offline.map(row)}
            </People>
          )}
        </>
      )}
    </div>
  );
}

/**
 * Keeps the tabs narrow: 99 stays 99 and 100 becomes "99+". The names for screen readers are built
 * from the full numbers.
 */
const shortCount = (count: number) => (count > 99 ? '99+' : count);

/**
 * Shared by the kept text and the action of the form. It has to be the same at each mount, or a
 * name typed before leaving would not be found on coming back.
 */
const FRIEND_NAME = 'name of a new friend';

/**
 * The form that sends a friend request by username. The typed text outlives the form, whereas the
 * confirmation is plain state and is gone once the form is unmounted.
 */
function AddFriend({ isAsked, onAsked }: { isAsked: boolean; onAsked: () => void }) {
  const field = useRef<HTMLInputElement>(null);
  // People look up on a server how a name is spelled.
  const [name, setName] = useKeptText(FRIEND_NAME);
  const { busy, error, setError, run } = useAction(FRIEND_NAME);
  const [sentTo, setSentTo] = useState<string>();
  const userName = name.trim();
  // Moves the cursor first and then reports back, so one wish moves it once and a later one can do
  // so again.
  useEffect(() => {
    if (!isAsked) return;
    field.current?.focus();
    onAsked();
  }, [isAsked, onAsked]);

  function send(event: FormEvent) {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    // Spaces alone are empty once trimmed, so nothing is sent for them.
    if (!userName) return;
    void run(
      async () => {
        // A refusal arrives as a text and not as a failure. Throwing it brings it to the same
        // error line as a failed request, and skips the steps below, so the refused name stays in
        // the field to be corrected.
        const refusal = await useSocialStore.getState().sendRequest(userName);
        if (refusal) throw new Error(refusal);
        // `userName` is what was sent and `name` what stood in the field. For " dan " the request
        // goes to "dan", but the field is compared below with " dan ", spaces included; against
        // the trimmed name it would not be cleared.
        setSentTo(userName);
        // What was typed meanwhile stays.
        setName((now) => (now === name ? '' : now));
      },
      'Could not send the request. Please try again.',
      'Your friend request failed',
    );
  }

  return (
    <form className={styles.add} onSubmit={send}>
      <div className="row">
        <span className={error ? 'input bad grow' : 'input grow'}>
          <input
            ref={field}
            value={name}
            aria-label="Friend's username"
            placeholder="Enter username"
            autoComplete="off"
            autoCapitalize="none"
            spellCheck={false}
            onChange={(event) => {
              // Typing also takes back the last outcome, as both the confirmation and the error
              // speak of the name before.
              setName(event.target.value);
              setSentTo(undefined);
              setError(null);
            }}
          />
        </span>
        <Button type="submit" disabled={!userName} busy={busy}>
          <UserPlus className="s" aria-hidden />
          Send request
        </Button>
      </div>
      {sentTo && <p role="status">Request sent to {sentTo}.</p>}
      {error && <p role="alert">{error}</p>}
    </form>
  );
}

/**
 * A titled list with its count. With nobody in it the heading goes too, so there is never an
 * "Offline · 0".
 */
function People({ title, count, children }: { title: string; count: number; children: ReactNode }) {
  if (count === 0) return null;
  return (
    <section>
      <h3 className={styles.head}>
        {title} · {count}
      </h3>
      <ul>{children}</ul>
    </section>
  );
}

interface RequestRowProps {
  user: PersonSummary;
  title: string;
  /**
   * Left out for incoming requests, which the default describes.
   */
  note?: string;
  /** Buttons. */
  children: ReactNode;
}

/**
 * Borrows the row style of the friends list, so a change to that style shows here as well. The
 * buttons come from the caller, because each direction offers different ones.
 */
function RequestRow({ user, title, note = 'Incoming request', children }: RequestRowProps) {
  return (
    <li className={friendRow.row}>
      <Avatar name={user.displayName} url={user.avatarUrl} color={user.accentColor} size={40} />
      <span className="two grow">
        <b className="cut">{title}</b>
        <small className="cut">
          {note} · @{user.userName}
        </small>
      </span>
      {children}
    </li>
  );
}
