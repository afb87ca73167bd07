/*
 * Lays out the side panel of a server's members: a head with counts and an invite button, a stage
 * that folds away, and a tab each for people and activity. Members and presence are grouped
 * together once, and the head, the stage and the lists all draw on that result, so their numbers
 * agree. Rows are drawn by the caller's `renderMember`, while the activity tab gets its data
 * passed straight through. Only the stage's folded state is stored on the device; the chosen tab
 * is forgotten on unmount.
 */
import { ChevronDown, UserPlus } from 'lucide-react';
import { type CSSProperties, type ReactNode, useMemo, useState } from 'react';
import { useOnline } from '@/core/presence/presenceStore';
import { deviceValues } from '@/core/state/storedValues';
import { Faces } from '@/core/ui/Avatar';
import { Bones } from '@/core/ui/Bones';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { lazyPanel } from '@/core/ui/lazyPanel';
import { Segmented } from '@/core/ui/Segmented';
import { isSecondClick } from '@/core/ui/secondPress';
import { settleMoved } from '@/core/ui/settleMoved';
import type { ServerMember } from '@/core/wire/servers';
import { MemberRows } from './members/MemberRows';
import { groupMembers } from './members/memberGroups';
import { ResizableSidePanel, SidePanelHead } from './members/ResizableSidePanel';
import styles from './ServerMembers.module.css';
import type { ShownActivity } from './useActivityHistory';

/**
 * Fetched by a dynamic import, apart from the code of the people list.
 */
const ActivityTab = lazyPanel(() => import('./members/ActivityTab').then((module) => module.ActivityTab));

/**
 * Holds '1' while the stage is folded and '0' while it is open.
 */
const STAGE_COLLAPSED_KEY = 'velmora.loungeStageCollapsed';
/** In larger servers somebody comes or goes all the time, and hardly a press would count. */
const MAX_SETTLED = 40;

/** Whoever comes online takes another one's place: they would be called, or get the words that were meant for that one. */
const settleRows = (list: Element | null) => settleMoved(list, false, ':is(section, details) > *');

interface ServerMembersProps {
  userId: string;
  side: 'left' | 'right';
  members: ServerMember[];
  /** Nothing is known of the members yet. */
  isLoading?: boolean;
  /** Given when the members could not be loaded. */
  retryMembers?: () => void;
  /**
   * Handed whole to the activity tab; the panel itself reads only the entries, for the count and
   * the live dot.
   */
  activity: ShownActivity<ServerMember>;
  /**
   * Without it there is no invite button.
   */
  onInvite?: () => void;
  /**
   * Used by the activity tab alone; rows in the people list bring their own handling through
   * `renderMember`.
   */
  onProfile: (person: ServerMember, anchor: DOMRect) => void;
  /**
   * Draws a row in the groups of those around as well as in both folds. Its result is what the
   * settling of moved rows works on.
   */
  renderMember: (member: ServerMember) => ReactNode;
  /** What shows on the stage. */
  children: ReactNode;
}

/**
 * The people of a server, and what they have been up to. Its class `members-lounge` is what the chat's own side panels
 * measure, to lie over it.
 */
export function ServerMembers(props: ServerMembersProps) {
  const { members, isLoading = false, activity, onInvite, renderMember } = props;
  const online = useOnline();
  const [tab, setTab] = useState<'people' | 'activity'>('people');
  // Grouped anew only when the members or the presence change, not when the tab does. `people`
  // gives the total in the head and on the tab, `around` those counted as online.
  const { people, around, groups, offline, bots } = useMemo(
    () => groupMembers(members, online),
    [members, online],
  );
  const { entries } = activity;
  // One entry still being played is enough to light the dot on the tab.
  const isLive = entries.some(({ playing }) => playing);
  // The activity tab is chosen before errors and loading are looked at, so it stays usable when
  // the members could not be loaded. In that case the head leaves its counts out as well, instead
  // of claiming "0 around". Settling applies up to and including 40 members; with 41 the ref is
  // undefined. `settleRows` has to stay outside the component: a function made on each render
  // would have React detach and attach the ref every time.
  return (
    <ResizableSidePanel
      userId={props.userId}
      panel="members"
      side={props.side}
      className="panel list-panel aside members-lounge"
      aria-label="Members"
    >
      <SidePanelHead>
        <span className="two grow">
          <h2 className={styles.title}>Your people</h2>
          <small className="cut">
            {isLoading
              ? 'Loading…'
              : !props.retryMembers &&
                `${around.length} around · ${people.length} ${people.length === 1 ? 'member' : 'members'}`}
          </small>
        </span>
        {onInvite && (
          // On phones it comes up under the finger that has opened the list, and makes a code at once.
          <Button size="s" title="Create invite code" onClick={() => isSecondClick() || onInvite()}>
            <UserPlus className="s" aria-hidden />
            Invite
          </Button>
        )}
      </SidePanelHead>
      <Stage around={around}>{props.children}</Stage>
      <div className={styles.tabs}>
        <Segmented
          fill
          label="People and activity"
          value={tab}
          onChange={setTab}
          options={[
            { value: 'people', label: 'People', count: isLoading ? undefined : people.length },
            {
              value: 'activity',
              label: (
                <>
                  {isLive && <i className={cx('pulse', styles.live)} />}
                  Activity
                </>
              ),
              count: isLoading ? undefined : entries.length,
            },
          ]}
        />
      </div>
      <div ref={members.length <= MAX_SETTLED ? settleRows : undefined} className={cx('scroll', styles.list)}>
        {tab === 'activity' ? (
          <ActivityTab {...activity} onProfile={props.onProfile} />
        ) : props.retryMembers ? (
          <ErrorNote className={styles.note} onRetry={props.retryMembers}>
            Couldn’t load members.
          </ErrorNote>
        ) : isLoading ? (
          <Bones rows={6} label="Loading members" className={styles.note} />
        ) : (
          <>
            {around.length === 0 && (
              <section>
                <h3 className="role-head">Online · 0</h3>
                <p className={styles.quiet}>A quiet moment. Your people appear here when online.</p>
              </section>
            )}
            {groups.map(({ key, label, color, people: group }) => (
              <section key={key}>
                <h3
                  className={cx('role-head', color && 'has-role')}
                  style={{ '--role': color ?? undefined } as CSSProperties}
                >
                  {label} · {group.length}
                </h3>
                <MemberRows members={group} renderMember={renderMember} />
              </section>
            ))}
            <Fold label="Offline" members={offline} renderMember={renderMember} />
            <Fold label="Apps & helpers" members={bots} renderMember={renderMember} />
          </>
        )}
      </div>
    </ResizableSidePanel>
  );
}

function Stage({ around, children }: { around: ServerMember[]; children: ReactNode }) {
  // Read once, on mount. Anything but '1' counts as open, so a device with nothing stored starts
  // with the stage shown.
  const [open, setOpen] = useState(() => deviceValues.read(STAGE_COLLAPSED_KEY) !== '1');
  // At most three faces: with five people around, three are drawn and the line beside them still
  // says "5 online".
  const faces = around.slice(0, 3).map(({ id, displayName, avatarUrl, accentColor }) => ({
    id,
    name: displayName,
    url: avatarUrl,
    color: accentColor,
  }));
  // Folding takes the children out of the tree instead of hiding them, so state kept inside them
  // is lost. The faces and the count show only while folded.
  return (
    <>
      <button
        type="button"
        className={cx(styles.stage, open && styles.open)}
        aria-label="Hanging out stage"
        aria-expanded={open}
        onClick={() => {
          setOpen(!open);
          // `open` is still the value from before the press here: an open stage is being folded,
          // so '1' is written.
          deviceValues.write(STAGE_COLLAPSED_KEY, open ? '1' : '0');
        }}
      >
        {open ? (
          <small className="grow">Hide the stage</small>
        ) : (
          <>
            {faces.length > 0 && <Faces people={faces} size={26} />}
            <span className="two grow">
              <b>Hanging out</b>
              <small>{around.length} online</small>
            </span>
          </>
        )}
        <ChevronDown className="s" aria-hidden />
      </button>
      {open && children}
    </>
  );
}

/**
 * One foldable list under its own heading, used for those offline and for bots.
 */
interface FoldProps {
  label: string;
  members: ServerMember[];
  renderMember: (member: ServerMember) => ReactNode;
}

function Fold({ label, members, renderMember }: FoldProps) {
  // An empty list leaves no heading behind, so "Offline · 0" never shows.
  if (members.length === 0) return null;
  // The prop is the same on every render, so React does not reopen a list that the reader has
  // folded. Once it has been empty it mounts afresh, and open. The settling selector looks for
  // rows directly within `details`, so a wrapper around them would keep them from being found.
  return (
    <details open>
      <summary className="role-head">
        {label} · {members.length}
      </summary>
      <MemberRows members={members} renderMember={renderMember} />
    </details>
  );
}
