/*
 * Builds the content of a profile card: the head with picture and buttons, the name, what the
 * person is doing, and the footers for editing or messaging. Extras are loaded by person, while
 * friendship, presence and the room come from live stores, so the card changes while it is open.
 * ProfileCardBody works out who the person is to the viewer, and Info gets the outcome as props
 * and draws the sections that have something to show. Call and visit buttons are taken from
 * profileParts, and both report back through onCalled.
 */
import { Music, Pencil } from 'lucide-react';
import type { CSSProperties, ReactNode } from 'react';
import { usePresence, usePresenceStore } from '@/core/presence/presenceStore';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { settleMoved } from '@/core/ui/settleMoved';
import type { PersonSummary } from '@/core/wire/people';
import type { ServerMember } from '@/core/wire/servers';
import { GameIcon } from '../GameIcon';
import { GameLink } from '../GameLink';
import { MoodIcon } from '../MoodIcon';
import { NameBadge } from '../NameBadge';
import { SteamStoreButton } from '../SteamStoreButton';
import { useIsInMyRoom } from '../useIsInMyRoom';
import { FriendRequestButton } from './FriendRequestButton';
import { formatNowLine } from './nowLine';
import styles from './ProfileCardBody.module.css';
import { ProfileExtrasPanel } from './ProfileExtrasPanel';
import { ProfileQuickMessage } from './ProfileQuickMessage';
import { ProfileSheet } from './ProfileSheet';
import { useProfileExtras } from './profileExtras';
import { profileParts } from './profileParts';
import { ViewablePicture } from './ViewablePicture';

/** Anyone, with what more is known of the members of a server. */
export type ProfilePerson = PersonSummary & Partial<Pick<ServerMember, 'roles' | 'isBot'>>;

interface ProfileCardBodyProps {
  person: ProfilePerson;
  isSelf: boolean;
  /** False leaves out everything that can be pressed. */
  interactive?: boolean;
  /**
   * Drawn as it is, between the lines below the name and the sections of Info.
   */
  statusControl?: ReactNode;
  /**
   * Takes effect on one's own profile only, where it brings the "Edit Profile" footer.
   */
  onEdit?: () => void;
  /**
   * Called with the person's id once the quick message reports that it was sent; it does not send
   * anything itself. Without it the message field is left out.
   */
  onMessage?: (userId: string) => unknown;
  /** A call to the person, or a visit to their room, has begun. */
  onCalled?: () => void;
}

export function ProfileCardBody(props: ProfileCardBodyProps) {
  const { person, isSelf, interactive = true, statusControl, onEdit, onMessage, onCalled } = props;
  // Extras can be null, so the parts that use them must do without: the mood falls back to null,
  // and the "right now" line and the panel are left out. The panel receives reload to fetch them
  // anew.
  const { extras, reload } = useProfileExtras(person.id);
  // Decides between the call buttons and the friend request button, and is handed to the parts
  // that want a friend. The selector returns the stored object rather than a copy, so a change to
  // somebody else in the list does not redraw the card.
  const friend = useSocialStore(({ friends }) => friends.find(({ id }) => id === person.id));
  const inMyRoom = useIsInMyRoom(person.id);
  const status = usePresence(person.id);
  const nowLine = extras && formatNowLine(extras.nowType, extras.nowText);
  // Looked up at each drawing instead of being imported, because the part is offered from outside
  // and may be absent. A friend then gets no button in that place, not the friend request button.
  const { CallButtons } = profileParts;
  return (
    <>
      <ProfileSheet person={person} extras={extras} interactive={interactive}>
        {/* "Call" comes where the friend request was, when the other accepts it. */}
        <div className={styles.top} ref={settleMoved}>
          <span className={styles.face}>
            <Avatar
              name={person.displayName}
              url={person.avatarUrl}
              color={person.accentColor}
              status={status}
            />
            {interactive && person.avatarUrl && (
              <ViewablePicture
                url={person.avatarUrl}
                name={`${person.displayName} — avatar`}
                label="View profile picture"
                className={styles.view}
              />
            )}
          </span>
          <span className="grow" />
          {interactive &&
            !isSelf &&
            (friend ? (
              CallButtons && <CallButtons friend={friend} onCalled={() => onCalled?.()} />
            ) : (
              <FriendRequestButton person={person} />
            ))}
        </div>
        <h3 className={styles.name}>
          <span className="cut">{person.displayName}</span>
          <MoodIcon mood={extras?.mood ?? null} />
          <NameBadge text={person.badgeText} icon={person.badgeIcon} color={person.badgeColor} />
        </h3>
        <small className="dim">@{person.userName}</small>
        {nowLine && <p className={styles.now}>{nowLine}</p>}
        {inMyRoom && <p className={styles.now}>🏡 In My Room</p>}
        {statusControl}
        <Info
          person={person}
          interactive={interactive}
          isFriend={!!friend}
          host={inMyRoom ? friend : undefined}
          onVisit={() => onCalled?.()}
        />
        {interactive && extras && <ProfileExtrasPanel userId={person.id} extras={extras} reload={reload} />}
      </ProfileSheet>
      {isSelf && onEdit && (
        <footer className={styles.actions}>
          <Button wide onClick={onEdit}>
            <Pencil className="s" aria-hidden />
            Edit Profile
          </Button>
        </footer>
      )}
      {interactive && !isSelf && onMessage && (
        <footer className={styles.actions}>
          <ProfileQuickMessage
            userId={person.id}
            name={person.displayName}
            onSent={() => onMessage(person.id)}
          />
        </footer>
      )}
    </>
  );
}

/** What the person does, says of themselves and is in the server; nothing without any of it. */
interface InfoProps {
  person: ProfilePerson;
  interactive: boolean;
  /**
   * Adds the store button next to the game; for others the game stands alone.
   */
  isFriend: boolean;
  /** The person, if they are a friend who is in their own Den now. */
  host?: PersonSummary;
  /**
   * Handed to the visit button, and ends in the card's onCalled.
   */
  onVisit: () => void;
}

/**
 * Collects up to five sections: game, room, music, status text and roles. Each is tested on its
 * own, and the whole box disappears if none of them applies.
 */
function Info({ person, interactive, isFriend, host, onVisit }: InfoProps) {
  // Picks this person's entry only, so the activities of others cause no redrawing here.
  const game = usePresenceStore((state) => state.activities[person.id]);
  const track = usePresenceStore((state) => state.spotifyActivities[person.id]);
  // The list of roles wins whenever there is one, even an empty one, because ?? passes over null
  // and undefined only. Someone with roles [] and role "Admin" therefore shows no pill, while
  // someone with role "Admin" and no list gets a single pill in the accent colour. The id serves
  // as the React key alone, so a lone entry needs no distinct one.
  const roles: { id: string; name: string; color: string | null }[] =
    person.roles ?? (person.role ? [{ id: '', name: person.role, color: 'var(--accent)' }] : []);
  // Undefined if the card is not interactive, the person is not a friend in their room, or no such
  // part was offered. The name has a capital because JSX would take a small one for an HTML tag.
  const VisitButton = interactive && host ? profileParts.VisitButton : undefined;
  // Has to stay below the store hooks, which must run in every drawing. It tests VisitButton and
  // not host: a card that cannot be pressed, for a friend in their room with nothing else to show,
  // would otherwise end up as an empty box.
  if (!game && !VisitButton && !track && !person.customStatus && roles.length === 0) return null;
  return (
    <div className={styles.info}>
      {game && (
        <section>
          <h4>Activity</h4>
          <div className="row">
            {interactive ? (
              <GameLink game={game} className={styles.game}>
                <Game name={game} />
              </GameLink>
            ) : (
              <Game name={game} />
            )}
            {interactive && isFriend && <SteamStoreButton game={game} compact />}
          </div>
        </section>
      )}
      {host && VisitButton && (
        <section>
          <h4>In their room</h4>
          <VisitButton friend={host} onVisit={onVisit} />
        </section>
      )}
      {track && (
        <section>
          <h4>Listening to Spotify</h4>
          <div className="row">
            {track.artwork ? (
              <img className={styles.art} src={mediaUrl(track.artwork)} alt="" />
            ) : (
              <span className="tone" style={{ '--c': 'var(--success)' } as CSSProperties}>
                <Music aria-hidden />
              </span>
            )}
            <span className="two grow">
              <b className="cut">{track.title}</b>
              <small className="cut">
                {[track.artist || 'Unknown artist', track.album].filter(Boolean).join(' · ')}
              </small>
            </span>
          </div>
        </section>
      )}
      {person.customStatus && (
        <section>
          <h4>About Me</h4>
          <p>{person.customStatus}</p>
        </section>
      )}
      {roles.length > 0 && (
        <section>
          <h4>{roles.length > 1 ? 'Roles' : 'Role'}</h4>
          <div className={styles.roles}>
            {roles.map(({ id, name, color }) => (
              <span className="pill" key={id} style={{ '--c': color ?? 'var(--text-dim)' } as CSSProperties}>
                <i />
                <span className="cut">{name}</span>
              </span>
            ))}
          </div>
        </section>
      )}
    </div>
  );
}

/**
 * Kept apart because the same content is drawn inside a link on interactive cards and bare on the
 * others.
 */
function Game({ name }: { name: string }) {
  return (
    <>
      <GameIcon game={name} size={40} />
      <span className="two grow">
        <small>Playing</small>
        <b className="cut">{name}</b>
      </span>
    </>
  );
}
